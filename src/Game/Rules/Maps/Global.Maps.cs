namespace ZaVidaRideva.GameEngine.Logic;

// What kind of map the role is on.
public static partial class Global
{
    private static readonly Dictionary<int, int> _mapTypeDict = [];

    /// <summary>0 for a map that is open to walk into.</summary>
    public static int GetMapType(int mapCode)
    {
        if (_mapTypeDict.TryGetValue(mapCode, out var type))
            return type;
        return SettingsOf(mapCode) is { } settings ? _mapTypeDict[mapCode] = settings.GetAttributeInt("IsolatedMap", -1) : 0;
    }

    public static string GetCurrentMapName() => ConfigSettings.GetMapNameByCode(CurrentMapCode);

    /// <summary>Below 0 stands for the map the role is on.</summary>
    public static int GetNPCOrMonsterMapCodeByID(int mapCode) => mapCode < 0 ? CurrentMapCode : mapCode;

    public static int GetNPCOrMonsterMapCodeByID(XElement entry) => GetNPCOrMonsterMapCodeByID(entry.GetAttributeInt("MapCode", -1));

    /// <summary>The interface and the rules of fighting follow the kind of the map from now on.</summary>
    public static void SetMapSceneUIClass() => CurrentSceneUIClass = Data.roleData is { } role
        ? (SceneUIClasses)(ConfigSettings.GetSettingMapVOByCode(role.MapCode)?.MapType ?? GetMapType(role.MapCode))
        : SceneUIClasses.Normal;

    public static bool IsBattleMap() => IsListed("BattleMapCode", CurrentMapCode);

    public static bool IsFackSpriteMap() => IsListed("FackSpriteMap", CurrentMapCode);

    /// <summary>Everybody looks the same there.</summary>
    public static bool IsUniformShapeMap() => IsListed("TongYiWaiXian", CurrentMapCode);

    public static bool IsInArenaBattleMap() => ToArenaBattleMap(CurrentMapCode);

    public static bool ToArenaBattleMap(int mapCode) => IsListed("ArenaMapCode", mapCode);

    public static bool IsInWangChengOrHuangGong() => IsListed("WangChengMapCode", CurrentMapCode) || IsListed("PalaceMapCode", CurrentMapCode);

    private static int CurrentMapCode => Data.roleData?.MapCode ?? -1;

    private static XElement? SettingsOf(int mapCode) => GetGameMapSettingsXml(mapCode, "MapConfig.xml")?.ElementEx("Settings");

    private static bool IsListed(string parameter, int value) => ConfigSystemParam.SystemParamContianKeyForIntArray(parameter, value, ',');
}
