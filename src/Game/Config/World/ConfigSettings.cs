/*
 * Serves the map rows and the general settings, which come from two separate sources.
 * InitOrCheckSettingsMapVODict loads the map table and then reads the settings file if its flag is
 * not set; the section getters pass through it, whereas the public fields show just what has been
 * parsed so far. Map lookups by code end in GetSettingMapVOByCode, whose null the small getters
 * turn into a fallback. When the map table is forgotten, the flag and the package states are reset
 * with it.
 */
namespace Dawnmere.Game;

/// <summary>All maps, and the general game settings.</summary>
public static partial class ConfigSettings
{
    public const string GAME_CONFIG_SETTINGS_SON_FILE = "Config/SettingsSon.Xml";

    /// <summary>
    /// Both resets belong to forgetting the table: the package states were built from its rows, and
    /// clearing the flag makes the next check read the settings file again.
    /// </summary>
    private static readonly Table<SettingMapVO> Maps = new(forget: static () =>
    {
        MapPackageDownloadInfos = null;
        _areConstantsRead = false;
    });

    private static bool _areConstantsRead;

    /// <summary>Game settings, one object for each section of the file.</summary>
    public static SettingsSpeedConfig settingSpeedConfig = new();
    public static SettingsDistanceConfig settingsDistanceConfig = new();
    public static SettingsSpriteConfig settingsSpriteConfig = new();
    public static SettingsSpriteBrushes settingsSpriteBrushes = new();
    public static SettingsGoodsPack settingsGoodsPack = new();
    public static SettingsAlive settingsAlive = new();
    public static SettingsTask settingsTask = new();

    public static int ObstructionShow, ObsZIndexShow, ShowCPUUsageShow, ShowFindWayShow, PunishShow, KeyPointsShow;

    /// <summary>
    /// Maps that share a scene name appear once, with their first row. DistinctBy has to come
    /// before ToDictionary, which throws on a repeated key.
    /// </summary>
    public static Dictionary<string, SettingMapVO> NeedLoadMapDic => GetAllNeedLoadMapInfo();

    public static SettingsSpeedConfig GetSettingsSpeedConfig() => Loaded(static () => settingSpeedConfig);

    public static SettingsDistanceConfig GetSettingsDistanceConfig() => Loaded(static () => settingsDistanceConfig);

    public static SettingsSpriteConfig GetSettingsSpriteConfig() => Loaded(static () => settingsSpriteConfig);

    public static SettingsSpriteBrushes GetSettingsSpriteBrushes() => Loaded(static () => settingsSpriteBrushes);

    public static SettingsGoodsPack GetSettingsGoodsPack() => Loaded(static () => settingsGoodsPack);

    public static SettingsAlive GetSettingsAlive() => Loaded(static () => settingsAlive);

    public static SettingsTask GetSettingsTask() => Loaded(static () => settingsTask);

    public static Dictionary<int, SettingMapVO> GetSettingsMapVODict() => Maps.ByKey;

    public static void InitOrCheckSettingsMapVODict()
    {
        Maps.Load();
        if (_areConstantsRead)
            return;
        // Set before loading, so a call that gets here again during parsing returns instead of
        // starting a second load. The file is therefore tried once until the map table is
        // forgotten.
        _areConstantsRead = true;
        XmlTable.Load(GAME_CONFIG_SETTINGS_SON_FILE, Consts.GAME_RES_NAME,
            static text => ParseSettingSonXMLToVO(text, GAME_CONFIG_SETTINGS_SON_FILE, Consts.GAME_RES_NAME));
    }

    public static void ParseSettingsXMLToVO(string textContent, string xmlName, string resName) => Maps.Fill(textContent);

    /// <summary>
    /// Replaces the section objects instead of updating them, so a reference kept from before still
    /// shows the old values. Malformed XML throws in Parse before a field has changed. The xmlName
    /// serves only the log message, and resName is not used.
    /// </summary>
    public static void ParseSettingSonXMLToVO(string textContent, string xmlName, string resName)
    {
        var root = XElement.Parse(textContent);
        settingSpeedConfig = Section<SettingsSpeedConfig>("SpeedConfig");
        settingsDistanceConfig = Section<SettingsDistanceConfig>("DistanceConfig");
        settingsSpriteConfig = Section<SettingsSpriteConfig>("SpriteConfig");
        settingsSpriteBrushes = Section<SettingsSpriteBrushes>("SpriteBrushes");
        settingsGoodsPack = Section<SettingsGoodsPack>("GoodsPack");
        settingsAlive = Section<SettingsAlive>("Alive");
        settingsTask = Section<SettingsTask>("Task");
        ObstructionShow = Switch("Obstruction");
        ObsZIndexShow = Switch("ObsZIndex");
        ShowCPUUsageShow = Switch("ShowCPUUsage");
        ShowFindWayShow = Switch("ShowFindWay");
        PunishShow = Switch("Punish");
        KeyPointsShow = Switch("KeyPoints");

        // A missing section is logged and gives an object with default values instead of null, so
        // the remaining sections are still read.
        T Section<T>(string name) where T : XmlRow, new()
        {
            if (root.ElementEx(name) is { } element)
                return XmlRow.From<T>(element);
            OBDebug.LogError($"{xmlName} has no section \"{name}\"");
            return new T();
        }

        // -1 means that the section or its Show attribute is missing, which keeps it distinct from
        // a 0 written in the file.
        int Switch(string name) => root.ElementEx(name)?.GetAttributeInt("Show", -1) ?? -1;
    }

    public static SettingMapVO? GetSettingMapVOByCode(int code)
    {
        // Codes of 0 or less return null silently; only a positive code without a row is logged as
        // an error.
        if (code <= 0)
            return null;
        if (GetSettingsMapVODict().TryGetValue(code, out var row))
            return row;
        OBDebug.LogError("该地图没有在Setting中配置，ID 为" + code);
        return null;
    }

    /// <summary>
    /// With showColor, a map named Town gives "[00ff00]Town[-]". An unknown map gives "" without
    /// colour tags.
    /// </summary>
    public static string GetMapNameByCode(int mapCode, bool showColor = false) =>
        GeetMapNameByVo(GetSettingMapVOByCode(mapCode), showColor);

    public static string GeetMapNameByVo(SettingMapVO? mapVo, bool showColor = false) => Name(mapVo, showColor ? "00ff00" : null);

    /// <summary>
    /// Differs from GetMapNameByCode only in the colour, ffffff instead of 00ff00.
    /// </summary>
    public static string GetMapNameByCodeEx(int mapCode, bool showColor = false) =>
        Name(GetSettingMapVOByCode(mapCode), showColor ? "ffffff" : null);

    /// <summary>
    /// For an unknown map the fallback is the map code itself, as in the two getters below.
    /// </summary>
    public static int GetMapTypeByCode(int mapCode) => GetSettingMapVOByCode(mapCode)?.MapType ?? mapCode;

    public static int GetMapPicCodeByCode(int mapCode) => GetSettingMapVOByCode(mapCode)?.PicCode ?? mapCode;

    public static float GetMapBeiShuByCode(int mapCode) => GetSettingMapVOByCode(mapCode)?.BeiShu ?? mapCode;

    /// <summary>Loading image for maps without one.</summary>
    public const string DefaultLoadingImage = "LoadGame/11.jpg";

    /// <summary>Returns a random one of the map's loading images.</summary>
    public static string GetLoadingImage(int mapCode)
    {
        // Split returns at least one element, so the random index is valid even for an empty cell,
        // whose "" then fails to parse and leads to the default image. "3,7" gives 3.jpg or 7.jpg
        // with equal chance, and a negative number such as -1 also selects the default.
        if (GetSettingMapVOByCode(mapCode)?.loadingImage.Split(',') is { } images &&
            int.TryParse(images[Random.Shared.Next(images.Length)], out var number) && number >= 0)
            return $"NetImages/Map/{number}.jpg";
        return DefaultLoadingImage;
    }

    public static string GetMapMusicFileByCode(int mapCode)
    {
        // An unknown map and a map without music both give ""; only the second case is logged
        // here.
        if (GetSettingMapVOByCode(mapCode) is not { } row)
            return "";
        if (row.Music.Length == 0)
            OBDebug.Log("Background Music config is empty of Map " + mapCode);
        return row.Music;
    }

    public static string? GetMap3DResNameByCode(int mapCode) => GetSettingMapVOByCode(mapCode)?.ResName;

    /// <summary>
    /// Gives null for an unknown map and also for an empty scene name, so GetAssetName receives
    /// only names with text.
    /// </summary>
    public static string? GetMap3DResNameByCodeWithoutExt(int mapCode) =>
        GetMap3DResNameByCode(mapCode) is { Length: > 0 } name ? PathUtils.GetAssetName(name) : null;

    public static int GetMapSliceTerrainByCode(int mapCode) => GetSettingMapVOByCode(mapCode)?.SliceTerrain ?? 0;

    /// <summary>
    /// Only the value 1 counts; an unknown map has 0 and gives false.
    /// </summary>
    public static bool IsSliceTerrainByCode(int mapCode) => GetMapSliceTerrainByCode(mapCode) == 1;

    public static float GetMapFileSizeWithCode(int mapCode) => GetMapFileSizeWithCode(GetSettingMapVOByCode(mapCode));

    public static float GetMapFileSizeWithCode(SettingMapVO? mapVo) => mapVo?.FileSize ?? 0;

    /// <summary>Whether the player's level allows him to enter the map. If not, optionally shows the reason.</summary>
    public static bool VerfyEnterMap(int mapCode, bool isHint)
    {
        // An unknown map is refused without a hint, even if isHint is set, because there is no
        // level limit to describe.
        if (GetSettingMapVOByCode(mapCode) is not { } row)
            return false;
        // Without role data the check runs with life count 0 and level 0.
        var role = Global.Data.roleData;
        var isAllowed = row.IsAllowByLevelLimit(role?.ChangeLifeCount ?? 0, role?.Level ?? 0);
        if (!isAllowed && isHint)
            Super.HintMainText(LangVO.GetContent(5017099, row.GetLevelLimitDesc()));
        return isAllowed;
    }

    public static List<SettingMapVO>? GetSettinsByGroupID(int groupID) =>
        Maps.GroupBy(static row => row.GroupID).GetValueOrDefault(groupID);

    /// <summary>
    /// A GroupID of 0 or less means no group. Without this check, ungrouped maps would be returned
    /// as one group.
    /// </summary>
    public static List<SettingMapVO>? GetGroupSettinsByMapCode(int mapCode) =>
        GetSettingMapVOByCode(mapCode) is { GroupID: > 0 } row ? GetSettinsByGroupID(row.GroupID) : null;

    /// <summary>
    /// Two maps that both have GroupID 0 are not in one group. If the second map is unknown, the
    /// comparison with null gives false.
    /// </summary>
    public static bool IsOneGroupByMapCode(int mapCode1, int mapCode2) =>
        GetSettingMapVOByCode(mapCode1) is { GroupID: > 0 } first && GetSettingMapVOByCode(mapCode2)?.GroupID == first.GroupID;

    /// <summary>Returns the maps with their own download package, by scene name.</summary>
    public static Dictionary<string, SettingMapVO> GetAllNeedLoadMapInfo() =>
        Maps.GetDerived(static _ => PackagedMaps().DistinctBy(static row => row.ResName).ToDictionary(static row => row.ResName));

    /// <summary>
    /// The one place that decides which maps have a package; the download states and the scene
    /// dictionary both build on it.
    /// </summary>
    internal static IEnumerable<SettingMapVO> PackagedMaps() => GetSettingsMapVODict().Values.Where(static row => row.FenBao == 1);

    private static string Name(SettingMapVO? row, string? color) =>
        row == null ? "" : color == null ? row.Name : "[" + color + "]" + row.Name + "[-]";

    /// <summary>
    /// Takes a function because the field must be read after loading. A plain argument would be
    /// evaluated before the call and pass on the object that parsing then replaces.
    /// </summary>
    private static T Loaded<T>(Func<T> read)
    {
        InitOrCheckSettingsMapVODict();
        return read();
    }
}
