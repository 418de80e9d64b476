namespace ZaVidaRideva.GameEngine.Logic;

// What kind of map the character is on.
public static partial class Global
{
    private static readonly Dictionary<int, int> _mapTypeDict = [];

    /// <summary>Returns a number above 0 for an isolated map.</summary>
    public static int GetMapType(int mapCode)
    {
        if (_mapTypeDict.TryGetValue(mapCode, out var type))
            return type;
        return FindMapSettings(mapCode) is { } settings ? _mapTypeDict[mapCode] = settings.GetAttributeInt("IsolatedMap", -1) : 0;
    }

    public static string GetCurrentMapName() => ConfigSettings.GetMapNameByCode(CurrentMapCode);

    /// <summary>Returns the current map for a code below 0.</summary>
    public static int GetNPCOrMonsterMapCodeByID(int mapCode) => mapCode < 0 ? CurrentMapCode : mapCode;

    public static int GetNPCOrMonsterMapCodeByID(XElement entry) => GetNPCOrMonsterMapCodeByID(entry.GetAttributeInt("MapCode", -1));

    /// <summary>Sets the kind of the current map, on which the interface and the combat rules depend.</summary>
    public static void SetMapSceneUIClass() => CurrentSceneUIClass = Data.roleData is { } role
        ? (SceneUIClasses)(ConfigSettings.GetSettingMapVOByCode(role.MapCode)?.MapType ?? GetMapType(role.MapCode))
        : SceneUIClasses.Normal;

    public static bool IsBattleMap() => IsInParameter("BattleMapCode", CurrentMapCode);

    public static bool IsFackSpriteMap() => IsInParameter("FackSpriteMap", CurrentMapCode);

    /// <summary>Whether all players look the same on the current map.</summary>
    public static bool IsUniformShapeMap() => IsInParameter("TongYiWaiXian", CurrentMapCode);

    public static bool IsInArenaBattleMap() => ToArenaBattleMap(CurrentMapCode);

    public static bool ToArenaBattleMap(int mapCode) => IsInParameter("ArenaMapCode", mapCode);

    public static bool IsInWangChengOrHuangGong() =>
        IsInParameter("WangChengMapCode", CurrentMapCode) || IsInParameter("PalaceMapCode", CurrentMapCode);

    private static int CurrentMapCode => Data.roleData?.MapCode ?? -1;

    private static XElement? FindMapSettings(int mapCode) => GetGameMapSettingsXml(mapCode, "MapConfig.xml")?.ElementEx("Settings");

    private static bool IsInParameter(string parameter, int value) =>
        ConfigSystemParam.SystemParamContianKeyForIntArray(parameter, value, ',');
}
