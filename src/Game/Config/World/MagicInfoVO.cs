using System.Globalization;

namespace Dawnmere.Game;

/// <summary>A skill at one level.</summary>
[Table("Magics", "Magic")]
public sealed class MagicInfoVO : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Magics")] public int NextMagicID; // skill that is cast after this one
    [Column, ForeignKey("Magics")] public int ParentMagicID; // the skill that this one continues
    [Column] public int SkillType; // family
    [Column] public int Queue; // in seconds; how long a queued cast stays valid
    [Column] public int InjureType;
    [Column] public int DelayDecoToMap;
    [Column] public float PreTime;
    [Column] public float PreLength;
    [Column] public string SkillAction = ""; // animation clip of the caster
    [Column] public int ToOcuupation; // occupation 0 to 3, negative for all of them, 9 for monsters
    [Column] public string Name = "";
    [Column] public int Level;
    [Column] public string LearnCondition = "";
    [Column] public string LearnTask = "";
    [Column] public int HasDirection;
    [Column] public int MagicType;
    [Column] public int Bangding; // above 0: can be assigned to a skill key
    [Column, ForeignKey("Goods")] public int MagicsBook; // item that teaches it
    [Column] public int UseType;
    [Column] public string FanWeiDescription = "";
    [Column] public string Description = "";
    [Column, Range(0)] public int CDTime; // milliseconds
    [Column, Range(0)] public int PubCDTime; // milliseconds, before attack speed
    [Column] public int AttackInterval;
    [Column, Range(0)] public int BaseMagic; // mana cost
    [Column, Range(0)] public int AttackDistance; // centimetres
    [Column] public int AutoLockDistance;
    [Column("ScanType")] public string Scan = "";
    [Column] public int SearchDirection;
    [Column] public int AutouUseType;
    [Column, Range(0)] public int DamageDelay; // milliseconds
    [Column("HeTiDongXiao"), ForeignKey("Decorations")] public int UIDecoration;
    [Column("DongXiaoWeiZhi")] public string UIDecorationPos = "";
    [Column] public string PassiceGoods = "";
    [Column] public int TargetPos;
    [Column] public int TargetType;
    [Column] public string MagicScripts = "";
    [Column] public string MagicScripts2 = "";
    [Column] public string ManyTimeDmage = "";
    [Column] public int MaxNum; // maximum number of targets
    [Column] public int MagicIcon;
    [Column] public int AutoStart; // not 0: players cannot learn it manually
    [Column] public string MagicTime = ""; // effect times, separated by commas
    [Column] public string MagicColor = "";
    [Column] public int ActionType;
    [Column, ForeignKey("Decorations")] public string MagicCode = "";
    [Column, ForeignKey("Decorations")] public string FlyDecoration = "";
    [Column, ForeignKey("Decorations")] public int TargetDecoration; // effect on each target
    [Column, ForeignKey("Decorations")] public int DelayDecoration;
    [Column] public int TargetPlayingType;
    [Column, ForeignKey("Sound")] public string MusicWeapon = "";
    [Column] public string MusicNoWeapon = "";
    [Column] public int ActionIndex;
    [Column] public int MoveType;
    [Column] public string AttackDescription = "";
    [Column] public int Show;
    [Column] public int TriggerOdds;
    [Column] public int DamageStyle;
    [Column] public int AutoCast; // 1: auto-fight can cast it
    [Column] public int TouchType;
    [Column] public int OpenQiDong;
    [Column] public int WalkCD; // in ms; the caster cannot walk meanwhile
    [Column, ForeignKey("Decorations")] public int FlyTraceDec;
    [Column] public int JingYuanGoodsID;
    [Column] public string ElemRateP = "";
    [Column] public string HotExtended = "";

    /// <summary>Effects of the cast and of the projectile. Both numbers are equal if the cell contains only one.</summary>
    public (int First, int Second) MagicCodeVec, FlyDecorationVec;

    public ScanType ScanType;
    public int[]? ScanPara;

    /// <summary>Time of each hit of a skill with several hits, in milliseconds.</summary>
    public float[]? DamageTime;

    public string[]? SoundEffects;
    [Column("SkillAngleInfo", IsReadByRow = true)] public string SkillAngleRes = "";
    public float SkillAngleScale;
    [Column("SkillHandleInfo", IsReadByRow = true)] public string SkillHandleRes = "";
    public float SkillHandleScale;
    [Column("TimeDistance", IsReadByRow = true)] public int MaxFlyTime, Speed;
    [Column(IsReadByRow = true)] public readonly RateElement FireRateP = new(), WaterRateP = new(), EarthRateP = new(), AirRateP = new();

    private double[]? _wuXingValue;

    /// <summary>The skill's element and its rate, or -1 for both.</summary>
    public double[] WuXingValue
    {
        get
        {
            if (_wuXingValue != null)
                return _wuXingValue;
            if (ElemRateP.Split(',') is { Length: >= 2 } parts)
                return _wuXingValue = [LibExt.SafeToInt32(parts[0], 0), CellParser.ParseDouble(parts[1])];
            return _wuXingValue = [-1, -1];
        }
    }

    public string GetWuXingIcon() => WuXingValue[0] switch
    {
        122 => "wx_shuxing_jin",
        123 => "wx_shuxing_mu",
        124 => "wx_shuxing_shui",
        125 => "wx_shuxing_huo",
        126 => "wx_shuxing_tu",
        _ => "",
    };

    public string GetWuXingDesc() => WuXingValue[0] is >= 122 and <= 126 and var element
        ? LangVO.GetContent(5060014, LangVO.GetContent(5060009 + (int)element - 122), WithoutRoundingError(WuXingValue[1] * 100))
        : "";

    /// <summary>Returns the text in the first brackets of a skill script.</summary>
    public static string GetMagicScriptsValue(string str)
    {
        var open = str.IndexOf('(');
        var close = str.IndexOf(')');
        return open >= 0 && close > open ? str[(open + 1)..close] : "";
    }

    /// <summary>Returns the description with its numbers multiplied by a damage factor.</summary>
    public string GetDescription(double scale)
    {
        if (MagicScripts.Length == 0)
            return Global.GetLang(Description);
        var values = GetMagicScriptsValue(MagicScripts.Split('|')[0]).Split(',');
        var text = Global.GetLang(Description).Replace("/n", "\r\n");
        return text.Contains("{0}")
            ? StringUtil.substitute(text, WithoutRoundingError(Number(0) * 100 * scale) + "%", WithoutRoundingError(Number(1) * scale))
            : text;

        double Number(int index) => index < values.Length ? ConvertExt.SafeConvertToDouble(values[index]) : 0;
    }

    public string GetElementRateDesc()
    {
        string[] texts = [FireRateP.GetDesc(), WaterRateP.GetDesc(), EarthRateP.GetDesc(), AirRateP.GetDesc()];
        if (Array.TrueForAll(texts, static text => text.Length == 0))
            return "";
        // The format shows two texts per line. The longer ones come first on their lines.
        var form = "[93adb3]" + Global.GetLang("元素属性：[-]{0}     {2}\n                  {1}     {3}");
        return StringUtil.substitute(form, [.. texts.OrderByDescending(static text => text.Length)]);
    }

    protected override void Complete(XElement element)
    {
        ScanType = ReadScanType(Scan);
        if (Scan.Contains('(') && GetMagicScriptsValue(Scan) is { Length: > 0 } numbers)
            ScanPara = Array.ConvertAll(numbers.Split(','), ConvertExt.SafeConvertToInt32);
        if (ManyTimeDmage.Length > 0)
            DamageTime = Array.ConvertAll(ManyTimeDmage.Split('|'),
                static hit => (float)ConvertExt.SafeConvertToInt32(hit.Split(',')[0]));
        (MagicCodeVec, FlyDecorationVec) = (ReadPair(MagicCode), ReadPair(FlyDecoration));
        if (MusicWeapon.Length > 0)
            SoundEffects = MusicWeapon.Split('|');
        Set(FireRateP, "火元素", "FireRateP");
        Set(WaterRateP, "水元素", "WaterRateP");
        Set(EarthRateP, "土元素", "EarthRateP");
        Set(AirRateP, "风元素", "AirRateP");
        (SkillAngleRes, SkillAngleScale) = ReadAim("SkillAngleInfo");
        (SkillHandleRes, SkillHandleScale) = ReadAim("SkillHandleInfo");
        if (element.GetAttributeStr("TimeDistance").Split(',') is { Length: >= 2 } flight)
            (MaxFlyTime, Speed) = (ConvertExt.SafeConvertToInt32(flight[0]), ConvertExt.SafeConvertToInt32(flight[1]));

        void Set(RateElement rate, string name, string attribute) =>
            (rate.Name, rate.Rate) = (Global.GetLang(name), element.GetAttributeFloat(attribute, -1));

        (string, float) ReadAim(string attribute)
        {
            var parts = element.GetAttributeStr(attribute).Split(',');
            return (parts[0], parts.Length > 1 ? ConvertExt.SafeConvertToFloat(parts[1], 0) : 0);
        }
    }

    /// <summary>Rounds away the floating-point error of results such as 0.07 * 100.</summary>
    private static string WithoutRoundingError(double value) => value.ToString("G15", CultureInfo.InvariantCulture);

    private static (int, int) ReadPair(string cell)
    {
        if (cell.Length == 0)
            return (-1, -1);
        return cell.Split(';') is { Length: 2 } parts
            ? (LibExt.SafeToInt32(parts[0], 0), LibExt.SafeToInt32(parts[1], 0))
            : (LibExt.SafeToInt32(cell, 0), LibExt.SafeToInt32(cell, 0));
    }

    /// <summary>Returns the first type whose name occurs in the cell. SV_SCAN_SIGNLE_X2 is checked first, because its name starts with
    /// another type's name. SCAN_SQUARE is never returned, because its name is part of SV_SCAN_SQUARE.</summary>
    private static ScanType ReadScanType(string cell)
    {
        if (cell.Contains(nameof(ScanType.SV_SCAN_SIGNLE_X2)))
            return ScanType.SV_SCAN_SIGNLE_X2;
        for (var kind = ScanType.SCAN_BEMOVE_SQUARE; kind < ScanType.Error; kind++)
            if (cell.Contains(kind.ToString()))
                return kind;
        return ScanType.Error;
    }
}

/// <summary>The share of a skill's damage that belongs to one element.</summary>
public sealed class RateElement
{
    public string Name = "";
    public float Rate; // 0.25 is a quarter

    public string GetDesc() => Rate > 0.00001f ? (int)(Rate * 100) + "%" + Name : "";
}
