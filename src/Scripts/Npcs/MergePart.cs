using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>What a craftsman makes out of what the hero brings him, with the bag beside it.</summary>
public sealed class MergePart : NpcWindow
{
    /// <summary>The kinds of recipes, as the tabs stand.</summary>
    private static readonly int[] Shelves = [1, 2, HeChengRedManage.EquipHC];

    /// <summary>A tab for each kind of recipes.</summary>
    public GButton[] Kinds = [];

    public Repeater Recipes = null!;
    public GoodsSlot Result = null!;
    public GoodsSlot[] Materials = [];
    public UILabel[] Counts = [];
    public UILabel ResultName = null!, Price = null!;
    public GButton MakeBtn = null!;

    private List<Recipe> _recipes = [];
    private Recipe? _chosen;

    /// <summary>What can be made on any shelf.</summary>
    /// <param name="Worn">The piece that the hero wears and gets back better; 0 for none. It is the first of the materials.</param>
    private sealed record Recipe(int ID, int Product, int Level, long Price, (int Goods, int Count)[] Materials, int Worn = 0)
    {
        public bool CanBeMade => Global.Data.roleData is { } role && role.Level >= Level && role.Money1 >= Price
            && Array.TrueForAll(Materials, material => Have(material.Goods) >= material.Count);

        public int Have(int goods) => goods == Worn ? (Global.Data.roleData!.GoodsDataList ?? []).Count(item => item.GoodsID == goods && item.Using > 0)
            : Carried(goods);

        public static int Carried(int goods) => GoodsKind.In(GoodsKind.Carried).Where(item => item?.GoodsID == goods).Sum(static item => item!.GCount);
    }

    /// <summary>The hero wears something that can be made better now, whatever stars it has.</summary>
    internal static bool CanImprove => On(HeChengRedManage.EquipHC).Any(static recipe => recipe.CanBeMade);

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        if (args is [_, int and > 0 and var product]) Choose(product);
    }

    /// <summary>For how many coins would he make it out of what the hero carries now?</summary>
    /// <returns>Null when he cannot.</returns>
    internal static long? PriceOf(int product, NPCInfoVO villager) =>
        villager.FunIDList?.Contains((int)UIDefine.eHeChengPart) == true
            ? Shelves.SelectMany(On).Where(recipe => recipe is { Worn: 0, CanBeMade: true } && recipe.Product == product).Min(static recipe => (long?)recipe.Price) : null;

    protected override void Meet()
    {
        UIManager.Instance.OpenUI(UIDefine.eBackPack, this);
        // A dot may have led him here: he sees first what he can have.
        ShowKind(Math.Max(0, Array.FindIndex(Shelves, static shelf => On(shelf).Any(static recipe => recipe.CanBeMade))));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < Kinds.Length; i++)
        {
            var place = i;
            Kinds[i].Text = Global.GetLang(ConfigHeCheng.GetGoodsMergeTypeVODic().GetValueOrDefault(Shelves[i])?.Title ?? "");
            Kinds[i].OnClick = _ => ShowKind(place);
        }
        MakeBtn.OnClick = _ => Order(_chosen!.Product, TCPGameServerCmds.CMD_SPR_MERGE_GOODS, $"{_chosen.ID}");
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private static IEnumerable<Recipe> On(int shelf) => shelf != HeChengRedManage.EquipHC
        ? from recipe in ConfigHeCheng.GetHeChengVODic().Values
          where recipe.MergeType == shelf && (recipe.NoZhiYe == 0
              || ConfigGoods.GetGoodsXmlNodeByID(recipe.NewGoodsID) is { } product && Global.CanUseGoodsByOcc(product.ToOccupation, false))
          select new Recipe(recipe.ID, recipe.NewGoodsID, recipe.MinLevel, recipe.Money, [.. recipe.OrigGoodsIDs.Zip(recipe.OrigGoodsCount)])
        : from recipe in ConfigGoodsMergeItems2.ListGoodsMergeItems2VOCfg
          where recipe.MergeType == shelf && ConfigGoods.GetGoodsXmlNodeByID(recipe.GoodsNewID) is { } product && Global.CanUseGoodsByOcc(product.ToOccupation, false)
          from worn in recipe.dicGoodsBasic.Keys
          select new Recipe(recipe.ID, recipe.GoodsNewID, recipe.minLevel, recipe.MoneyNum,
              [(worn, 1), .. new[] { (recipe.GoodsMainID, recipe.GoodsMainNum), (recipe.GoodsMainID1, recipe.GoodsMainNum1) }.Where(static main => main.Item1 > 0)], worn);

    private void Choose(int product)
    {
        var place = Array.FindIndex(Shelves, shelf => On(shelf).Any(recipe => recipe is { Worn: 0, CanBeMade: true } && recipe.Product == product));
        if (place < 0)
            return;
        ShowKind(place);
        _chosen = _recipes.Find(recipe => recipe.Product == product);
        Redraw();
    }

    private void ShowKind(int place)
    {
        for (var i = 0; i < Kinds.Length; i++) Kinds[i].Pressed = i == place;
        // First what he can have now, then what is nearest to his level.
        _recipes = [.. On(Shelves[place]).OrderByDescending(static recipe => recipe.CanBeMade).ThenBy(static recipe => Math.Abs(Global.Data.roleData!.Level - recipe.Level))];
        _chosen = _recipes.Find(static recipe => recipe.CanBeMade) ?? _recipes.FirstOrDefault();
        Redraw();
        Recipes.ShowFirst();
    }

    private void Redraw()
    {
        if (_chosen == null)
            return;
        var rows = Recipes.Show<DialogOption>(_recipes.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var recipe = _recipes[i];
            var row = ConfigGoods.GetGoodsXmlNodeByID(recipe.Product);
            var name = Global.GetLang(row?.Title ?? "");
            var told = Global.Data.roleData!.Level < recipe.Level ? $"{name}  [{TextColour.Bad}]{string.Format(Global.GetLang("{0}级起"), recipe.Level)}[-]"
                : recipe.CanBeMade ? $"[{TextColour.Good}]{name}[-]" : name;
            rows[i].Show(row?.IconCode ?? "", told, () =>
            {
                _chosen = recipe;
                Redraw();
            });
            rows[i].Button.Pressed = recipe == _chosen;
        }
        // What is made of a worn piece keeps its stars.
        var stars = _chosen.Worn == 0 ? null : Global.Data.roleData!.GoodsDataList?.Find(item => item.GoodsID == _chosen.Worn && item.Using > 0)?.ExcellenceList;
        Result.Show(new GoodsData { GoodsID = _chosen.Product, GCount = 1, ExcellenceList = stars });
        ResultName.text = Global.GetLang(Result.Row?.Title ?? "");
        ResultName.color = UITools.ParseColor(Result.Row?.GoodsColor ?? "FFFFFF");
        for (var i = 0; i < Materials.Length; i++)
        {
            var isNeeded = i < _chosen.Materials.Length;
            Materials[i].Host.SetActive(isNeeded);
            Counts[i].text = "";
            if (!isNeeded)
                continue;
            var (goods, count) = _chosen.Materials[i];
            var there = _chosen.Have(goods);
            Materials[i].Show(new GoodsData { GoodsID = goods, GCount = 1, ExcellenceList = goods == _chosen.Worn ? stars : null });
            var tone = there >= count ? TextColour.Good : TextColour.Bad;
            // What he does not have, or has just given for something better, he cannot put on.
            var isHis = goods == _chosen.Worn && (there > 0 || Recipe.Carried(goods) > 0);
            Counts[i].text = isHis ? $"[{tone}]{Global.GetLang(there > 0 ? "已装备" : "请先装备")}[-]" : $"[{tone}]{there}[-] / {count}";
        }
        Price.text = $"{_chosen.Price:N0}";
        Price.color = Global.Data.roleData!.Money1 >= _chosen.Price ? TextColour.Plain : TextColour.Bad;
        MakeBtn.isEnabled = _chosen.CanBeMade;
    }
}
