namespace ZaVidaRideva.GameEngine.Logic;

// What kind of map the role is on.
public static partial class Global
{
    private static readonly Dictionary<int, int> mapTypeDict = [];

    /// <summary>What a map is called by how players may fight there, and what is said on the way in.</summary>
    public static string[] MapPKModes => [GetLang("普通地图"), GetLang("战斗地图"), GetLang("安全地图")];

    public static string[] MapPKHints =>
    [
        GetLang("你已经进入了PK受限制的普通地图, 决斗将增加PK值"),
        GetLang("你已经进入了不受保护的战斗地图, 决斗将不增加PK值"),
        GetLang("你已经进入了受保护的安全地图"),
    ];

    /// <summary>0 for a map that is open to walk into.</summary>
    public static int GetMapType(int mapCode)
    {
        if (mapTypeDict.TryGetValue(mapCode, out var type))
            return type;
        return GetGameMapSettingsXml(mapCode, "MapConfig.xml")?.ElementEx("Settings") is { } settings
            ? mapTypeDict[mapCode] = settings.GetAttributeInt("IsolatedMap", -1)
            : 0;
    }

    /// <summary>Below 0 stands for the map the role is on.</summary>
    public static int GetNPCOrMonsterMapCodeByID(int mapCode) => mapCode < 0 ? Data.roleData?.MapCode ?? -1 : mapCode;

    public static bool IsBattleMap() => IsOnListedMap("BattleMapCode");

    /// <summary>Everybody looks the same there.</summary>
    public static bool IsUniformShapeMap() => IsOnListedMap("TongYiWaiXian");

    /// <summary>Asks before the role leaves for a map when leaving has a price. False when there is nothing to ask;
    /// else the action runs with a yes.</summary>
    [Pending]
    public static bool CheckShowTipByExitMap(int mapCode, Action action) => false;

    private static bool IsOnListedMap(string parameter) =>
        Data.roleData is { } role && ConfigSystemParam.GetSystemParamIntSetByName(parameter, ',').Contains(role.MapCode);
}
