using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Crafting window: makes items from materials in the bag, or upgrades equipped gear.</summary>
public sealed class CraftingPart : NpcWindow
{
    /// <summary>Recipe types in the order of the tabs.</summary>
    private static readonly int[] RecipeTypes = [1, 2, HeChengRedManage.EquipHC];

    /// <summary>One tab for each recipe type.</summary>
    public GButton[] TypeTabs = [];

    public Repeater RecipeRows = null!;
    public GoodsSlot ResultSlot = null!;
    public GoodsSlot[] MaterialSlots = [];
    public UILabel[] MaterialCounts = [];
    public UILabel ResultName = null!, Price = null!;
    public GButton CraftBtn = null!;

    private List<Recipe> _recipes = [];
    private Recipe? _selected;

    /// <summary>A recipe of any type.</summary>
    /// <param name="UpgradedGoods">The equipped item that is upgraded, which is also the first material; 0 if none.</param>
    private sealed record Recipe(int ID, int Product, int Level, long Price, (int Goods, int Count)[] Materials, int UpgradedGoods = 0)
    {
        public bool CanCraft => Global.Data.roleData is { } role && role.Level >= Level && role.Money1 >= Price
            && Array.TrueForAll(Materials, material => CountOf(material.Goods) >= material.Count);

        public int CountOf(int goods) =>
            goods == UpgradedGoods ? (Global.Data.roleData!.GoodsDataList ?? []).Count(item => item.GoodsID == goods && item.Using > 0)
            : CountInBag(goods);

        public static int CountInBag(int goods) =>
            GoodsInfo.SlotsOf(GoodsInfo.InBag).Where(item => item?.GoodsID == goods).Sum(static item => item!.GCount);
    }

    /// <summary>Whether an equipped item can be upgraded now.</summary>
    internal static bool CanUpgradeWornGear => RecipesOfType(HeChengRedManage.EquipHC).Any(static recipe => recipe.CanCraft);

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        if (args is [_, int and > 0 and var product]) SelectProduct(product);
    }

    /// <summary>Returns the price in coins if the NPC can craft the item from materials in the bag now, else null.</summary>
    internal static long? FindPrice(int product, NPCInfoVO npc)
    {
        if (npc.FunIDList?.Contains((int)UIDefine.eHeChengPart) != true)
            return null;
        return RecipeTypes.SelectMany(RecipesOfType)
            .Where(recipe => recipe is { UpgradedGoods: 0, CanCraft: true } && recipe.Product == product)
            .Min(static recipe => (long?)recipe.Price);
    }

    protected override void ShowNpc()
    {
        UIManager.Instance.OpenUI(UIDefine.eBackPack, this);
        // Begin with the first tab that has something to craft, because a red dot may have led the player here.
        var firstUseful = Array.FindIndex(RecipeTypes, static type => RecipesOfType(type).Any(static recipe => recipe.CanCraft));
        ShowType(Math.Max(0, firstUseful));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < TypeTabs.Length; i++)
        {
            var index = i;
            TypeTabs[i].Text = Global.GetLang(ConfigHeCheng.GetGoodsMergeTypeVODic().GetValueOrDefault(RecipeTypes[i])?.Title ?? "");
            TypeTabs[i].OnClick = _ => ShowType(index);
        }
        CraftBtn.OnClick = _ => SendOrder(_selected!.Product, TCPGameServerCmds.CMD_SPR_MERGE_GOODS, $"{_selected.ID}");
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    /// <summary>Returns the recipes of a type, without those for other classes.</summary>
    private static IEnumerable<Recipe> RecipesOfType(int recipeType) =>
        recipeType == HeChengRedManage.EquipHC ? UpgradeRecipes() : MaterialRecipes(recipeType);

    private static IEnumerable<Recipe> MaterialRecipes(int recipeType) =>
        from recipe in ConfigHeCheng.GetHeChengVODic().Values
        where recipe.MergeType == recipeType && (recipe.NoZhiYe == 0 || IsForHero(recipe.NewGoodsID))
        select new Recipe(recipe.ID, recipe.NewGoodsID, recipe.MinLevel, recipe.Money, [.. recipe.OrigGoodsIDs.Zip(recipe.OrigGoodsCount)]);

    /// <summary>Returns a recipe for each item that can be upgraded.</summary>
    private static IEnumerable<Recipe> UpgradeRecipes()
    {
        foreach (var recipe in ConfigGoodsMergeItems2.ListGoodsMergeItems2VOCfg ?? [])
        {
            if (recipe.MergeType != HeChengRedManage.EquipHC || !IsForHero(recipe.GoodsNewID))
                continue;
            (int Goods, int Count)[] materials =
            [
                (recipe.GoodsMainID, recipe.GoodsMainNum), (recipe.GoodsMainID1, recipe.GoodsMainNum1),
                (recipe.GoodsMainID2, recipe.GoodsMainNum2), (recipe.GoodsMainID3, recipe.GoodsMainNum3),
            ];
            foreach (var worn in recipe.dicGoodsBasic.Keys)
                yield return new Recipe(recipe.ID, recipe.GoodsNewID, recipe.minLevel, recipe.MoneyNum,
                    [(worn, 1), .. materials.Where(static material => material.Goods > 0)], worn);
        }
    }

    private static bool IsForHero(int goods) =>
        ConfigGoods.GetGoodsXmlNodeByID(goods) is { } row && Global.CanUseGoodsByOcc(row.ToOccupation, false);

    private void SelectProduct(int product)
    {
        var index = Array.FindIndex(RecipeTypes, recipeType => RecipesOfType(recipeType)
            .Any(recipe => recipe is { UpgradedGoods: 0, CanCraft: true } && recipe.Product == product));
        if (index < 0)
            return;
        ShowType(index);
        _selected = _recipes.Find(recipe => recipe.Product == product);
        Redraw();
    }

    private void ShowType(int index)
    {
        for (var i = 0; i < TypeTabs.Length; i++) TypeTabs[i].Pressed = i == index;
        // First what can be crafted now, then what is closest to the hero's level.
        _recipes = [.. RecipesOfType(RecipeTypes[index]).OrderByDescending(static recipe => recipe.CanCraft)
            .ThenBy(static recipe => Math.Abs(Global.Data.roleData!.Level - recipe.Level))];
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
            var text = Global.Data.roleData!.Level < recipe.Level
                ? $"{name}  [{TextColour.Bad}]{string.Format(Global.GetLang("{0}级起"), recipe.Level)}[-]"
                : recipe.CanCraft ? $"[{TextColour.Good}]{name}[-]" : name;
            rows[i].Show(row?.IconCode ?? "", text, () =>
            {
                _selected = recipe;
                Redraw();
            });
            rows[i].Button.Pressed = recipe == _selected;
        }
        // An upgraded item keeps its affixes.
        var upgraded = Global.Data.roleData!.GoodsDataList?.Find(item => item.GoodsID == _selected.UpgradedGoods && item.Using > 0);
        var affixes = _selected.UpgradedGoods == 0 ? null : upgraded?.ExcellenceList;
        ResultSlot.Show(new GoodsData { GoodsID = _selected.Product, GCount = 1, ExcellenceList = affixes });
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
            var available = _selected.CountOf(goods);
            var materialAffixes = goods == _selected.UpgradedGoods ? affixes : null;
            MaterialSlots[i].Show(new GoodsData { GoodsID = goods, GCount = 1, ExcellenceList = materialAffixes });
            var colour = available >= count ? TextColour.Good : TextColour.Bad;
            // Items to upgrade have to be equipped. "Equip first" only makes sense if the item is in the bag.
            var isInPossession = goods == _selected.UpgradedGoods && (available > 0 || Recipe.CountInBag(goods) > 0);
            MaterialCounts[i].text = isInPossession
                ? $"[{colour}]{Global.GetLang(available > 0 ? "已装备" : "请先装备")}[-]" : $"[{colour}]{available}[-] / {count}";
        }
        Price.text = $"{_selected.Price:N0}";
        Price.color = Global.Data.roleData!.Money1 >= _selected.Price ? TextColour.Plain : TextColour.Bad;
        CraftBtn.isEnabled = _selected.CanCraft;
    }
}
