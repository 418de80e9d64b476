namespace Dawnmere.Scripts.Windows;

/// <summary>What the windows know of goods: what they are called, where they are worn, and what a right click does with them.</summary>
internal static class GoodsKind
{
    public const int Helmet = 0, Armour = 1, Gloves = 3, Boots = 4, Necklace = 5, Ring = 6, Shield = 18, Weapon = 19, Amulet = 22, Belt = 23, Wings = 8, Companion = 10;

    /// <summary>Where goods lie that are not worn.</summary>
    public const int Carried = 0, Stored = 1;

    /// <summary>No bag has more, whatever a server says.</summary>
    private const int MostSlots = 1000;

    private const int Guardian = 9, Mount = 450;

    private const int FirstWeapon = 11, LastWeapon = 21, FirstOther = 100, Food = 103, Material = 200, Scroll = 300;

    /// <summary>All weapons have one place; null is worn nowhere.</summary>
    public static int? PlaceOf(GoodVO row) => row.Categoriy switch
    {
        Shield => Shield,
        >= FirstWeapon and <= LastWeapon => Weapon,
        Guardian => Companion,
        < FirstOther => row.Categoriy,
        _ => null,
    };

    public static GoodsData? WornAt(int? place) => place == null ? null
        : Global.Data.roleData?.GoodsDataList?.Find(item => item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && PlaceOf(row) == place);

    public static string NameOf(GoodVO row) => Global.GetLang(PlaceOf(row) switch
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
        _ => row.Categoriy switch { Mount => "坐骑", < Food => "药水", Food => "食物", Material => "材料", Scroll => "卷轴", _ => "物品" },
    });

    /// <summary>What a villager gives for one.</summary>
    public static int UsedPrice(GoodVO row) => Math.Max(1, row.PriceOne / 4);

    /// <summary>What lies in the bag or in the store, each in its slot.</summary>
    public static GoodsData?[] In(int site)
    {
        var role = Global.Data.roleData!;
        var slots = new GoodsData?[Math.Clamp(role.BagNum, 0, MostSlots)];
        foreach (var item in role.GoodsDataList ?? [])
            if (item is { Using: <= 0, GCount: > 0 } && item.Site == site && item.BagIndex >= 0 && item.BagIndex < slots.Length) slots[item.BagIndex] = item;
        return slots;
    }

    public static string Range(int least, int most) => least == most ? $"{most}" : $"{least} – {most}";

    /// <summary>What a right click does, in a word; empty when it does nothing.</summary>
    public static string DeedOf(GoodsData item, GoodVO row) => item.Using > 0 ? Global.GetLang("脱下") : PlaceOf(row) != null ? Global.GetLang("穿上")
        : row.Categoriy == Mount ? Global.GetLang("骑乘") : row.ExecMagic.Length > 0 ? Global.GetLang("使用") : "";

    /// <summary>Whether the hero may wear it now, and would be stronger for it.</summary>
    public static bool IsBetter(GoodVO row) => PlaceOf(row) is { } place && Global.Data.roleData!.Level >= row.ToLevel && Global.CanUseGoodsByOcc(row, hint: false)
        && PowerOf(row) > (ConfigGoods.GetGoodsXmlNodeByID(WornAt(place)?.GoodsID ?? 0) is { } worn ? PowerOf(worn) : 0);

    /// <summary>What gear adds to the hero's power: life counts for less than what strikes and protects.</summary>
    private static double PowerOf(GoodVO row) => ExtPropIndexes.GetPropValues(row.EquipProps, Global.Data.roleData!.Occupation)
        .Sum(static value => value.Max * (value.ID is ExtPropIndexes.MaxLifeV or ExtPropIndexes.MaxMagicV ? 1 : 16));

    /// <summary>One of a kind that lies in the bag.</summary>
    public static GoodsData? Find(int goods) => Global.Data.roleData?.GoodsDataList?.Find(item => item.GoodsID == goods && item is { Using: 0, Site: Carried });

    /// <summary>Uses one of a kind; false when there is none.</summary>
    public static bool Use(int goods)
    {
        if (Find(goods) is not { } item || ConfigGoods.GetGoodsXmlNodeByID(goods) is not { } row)
            return false;
        Do(item, row);
        return true;
    }

    /// <summary>Up on the mount that was ridden last, or down from it.</summary>
    public static void Ride()
    {
        var role = Global.Data.roleData!;
        if (role.HorseDbID > 0) GameInstance.Game.SpriteHorse(HorseCmds.Off);
        else if (!In(Carried).Any(item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { Categoriy: Mount } row && row.ToLevel <= role.Level)) Super.HintMainText(Global.GetLang("你还没有能骑的坐骑。"));
        else if (ConfigSettings.GetSettingMapVOByCode(role.MapCode) is { IsRide: 0 }) Super.HintMainText(Global.GetLang("这里不能骑坐骑。"));
        else GameInstance.Game.SpriteHorse(HorseCmds.On);
    }

    /// <summary>Takes off what is worn, wears gear, uses the rest. The server answers, or says why not.</summary>
    public static void Do(GoodsData item, GoodVO row)
    {
        var role = Global.Data.roleData!.RoleID;
        if (item.Using > 0) GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_UNLOAD_EQUIP_NEW, $"{role}:{item.Id}", inWorld: true);
        else if (PlaceOf(row) != null) GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{role}:{item.Id}:0", inWorld: true);
        else if ((row.ExecMagic.Length > 0 || row.Categoriy == Mount) && !Global.GoodsCoolDown(row.ID))
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = role, DbId = item.Id, GoodsId = row.ID, UseNum = 1 }, inWorld: true);
    }
}
