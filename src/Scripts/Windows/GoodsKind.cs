namespace Dawnmere.Scripts.Windows;

/// <summary>What the windows know of goods: what they are called, where they are worn, and what a right click does with them.</summary>
internal static class GoodsKind
{
    public const int Helmet = 0, Armour = 1, Gloves = 3, Boots = 4, Necklace = 5, Ring = 6, Shield = GoodsRules.Shield, Weapon = GoodsRules.Weapon, Amulet = 22, Belt = 23, Wings = 8, Companion = GoodsRules.Companion;

    /// <summary>Where goods lie that are not worn.</summary>
    public const int Carried = 0, Stored = 1, Sold = 2;

    /// <summary>What the table says of goods that villagers buy.</summary>
    public const int CanBeSold = 1;

    /// <summary>No bag has more, whatever a server says.</summary>
    private const int MostSlots = 1000;

    /// <summary>In centimetres: no more than a second in the saddle.</summary>
    private const int ShortRide = 800;

    private const int Mount = 450, Pet = 452, Food = 103, Material = 200, Scroll = 300;

    /// <summary>Null is worn nowhere.</summary>
    public static int? PlaceOf(GoodVO row) => GoodsRules.PlaceOf(row.Categoriy);

    public static bool IsMount(GoodVO row) => row.Categoriy == Mount;

    public static bool IsPet(GoodVO row) => row.Categoriy == Pet;

    private static bool IsRidden(GoodVO row) => IsMount(row) && Global.Data.roleData!.HorseDbID == row.ID;

    public static GoodsData? WornAt(int? place) => place == null ? null
        : Global.Data.roleData?.GoodsDataList?.Find(item => item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && PlaceOf(row) == place);

    public static string NameOf(GoodVO row) => NameOf(PlaceOf(row), row.Categoriy);

    /// <summary>What is worn at a place; what is worn nowhere has its kind's name.</summary>
    internal static string NameOf(int? place, int kind = 0) => Global.GetLang(place switch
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

    /// <summary>Reads what tables sell and reward: "goods,count".</summary>
    public static GoodsData Read(string entry)
    {
        var parts = Array.ConvertAll(entry.Split(','), static part => Global.SafeConvertToInt32(part));
        return new GoodsData { GoodsID = parts[0], GCount = parts.ElementAtOrDefault(1) };
    }

    /// <summary>What a villager gives for so many.</summary>
    public static long UsedPrice(GoodVO row, int count) => GoodsRules.UsedPrice(row.PriceOne) * (long)count;

    /// <summary>What lies in the bag or in the store, each in its slot.</summary>
    public static GoodsData?[] In(int site)
    {
        var role = Global.Data.roleData!;
        var slots = new GoodsData?[Math.Clamp(role.BagNum, 0, MostSlots)];
        foreach (var item in role.GoodsDataList ?? [])
            if (item is { Using: <= 0, GCount: > 0 } && item.Site == site && item.BagIndex >= 0 && item.BagIndex < slots.Length) slots[item.BagIndex] = item;
        return slots;
    }

    /// <summary>What villagers would give back, the last first.</summary>
    public static List<GoodsData> LastSold() => [.. (Global.Data.roleData!.GoodsDataList ?? []).Where(static item => item is { Site: Sold, GCount: > 0 }).OrderByDescending(static item => item.BagIndex)];

    /// <summary>Gear in the bag that would not make the hero stronger, though he is old enough for it. Companions and wings are dear to him for other reasons.</summary>
    public static List<GoodsData> Spare() => [.. In(Carried).OfType<GoodsData>().Where(static item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { SaleStatus: CanBeSold } row
        && PlaceOf(row) is not (null or Companion or Wings) && row.ToLevel <= Global.Data.roleData!.Level && !IsBetter(row, item))];

    /// <summary>With the stars of this piece: they tell it from another of its kind.</summary>
    public static string TitleOf(GoodVO row, GoodsData? item) => Global.GetLang(row.Title) + (item?.ExcellenceList is { Count: > 0 and var stars } ? " " + new string('★', stars) : "");

    public static string Range(int least, int most) => least == most ? $"{most}" : $"{least} – {most}";

    /// <summary>What a right click does, in a word; empty when it does nothing.</summary>
    public static string DeedOf(GoodsData item, GoodVO row) => PlaceOf(row) == Companion ? Global.GetLang(item.Using > 0 ? "送走" : "叫来")
        : item.Using > 0 ? Global.GetLang("卸下") : PlaceOf(row) != null ? Global.GetLang("装备上")
        : row.Categoriy == Mount ? Global.GetLang(IsRidden(row) ? "下马" : "骑乘") : IsPet(row) ? Global.GetLang(Global.Data.GameScene?.Leader?.Pet == null ? "叫来" : "送走") : row.ID == ConfigGoods.TRANSFER_GOODID ? Global.GetLang("打开地图") : row.ExecMagic.Length > 0 ? Global.GetLang("使用") : "";

    /// <summary>Whether the hero may wear it now, and would be stronger for it. Nothing makes up for a weaker attack.</summary>
    /// <param name="item">This very piece of it, whose stars count too.</param>
    public static bool IsBetter(GoodVO row, GoodsData? item = null)
    {
        return PlaceOf(row) is { } place && Global.Data.roleData!.Level >= row.ToLevel && Global.CanUseGoodsByOcc(row, hint: false) && Gain(place, row, item, WeightOf) > 0 && Gain(place, row, item, AttackOf) >= 0;
    }

    /// <summary>What he gains who wears it in the place of what he has there.</summary>
    private static double Gain(int place, GoodVO row, GoodsData? item, Func<int, int> weightOf)
    {
        var worn = WornAt(place);
        var other = ConfigGoods.GetGoodsXmlNodeByID(worn?.GoodsID ?? 0);
        var gain = PowerOf(row, item, weightOf) - (other == null ? 0 : PowerOf(other, worn, weightOf));
        // One that is a little better may cost a set, which counts the quality alone.
        return gain + ChangeOfSets(place, row, other).Sum(change => change.Value * weightOf(change.Key));
    }

    /// <summary>What gear adds to the hero's power: life counts for less than what strikes and protects.</summary>
    private static double PowerOf(GoodVO row, GoodsData? item, Func<int, int> weightOf) => ExtPropIndexes.GetPropValues(row.EquipProps, Global.Data.roleData!.Occupation)
        .Sum(value => value.Max * weightOf(value.ID)) + (item?.ExcellenceList ?? []).Sum(star => star.AttrValue * weightOf(star.AttrID));

    /// <summary>What the sets give more or less, when he wears this piece at its place and not the one that he has there.</summary>
    public static Dictionary<int, double> ChangeOfSets(int place, GoodVO piece, GoodVO? worn)
    {
        var changes = new Dictionary<int, double>();
        if (piece.GoodsQuality == worn?.GoodsQuality)
            return changes;
        foreach (var (quality, set) in ConfigTaoZhuang.TaoZhuangVODic)
        {
            var others = (Global.Data.roleData!.GoodsDataList ?? []).Count(item => item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && row.GoodsQuality == quality && PlaceOf(row) is { } at && at != place);
            var (now, before) = (others + (piece.GoodsQuality == quality ? 1 : 0), others + (worn?.GoodsQuality == quality ? 1 : 0));
            foreach (var (pieces, gains) in set.TaoZhuangProps)
                if (now >= pieces != before >= pieces)
                    foreach (var gain in gains) changes[(int)gain[0]] = changes.GetValueOrDefault((int)gain[0]) + (now >= pieces ? gain[1] : -gain[1]);
        }
        return changes;
    }

    private static int WeightOf(int attribute) => attribute is ExtPropIndexes.MaxLifeV or ExtPropIndexes.MaxMagicV ? 1 : 16;

    private static int AttackOf(int attribute) => attribute is ExtPropIndexes.MinAttack or ExtPropIndexes.MinMAttack or ExtPropIndexes.MinDAttack or ExtPropIndexes.AddAttack ? 1 : 0;

    /// <summary>One of a kind that lies in the bag.</summary>
    public static GoodsData? Find(int goods) => Global.Data.roleData?.GoodsDataList?.Find(item => item.GoodsID == goods && item is { Using: 0, Site: Carried });

    /// <summary>The piece of a kind in the bag that would make the hero strongest, a finer mount than he has ridden last, or a pet while none follows him; null when none is better than what he has.</summary>
    public static GoodsData? FindBetter(GoodVO row) => row.Categoriy switch
    {
        Mount => IsFinerMount(row) ? Find(row.ID) : null,
        Pet => Global.Data.roleData!.Level >= row.ToLevel && Global.Data.GameScene?.Leader is { Pet: null } ? Find(row.ID) : null,
        _ => In(Carried).Where(item => item?.GoodsID == row.ID && IsBetter(row, item)).MaxBy(item => PowerOf(row, item, WeightOf)),
    };

    private static bool IsFinerMount(GoodVO row) => Global.Data.roleData is { } role && role.Level >= row.ToLevel
        && !(ConfigGoods.GetGoodsXmlNodeByID(role.LastHorseID) is { } last && last.GoodsQuality >= row.GoodsQuality);

    /// <summary>What lies in the bag and would make the hero strongest at a place of his body; null when nothing beats what he wears there.</summary>
    public static GoodsData? FindBetter(int place) => In(Carried)
        .Where(item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { } row && PlaceOf(row) == place && IsBetter(row, item))
        .MaxBy(static item => PowerOf(ConfigGoods.GetGoodsXmlNodeByID(item!.GoodsID)!, item, WeightOf));

    /// <summary>Uses one of a kind; false when there is none.</summary>
    public static bool Use(int goods)
    {
        if (Find(goods) is not { } item || ConfigGoods.GetGoodsXmlNodeByID(goods) is not { } row)
            return false;
        Do(item, row);
        return true;
    }

    /// <summary>Whether the hero would rather ride on: he walks, and has a mount that he knows.</summary>
    public static bool IsForRiding => Global.CanAutoUseHorse() && HasMount && !Global.IsAutoFighting() && CanRideHere;

    /// <summary>He goes somewhere, and is there before a ride would be worth it. Who is led by a hand, be it click by click, or goes after a friend, never knows where his way ends.</summary>
    public static bool IsNearlyThere => Global.Data is { GameScene.Leader: { } leader, Journey: { Errand: { Follows: false } errand } journey }
        && (journey.Legs != null || errand.Action != ExtActionTypes.EXTACTION_NONE) && Global.InCircle(leader.Coordinate, leader.Destination, ShortRide);

    public static bool CanRideHere => ConfigSettings.GetSettingMapVOByCode(Global.Data.roleData!.MapCode) is not { IsRide: 0 };

    /// <summary>One that he may ride lies in the bag: the one that he rode last may be sold or in the store.</summary>
    private static bool HasMount => In(Carried).Any(static item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { Categoriy: Mount } row && row.ToLevel <= Global.Data.roleData!.Level);

    /// <summary>Up on the mount that was ridden last, or down from it.</summary>
    public static void Ride()
    {
        var role = Global.Data.roleData!;
        UIGlobal.StaysOnFoot = role.HorseDbID > 0 && Global.Data.GameScene?.Leader is { Action: GActions.Walk or GActions.Run };
        if (role.HorseDbID > 0) GameInstance.Game.SpriteHorse(HorseCmds.Off);
        else if (!HasMount) Super.HintMainText(Global.GetLang("你还没有能骑的坐骑。"));
        else if (!CanRideHere) TellWhyOnFoot();
        else GameInstance.Game.SpriteHorse(HorseCmds.On);
    }

    private static void TellWhyOnFoot() => Super.HintMainText(Global.GetLang("这里不能骑坐骑。"));

    /// <summary>It only gives back life or magic, and nothing of it is missing.</summary>
    private static bool IsWasted(GoodVO row) => Global.Data.roleData is { } role && row.ExecMagic.Length > 0 && Array.TrueForAll(row.ExecMagic.Split('|'), deed =>
        deed.StartsWith("AddLife", StringComparison.Ordinal) && role.LifeV >= role.MaxLifeV || deed.StartsWith("AddMagic", StringComparison.Ordinal) && role.MagicV >= role.MaxMagicV);

    /// <summary>Takes off what is worn, wears gear, uses the rest. The server answers, or says why not. The fallen can do none of it.</summary>
    public static void Do(GoodsData item, GoodVO row)
    {
        var role = Global.Data.roleData!.RoleID;
        if (Global.Data.roleData.LifeV <= 0) Super.HintMainText(Global.GetLang("你倒下了。"));
        else if (IsRidden(row)) Ride();
        else if (IsMount(row) && !CanRideHere) TellWhyOnFoot();
        // Where to, the player says there.
        else if (row.ID == ConfigGoods.TRANSFER_GOODID) UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        else if (item.Using > 0) GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_UNLOAD_EQUIP_NEW, $"{role}:{item.Id}", inWorld: true);
        else if (PlaceOf(row) != null) GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{role}:{item.Id}:0", inWorld: true);
        else if (IsWasted(row)) Super.HintMainText(Global.GetLang(row.ExecMagic.Contains("AddLife") ? "你的生命是满的。" : "你的魔法是满的。"));
        else if ((row.ExecMagic.Length > 0 || row.Categoriy == Mount) && !Global.GoodsCoolDown(row.ID))
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = role, DbId = item.Id, GoodsId = row.ID, UseNum = 1 }, inWorld: true);
    }
}
