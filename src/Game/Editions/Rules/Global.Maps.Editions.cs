namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Names of the map types by PvP rules, as shown when entering a map.</summary>
    public static string[] MapPKModes => [GetLang("普通地图"), GetLang("战斗地图"), GetLang("安全地图")];

    public static string[] MapPKHints =>
    [
        GetLang("你已经进入了PK受限制的普通地图, 决斗将增加PK值"),
        GetLang("你已经进入了不受保护的战斗地图, 决斗将不增加PK值"),
        GetLang("你已经进入了受保护的安全地图"),
    ];

    public static int GetCurrentMapType() => GetMapType(CurrentMapCode);

    public static int GetMapPKMode(int mapCode) => FindMapSettings(mapCode)?.GetAttributeInt("PKMode", -1) ?? 0;

    public static int GetMapRealiveMode(int mapCode) => FindMapSettings(mapCode)?.GetAttributeInt("RealiveMode", -1) ?? 0;

    public static bool IsInMingJieMap() => IsMingJieMap(CurrentMapCode);

    public static bool IsMingJieMap(int mapCode) => IsInParameter("MingJieMapList", mapCode);

    public static bool IsCrimsonKeepLingGuan(int monsterID) => IsInParameter("LingGuan", monsterID);
}
