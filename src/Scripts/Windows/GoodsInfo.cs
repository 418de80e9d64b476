namespace Dawnmere.Scripts.Windows;

/// <summary>Properties and basic actions of items: name, equipment slot, price, use.</summary>
internal static class GoodsInfo
{
    public const int Helmet = 0, Armour = 1, Gloves = 3, Boots = 4, Necklace = 5, Ring = 6,
        Shield = GoodsRules.Shield, Weapon = GoodsRules.Weapon, Amulet = 22, Belt = 23, Wings = 8, Companion = GoodsRules.Companion;

    /// <summary>Values of Site: where an item is if it is not equipped.</summary>
    public const int InBag = 0, InStorage = 1, SoldToNpc = 2;

    /// <summary>Value of SaleStatus for items that shops buy.</summary>
    public const int Sellable = 1;

    /// <summary>Upper limit, in case the server sends a wrong number of slots.</summary>
    private const int MaxSlots = 1000;

    internal const int Mount = 450, Pet = 452;

    private const int Food = 103, Material = 200, Scroll = 300;

    /// <summary>The equipment slot of an item, or null if it cannot be equipped.</summary>
    public static int? EquipSlotOf(GoodVO row) => GoodsRules.EquipSlotOf(row.Categoriy);

    public static bool IsMount(GoodVO row) => row.Categoriy == Mount;

    public static bool IsPet(GoodVO row) => row.Categoriy == Pet;

    public static GoodsData? FindWorn(int? slot) => slot == null ? null
        : Global.Data.roleData?.GoodsDataList?.Find(item =>
            item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && EquipSlotOf(row) == slot);

    public static string KindNameOf(GoodVO row) => KindNameOf(EquipSlotOf(row), row.Categoriy);

    /// <summary>Name of an equipment slot; for other items, of their category.</summary>
    internal static string KindNameOf(int? slot, int kind = 0) => Global.GetLang(slot switch
    {
        Helmet => "头盔",
        Armour => "铠甲",
        Gloves => "手套",
        Boots => "靴子",
        Necklace => "项链",
        Ring => "戒指",
        Shield => "盾牌",
        Weapon => "武器",
        Amulet => "护符",
        Belt => "腰带",
        Wings => "翅膀",
        Companion => "伙伴",
        _ => kind switch { Mount => "坐骑", Pet => "宠物", < Food => "药水", Food => "食物", Material => "材料", Scroll => "卷轴", _ => "物品" },
    });

    /// <summary>Reads an item from a table entry "item ID,count".</summary>
    public static GoodsData Parse(string entry)
    {
        var parts = Array.ConvertAll(entry.Split(','), static part => Global.SafeConvertToInt32(part));
        return new GoodsData { GoodsID = parts[0], GCount = parts.ElementAtOrDefault(1) };
    }

    /// <summary>What a shop pays for this many items.</summary>
    public static long SellPriceOf(GoodVO row, int count) => GoodsRules.SellPriceOf(row.PriceOne) * (long)count;

    /// <summary>Returns the slots of the bag or storage, with null for empty ones.</summary>
    public static GoodsData?[] SlotsOf(int site)
    {
        var role = Global.Data.roleData!;
        var slots = new GoodsData?[Math.Clamp(role.BagNum, 0, MaxSlots)];
        foreach (var item in role.GoodsDataList ?? [])
            if (item is { Using: <= 0, GCount: > 0 } && item.Site == site && item.BagIndex >= 0 && item.BagIndex < slots.Length)
                slots[item.BagIndex] = item;
        return slots;
    }

    /// <summary>The items that can be bought back, the last sold first.</summary>
    public static List<GoodsData> FindSoldGoods() => [.. (Global.Data.roleData!.GoodsDataList ?? [])
        .Where(static item => item is { Site: SoldToNpc, GCount: > 0 }).OrderByDescending(static item => item.BagIndex)];

    /// <summary>Upper limit, in case the server sends too many.</summary>
    private const int MaxStars = 20;

    /// <summary>The item's name, with a star for each affix.</summary>
    public static string TitleOf(GoodVO row, GoodsData? item) =>
        Global.GetLang(row.Title) + (item?.ExcellenceList is { Count: > 0 and var affixes }
            ? " " + new string('★', Math.Min(affixes, MaxStars)) : "");

    public static string FormatRange(int min, int max) => min == max ? $"{max}" : $"{min} – {max}";

    /// <summary>Name of the action that <see cref="UseOrEquip"/> does; empty if there is none.</summary>
    public static string ActionNameOf(GoodsData item, GoodVO row)
    {
        var slot = EquipSlotOf(row);
        var isWorn = item.Using > 0;
        if (slot == Companion)
            return Global.GetLang(isWorn ? "送走" : "叫来");
        if (isWorn)
            return Global.GetLang("卸下");
        if (slot != null)
            return Global.GetLang("装备上");
        if (IsMount(row))
            return Global.GetLang(Riding.IsRiding(row) ? "下马" : "骑乘");
        if (IsPet(row))
            return Global.GetLang(Global.Data.GameScene?.Leader?.Pet == null ? "叫来" : "送走");
        if (row.ID == ConfigGoods.TRANSFER_GOODID)
            return Global.GetLang("打开地图");
        return Global.GetLang(row.ExecMagic.Length > 0 ? "使用" : "");
    }

    /// <summary>Returns an item of this kind from the bag, or null.</summary>
    public static GoodsData? FindInBag(int goods) =>
        Global.Data.roleData?.GoodsDataList?.Find(item => item.GoodsID == goods && item is { Using: 0, Site: InBag });

    /// <summary>Uses an item of this kind. Returns false if there is none in the bag.</summary>
    public static bool TryUse(int goods)
    {
        if (FindInBag(goods) is not { } item || ConfigGoods.GetGoodsXmlNodeByID(goods) is not { } row)
            return false;
        UseOrEquip(item, row);
        return true;
    }

    /// <summary>Whether the item only restores health or mana, and nothing is missing.</summary>
    private static bool HasNoEffect(GoodVO row) =>
        Global.Data.roleData is { } role && row.ExecMagic.Length > 0 && Array.TrueForAll(row.ExecMagic.Split('|'),
        effect => effect.StartsWith("AddLife", StringComparison.Ordinal) && role.LifeV >= role.MaxLifeV
            || effect.StartsWith("AddMagic", StringComparison.Ordinal) && role.MagicV >= role.MaxMagicV);

    /// <summary>Equips, unequips or uses an item, depending on its kind. Tells the player if it is not possible now.</summary>
    public static void UseOrEquip(GoodsData item, GoodVO row)
    {
        var role = Global.Data.roleData!.RoleID;
        if (Global.Data.roleData.LifeV <= 0) Super.HintMainText(Global.GetLang("你倒下了。"));
        else if (Riding.IsRiding(row)) Riding.ToggleMount();
        else if (IsMount(row) && !Riding.CanRideHere) Riding.ExplainNoRiding();
        // The player chooses the target of the teleport scroll on the map.
        else if (row.ID == ConfigGoods.TRANSFER_GOODID) UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        else if (item.Using > 0) GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_UNLOAD_EQUIP_NEW, $"{role}:{item.Id}", inWorld: true);
        else if (EquipSlotOf(row) != null)
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{role}:{item.Id}:0", inWorld: true);
        else if (HasNoEffect(row)) Super.HintMainText(Global.GetLang(row.ExecMagic.Contains("AddLife") ? "你的生命是满的。" : "你的魔法是满的。"));
        else if ((row.ExecMagic.Length > 0 || row.Categoriy == Mount) && !Global.GoodsCoolDown(row.ID))
        {
            var use = new CS_SprUseGoods { RoleId = role, DbId = item.Id, GoodsId = row.ID, UseNum = 1 };
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_USEGOODS, use, inWorld: true);
        }
    }
}
