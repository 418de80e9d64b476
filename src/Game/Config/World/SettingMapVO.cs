namespace Dawnmere.Game;

/// <summary>A map.</summary>
[Table("Settings", "Map", Key = "Code")]
public sealed class SettingMapVO : XmlRow
{
    [Column] public int Code;
    [Column] public string Name = "";
    [Column] public int MapType; // kind
    [Column] public int PicCode; // number of the map's image and grid files
    [Column, ForeignKey("Sound")] public string Music = "";
    [Column] public int AutoStart;
    [Column] public string ResName = ""; // scene, with its extension
    [Column] public int SliceTerrain; // 1: loaded in slices
    [Column] public int RealiveType;
    [Column] public string loadingImage = ""; // numbers separated by commas
    [Column] public string Goods = "";
    [Column] public float BeiShu;
    [Column] public int FenBao; // 1: comes in a package of its own
    [Column] public int FileSize;
    [Column("DownLoadLevel")] public int MinLevel;
    [Column("DownLoadZhuanSheng")] public int MinZhuanSheng;
    [Column] public string EnterNeedGoods = "";
    [Column] public string EnterNeedMoney = "";
    [Column] public int DownLoadReward;
    [Column] public int IsRide; // 0: mounts are not allowed
    [Column] public int IsFly;
    [Column] public int GroupID; // above 0: maps with the same number belong together
    [Column("YinCangLieBiao")] public int IsHideList;
    [Column] public string MapIcon = "";
    [Column] public int BirthPosX;
    [Column] public int BirthPosY;
    [Column] public int BirthRadius;
    [Column] public int Response;
    [Column("isShowShouhu")] public int IsShowShouhu;
    [Column] public int CheckBagFull; // free bag slots required for entering
    [Column("SkillLimit")] public string SkillLimitStr = "";
    [Column] public int ResLow;
    [Column] public int RoleLow;
    [Column] public int Zooming; // 1 or more: the camera zooms
    [Column] public string NamePic = "";
    [Column] public int GVoice;
    [Column] public int FunID; // game function that the map belongs to
    [Column] public int ZUIMapID;
    [Column] public int ZUIMapID2;
    [Column] public int ZUIMapID3;
    [Column] public string SVZhuanSheng = ""; // "least,most" rebirths
    [Column] public int SystemOpenID;
    [Column] public string TimeParameters = "";
    [Column] public int NotLostEquip;
    [Column] public int MapLevel;
    [Column] public int IsTurnOcc;
    [Column] public string HotExtended = "";
    [Column] public int DiaoLuoGongGao;

    /// <summary>Minimum and maximum (rebirths, level) for entering the map. A negative number means no limit. Null if anyone can
    /// enter.</summary>
    [Column(IsReadByRow = true)] public (int Rebirth, int Level)[]? LevelLimit;

    /// <summary>Skills that cannot be used on this map, or null.</summary>
    public List<int>? SkillLimit;

    private bool IsLimitedByRebirth => LevelLimit![0].Level < 0 && LevelLimit[1].Level < 0;

    public static List<int>? ParseSkillLimit(string str) =>
        str is "" or "-1" ? null : [.. str.Split(',').Select(ConvertExt.SafeConvertToInt32)];

    public void ParseLevelLimit(string levelLimit)
    {
        var levels = levelLimit.Split('|');
        // Without two numbers, rebirths are not limited.
        var rebirths = SVZhuanSheng.Split(',') is { Length: >= 2 } counts ? counts : ["0", "-1"];
        LevelLimit = levels.Length == 2 ? [(Rebirth(0), Level(0)), (Rebirth(1), Level(1))] : null;

        int Rebirth(int index) => ConvertExt.SafeConvertToInt32(rebirths[index]);

        // Only the second number of each pair counts.
        int Level(int index) => levels[index].Split(',') is { Length: >= 2 } parts ? ConvertExt.SafeConvertToInt32(parts[1]) : -1;
    }

    /// <summary>Returns the limits for rebirths or for the level, whichever apply; the other two values are 0. A missing maximum is
    /// <see cref="int.MaxValue"/>.</summary>
    public void GetLevelLimit(out int minLife, out int maxLife, out int minLevel, out int maxLevel)
    {
        minLife = 0;
        maxLife = 0;
        minLevel = 0;
        maxLevel = 0;
        if (LevelLimit == null)
            return;
        if (IsLimitedByRebirth)
            (minLife, maxLife) = Bounds(LevelLimit[0].Rebirth, LevelLimit[1].Rebirth);
        else
            (minLevel, maxLevel) = Bounds(LevelLimit[0].Level, LevelLimit[1].Level);

        static (int, int) Bounds(int min, int max) => (Math.Max(min, 0), max < 0 ? int.MaxValue : max);
    }

    public bool IsAllowByLevelLimit(int relife, int level)
    {
        if (LevelLimit == null)
            return true;
        GetLevelLimit(out var minLife, out var maxLife, out var minLevel, out var maxLevel);
        return IsLimitedByRebirth ? relife >= minLife && relife <= maxLife : level >= minLevel && level <= maxLevel;
    }

    public bool IsPlayerLevelMoreThanMax(int relife, int level)
    {
        if (LevelLimit == null)
            return true;
        var bound = LevelLimit[1].Rebirth == -1 ? LevelLimit[0] : LevelLimit[1];
        return relife >= bound.Rebirth && level >= bound.Level;
    }

    public bool IsPlayerLevelLessThanMix(int relife, int level)
    {
        if (LevelLimit == null)
            return true;
        var bound = LevelLimit[0].Rebirth == -1 ? LevelLimit[1] : LevelLimit[0];
        return relife * Global.changelifemultiplier + level < bound.Rebirth * Global.changelifemultiplier + bound.Level;
    }

    /// <summary>Describes the level limit for players.</summary>
    public string GetLevelLimitDesc()
    {
        if (LevelLimit == null)
            return LangVO.GetContent(5017020);
        var min = LevelLimit[0];
        var max = LevelLimit[1];
        if (IsLimitedByRebirth)
            return max.Rebirth == -1 ? LangVO.GetContent(5017097, min.Rebirth) : LangVO.GetContent(5017098, min.Rebirth, max.Rebirth);
        return max.Level == -1 ? LangVO.GetContent(5017021, min.Level) : LangVO.GetContent(5017022, min.Level, max.Level);
    }

    protected override void Complete(XElement element)
    {
        ParseLevelLimit(element.GetAttributeStr("LevelLimit"));
        SkillLimit = ParseSkillLimit(SkillLimitStr);
    }
}
