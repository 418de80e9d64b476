/*
 * Describes the guild's nightmare event and turns the server's result codes into messages. The
 * same table is read into two row classes whose names differ only in case: ConfigIncubusSk serves
 * IncubusSkVO by dungeon, while ConfigFamilyNightMare uses IncubusSkVo, together with the
 * inspiration levels, for the running event. The order of the result codes matters, because the ID
 * of a message is calculated from it.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A nightmare event that a guild defends against.</summary>
[ProtoContract, Table("IncubusSk/IncubusSk", "IncubusSk", Key = "FuBenID")]
public sealed class IncubusSkVO : XmlRow
{
    /// <summary>
    /// Key of the table, so the lookups by ID in ConfigIncubusSk expect the ID of a dungeon.
    /// </summary>
    [ProtoMember(1), ForeignKey("FuBen")] public int FuBenID;
    [ProtoMember(2)] public string BossDropPreview = "";
    [ProtoMember(3)] public string MonsterID = "";
    [ProtoMember(4)] public int MonsterMinCD;
    [ProtoMember(5)] public int RefreshMonsterCD;
    [ProtoMember(6)] public string InspireCost = "";
    [ProtoMember(7)] public int Sec;
    [ProtoMember(8)] public string Income = "";
    [ProtoMember(9)] public int IncomeJingYan;
    [ProtoMember(10)] public int StartTime;
    [ProtoMember(11)] public int EndTime;
    [ProtoMember(12)] public string BossPoint = "";
    [ProtoMember(13)] public int Radius;
    [ProtoMember(14)] public int ActivityTime;
    [ProtoMember(15)] public string OpenTime = "";
}

public sealed class ListIncubusSkVO : ProtBufList<IncubusSkVO>;

/// <summary>A nightmare event with its texts. This table is packaged in two encodings.</summary>
[Table("IncubusSk/IncubusSk", "IncubusSk", Key = "FuBenID")]
public sealed class IncubusSkVo : XmlRow
{
    [Column] public int WeekType;
    [Column] public string Week = "";
    [Column] public int FuBenID;
    [Column] public string EventDescribe = "";
    [Column] public string DateDescribe = "";
    [Column] public string RankDescribe = "";
    [Column] public string InviteDescribe = "";
    [Column] public string TipDescribe = "";
    [Column] public string MonsterDropPreview = "";
    [Column] public string BossDropPreview = "";
    [Column] public string MonsterID = "";
    [Column] public string InspireCost = "";
    [Column] public int Sec;
    [Column] public string Income = "";
    [Column] public int IncomeJingYan;
    [Column] public int StartTime; // seconds
    [Column] public int EndTime;
    /// <summary>
    /// ConfigFamilyNightMare adds this to StartTime to get the end of the event: 60 and 600 put it
    /// 660 seconds after TimeLeft.
    /// </summary>
    [Column] public int ActivityTime; // seconds
    [Column] public string BirthDay = "";
    [Column] public int Scale;
    [Column] public int Px;
    [Column] public int Py;
    [Column] public int Pz;
    [Column] public int Rx;
    [Column] public int Ry;
    [Column] public int Rz;
    [Column] public string HotExtended = "";
}

/// <summary>An inspiration buff for the duration of the event.</summary>
[Table("IncubusSk/Inspire", "Inspire", Key = "Level", SortedColumns = "Level")]
public sealed class InspireVo : XmlRow
{
    /// <summary>
    /// Must run from 1 upwards without gaps, because ConfigFamilyNightMare finds a level by its
    /// position: GetInspire(3) returns the third row, whatever its Level is.
    /// </summary>
    [Column] public int Level;
    [Column, ForeignKey("Goods")] public int Inspire; // item that represents the buff
}

/// <summary>Result codes of the server for the nightmare event.</summary>
public enum BaoWeiHanHuiErrorCode
{
    /// <summary>
    /// The members after this one count up from 2 to 15. Inserting or moving one changes both the
    /// server code that it stands for and the text that is shown.
    /// </summary>
    Success = 1,
    BHZhiWuLevelNotEnough,
    NotInGuild,
    BossAlreadyBeActivitiedToday,
    NightmareSpaceNotOpen,
    UpdateToDbFalse,
    BossNotBeActivitied,
    MyInspireNumReachMax,
    InspireLevelReachMax,
    MoneyNotEnough,
    TodayOpend,
    ParamErro,
    OverTime,
    SameTime,
    DuringAct,
}

/// <summary>Nightmare events by dungeon, and the notifications about them.</summary>
public sealed class ConfigIncubusSk : ListTable<ConfigIncubusSk, IncubusSkVO>
{
    /// <summary>
    /// Text for BHZhiWuLevelNotEnough. The next nine codes, through TodayOpend, use the IDs that
    /// follow, up to 2354.
    /// </summary>
    private const int FirstText = 2345;

    /// <summary>
    /// Static, so there is one hint for the whole game, whichever rows are loaded.
    /// </summary>
    private static readonly DailyHint IconHint = new();

    public List<IncubusSkVO>? ListIncubusSkVOCfg => Rows;

    public Dictionary<int, IncubusSkVO> DictIncubusSkVOCfg => RowsById;

    public IncubusSkVO? GetIncubusSkVODataById(int id) => Find(id);

    public bool CanTipBaoWeiHangHuiHintIcon() => IconHint.TryTake();

    /// <summary>Shows the reason for an error. A code without a text is only logged.</summary>
    public void ShowBaoWeiHangHuiErrorCode(BaoWeiHanHuiErrorCode errorCode)
    {
        // The distance from the first error selects the text: MoneyNotEnough is 10 and the first
        // error is 2, so the text is 2345 + 8 = 2353. Codes from ParamErro on, and numbers outside
        // the enum, go to the log. Success does nothing.
        if (errorCode is >= BaoWeiHanHuiErrorCode.BHZhiWuLevelNotEnough and <= BaoWeiHanHuiErrorCode.TodayOpend)
            Super.HintMainText(LangVO.GetContent(FirstText + (errorCode - BaoWeiHanHuiErrorCode.BHZhiWuLevelNotEnough)));
        else if (errorCode != BaoWeiHanHuiErrorCode.Success)
            OBDebug.LogError($"BaoWeiHanHuiErrorCode errorCode{(int)errorCode}");
    }
}
