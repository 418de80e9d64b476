using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>What a craftsman makes out of what the hero brings him, with the bag beside it.</summary>
public sealed class CraftingPart : NpcWindow
{
    /// <summary>The kinds of recipes, as the tabs stand.</summary>
    private static readonly int[] RecipeTypes = [1, 2, HeChengRedManage.EquipHC];

    /// <summary>A tab for each kind of recipes.</summary>
    public GButton[] TypeTabs = [];

    public Repeater RecipeRows = null!;
    public GoodsSlot ResultSlot = null!;
    public GoodsSlot[] MaterialSlots = [];
    public UILabel[] MaterialCounts = [];
    public UILabel ResultName = null!, Price = null!;
    public GButton CraftBtn = null!;

    private List<Recipe> _recipes = [];
    private Recipe? _selected;

    /// <summary>What can be made on any shelf.</summary>
    /// <param name="UpgradedGoods">The piece that the hero wears and gets back better; 0 for none. It is the first of the materials.</param>
    private sealed record Recipe(int ID, int Product, int Level, long Price, (int Goods, int Count)[] Materials, int UpgradedGoods = 0)
    {
        public bool CanCraft => Global.Data.roleData is { } role && role.Level >= Level && role.Money1 >= Price
            && Array.TrueForAll(Materials, material => CountOf(material.Goods) >= material.Count);

        public int CountOf(int goods) => goods == UpgradedGoods ? (Global.Data.roleData!.GoodsDataList ?? []).Count(item => item.GoodsID == goods && item.Using > 0)
            : CountInBag(goods);

        public static int CountInBag(int goods) => GoodsInfo.SlotsOf(GoodsInfo.InBag).Where(item => item?.GoodsID == goods).Sum(static item => item!.GCount);
    }

    /// <summary>The hero wears something that can be made better now, whatever stars it has.</summary>
    internal static bool CanUpgradeWornGear => RecipesOfType(HeChengRedManage.EquipHC).Any(static recipe => recipe.CanCraft);

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        if (args is [_, int and > 0 and var product]) SelectProduct(product);
    }

    /// <summary>For how many coins would he make it out of what the hero carries now?</summary>
    /// <returns>Null when he cannot.</returns>
    internal static long? FindPrice(int product, NPCInfoVO villager) =>
        villager.FunIDList?.Contains((int)UIDefine.eHeChengPart) == true
            ? RecipeTypes.SelectMany(RecipesOfType).Where(recipe => recipe is { UpgradedGoods: 0, CanCraft: true } && recipe.Product == product).Min(static recipe => (long?)recipe.Price) : null;

    protected override void ShowNpc()
    {
        UIManager.Instance.OpenUI(UIDefine.eBackPack, this);
        // A dot may have led him here: he sees first what he can have.
        ShowType(Math.Max(0, Array.FindIndex(RecipeTypes, static shelf => RecipesOfType(shelf).Any(static recipe => recipe.CanCraft))));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < TypeTabs.Length; i++)
        {
            var place = i;
            TypeTabs[i].Text = Global.GetLang(ConfigHeCheng.GetGoodsMergeTypeVODic().GetValueOrDefault(RecipeTypes[i])?.Title ?? "");
            TypeTabs[i].OnClick = _ => ShowType(place);
        }
        CraftBtn.OnClick = _ => SendOrder(_selected!.Product, TCPGameServerCmds.CMD_SPR_MERGE_GOODS, $"{_selected.ID}");
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private static IEnumerable<Recipe> RecipesOfType(int shelf) => shelf != HeChengRedManage.EquipHC
        ? from recipe in ConfigHeCheng.GetHeChengVODic().Values
          where recipe.MergeType == shelf && (recipe.NoZhiYe == 0
              || ConfigGoods.GetGoodsXmlNodeByID(recipe.NewGoodsID) is { } product && Global.CanUseGoodsByOcc(product.ToOccupation, false))
          select new Recipe(recipe.ID, recipe.NewGoodsID, recipe.MinLevel, recipe.Money, [.. recipe.OrigGoodsIDs.Zip(recipe.OrigGoodsCount)])
        : from recipe in ConfigGoodsMergeItems2.ListGoodsMergeItems2VOCfg
          where recipe.MergeType == shelf && ConfigGoods.GetGoodsXmlNodeByID(recipe.GoodsNewID) is { } product && Global.CanUseGoodsByOcc(product.ToOccupation, false)
          from worn in recipe.dicGoodsBasic.Keys
          select new Recipe(recipe.ID, recipe.GoodsNewID, recipe.minLevel, recipe.MoneyNum,
              [(worn, 1), .. new[] { (recipe.GoodsMainID, recipe.GoodsMainNum), (recipe.GoodsMainID1, recipe.GoodsMainNum1) }.Where(static main => main.Item1 > 0)], worn);

    private void SelectProduct(int product)
    {
        var place = Array.FindIndex(RecipeTypes, shelf => RecipesOfType(shelf).Any(recipe => recipe is { UpgradedGoods: 0, CanCraft: true } && recipe.Product == product));
        if (place < 0)
            return;
        ShowType(place);
        _selected = _recipes.Find(recipe => recipe.Product == product);
        Redraw();
    }

    private void ShowType(int place)
    {
        for (var i = 0; i < TypeTabs.Length; i++) TypeTabs[i].Pressed = i == place;
        // First what he can have now, then what is nearest to his level.
        _recipes = [.. RecipesOfType(RecipeTypes[place]).OrderByDescending(static recipe => recipe.CanCraft).ThenBy(static recipe => Math.Abs(Global.Data.roleData!.Level - recipe.Level))];
        _selected = _recipes.Find(static recipe => recipe.CanCraft) ?? _recipes.FirstOrDefault();
        Redraw();
        RecipeRows.ScrollToTop();
    }

    private void Redraw()
    {
        if (_selected == null)
            return;
        var rows = RecipeRows.Show<DialogOption>(_recipes.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var recipe = _recipes[i];
            var row = ConfigGoods.GetGoodsXmlNodeByID(recipe.Product);
            var name = Global.GetLang(row?.Title ?? "");
            var told = Global.Data.roleData!.Level < recipe.Level ? $"{name}  [{TextColour.Bad}]{string.Format(Global.GetLang("{0}级起"), recipe.Level)}[-]"
                : recipe.CanCraft ? $"[{TextColour.Good}]{name}[-]" : name;
            rows[i].Show(row?.IconCode ?? "", told, () =>
            {
                _selected = recipe;
                Redraw();
            });
            rows[i].Button.Pressed = recipe == _selected;
        }
        // What is made of a worn piece keeps its stars.
        var stars = _selected.UpgradedGoods == 0 ? null : Global.Data.roleData!.GoodsDataList?.Find(item => item.GoodsID == _selected.UpgradedGoods && item.Using > 0)?.ExcellenceList;
        ResultSlot.Show(new GoodsData { GoodsID = _selected.Product, GCount = 1, ExcellenceList = stars });
        ResultName.text = Global.GetLang(ResultSlot.Row?.Title ?? "");
        ResultName.color = UITools.ParseColor(ResultSlot.Row?.GoodsColor ?? "FFFFFF");
        for (var i = 0; i < MaterialSlots.Length; i++)
        {
            var isNeeded = i < _selected.Materials.Length;
            MaterialSlots[i].Host.SetActive(isNeeded);
            MaterialCounts[i].text = "";
            if (!isNeeded)
                continue;
            var (goods, count) = _selected.Materials[i];
            var there = _selected.CountOf(goods);
            MaterialSlots[i].Show(new GoodsData { GoodsID = goods, GCount = 1, ExcellenceList = goods == _selected.UpgradedGoods ? stars : null });
            var tone = there >= count ? TextColour.Good : TextColour.Bad;
            // What he does not have, or has just given for something better, he cannot put on.
            var isHis = goods == _selected.UpgradedGoods && (there > 0 || Recipe.CountInBag(goods) > 0);
            MaterialCounts[i].text = isHis ? $"[{tone}]{Global.GetLang(there > 0 ? "已装备" : "请先装备")}[-]" : $"[{tone}]{there}[-] / {count}";
        }
        Price.text = $"{_selected.Price:N0}";
        Price.color = Global.Data.roleData!.Money1 >= _selected.Price ? TextColour.Plain : TextColour.Bad;
        CraftBtn.isEnabled = _selected.CanCraft;
    }
}
