using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Talks;

/// <summary>What a craftsman makes out of what the hero brings him, with the bag beside it.</summary>
public sealed class MergePart : VillagerWindow
{
    /// <summary>A tab for each kind of recipes.</summary>
    public GButton[] Kinds = [];

    public Copies Recipes = null!;
    public GoodsSlot Result = null!;
    public GoodsSlot[] Materials = [];
    public UILabel[] Counts = [];
    public UILabel ResultName = null!, Price = null!;
    public GButton MakeBtn = null!;

    private List<HeChengVO> _recipes = [];
    private HeChengVO? _chosen;

    protected override void Meet()
    {
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        ShowKind(1);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < Kinds.Length; i++)
        {
            var kind = i + 1;
            Kinds[i].Text = Global.GetLang(ConfigHeCheng.GetGoodsMergeTypeVODic().GetValueOrDefault(kind)?.Title ?? "");
            Kinds[i].OnClick = _ => ShowKind(kind);
        }
        MakeBtn.OnClick = _ => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_MERGE_GOODS, $"{Global.Data.roleData!.RoleID}:{Villager.ID}:{_chosen!.ID}", inWorld: true);
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private static int Carried(int goods) => GoodsKind.In(GoodsKind.Carried).Where(item => item?.GoodsID == goods).Sum(static item => item!.GCount);

    private static bool CanMake(HeChengVO recipe) => Global.Data.roleData is { } role && role.Level >= recipe.MinLevel && role.Money1 >= recipe.Money
        && recipe.OrigGoodsIDs.Zip(recipe.OrigGoodsCount).All(static material => Carried(material.First) >= material.Second);

    private void ShowKind(int kind)
    {
        for (var i = 0; i < Kinds.Length; i++) Kinds[i].Pressed = i + 1 == kind;
        _recipes = [.. ConfigHeCheng.GetHeChengVODic().Values.Where(recipe => recipe.MergeType == kind).OrderBy(static recipe => recipe.MinLevel)];
        _chosen = _recipes.Find(CanMake) ?? _recipes.FirstOrDefault();
        Redraw();
    }

    private void Redraw()
    {
        if (_chosen == null)
            return;
        var rows = Recipes.Show<TalkLine>(_recipes.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var recipe = _recipes[i];
            var row = ConfigGoods.GetGoodsXmlNodeByID(recipe.NewGoodsID);
            var name = Global.GetLang(row?.Title ?? recipe.Title);
            rows[i].Show(row?.IconCode ?? "", Global.Data.roleData!.Level < recipe.MinLevel ? $"{name}  [{Tone.Bad}]{string.Format(Global.GetLang("{0}级起"), recipe.MinLevel)}[-]" : CanMake(recipe) ? $"[{Tone.Good}]{name}[-]" : name, () =>
            {
                _chosen = recipe;
                Redraw();
            });
            rows[i].Button.Pressed = recipe == _chosen;
        }
        Result.Show(new GoodsData { GoodsID = _chosen.NewGoodsID, GCount = 1 });
        ResultName.text = Global.GetLang(Result.Row?.Title ?? "");
        ResultName.color = UITools.ParseColor(Result.Row?.GoodsColor ?? "FFFFFF");
        for (var i = 0; i < Materials.Length; i++)
        {
            var isNeeded = i < _chosen.OrigGoodsIDs.Count;
            Materials[i].Host.SetActive(isNeeded);
            Counts[i].text = "";
            if (!isNeeded)
                continue;
            var (goods, count) = (_chosen.OrigGoodsIDs[i], _chosen.OrigGoodsCount[i]);
            var there = Carried(goods);
            Materials[i].Show(new GoodsData { GoodsID = goods, GCount = 1 });
            Counts[i].text = $"[{(there >= count ? Tone.Good : Tone.Bad)}]{there}[-] / {count}";
        }
        Price.text = $"{_chosen.Money:N0}";
        Price.color = Global.Data.roleData!.Money1 >= _chosen.Money ? Tone.Plain : Tone.Bad;
        MakeBtn.isEnabled = CanMake(_chosen);
    }
}
