using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules of the city siege.</summary>
[ProtoContract, Table("WangDu/DuChengZhengBa", "DuChengZhengBa", Key = "")]
public sealed class DuChengZhengBaVO : XmlRow
{
    [ProtoMember(1)] public int NewFirstTime; // days from the server's opening to the first siege
    [ProtoMember(2), Range(1, 7)] public int WeekDay; // weekday of the regular siege, 1 to 7
    [ProtoMember(3)] public int RestDay; // days after the first siege without a regular one
    [ProtoMember(4), TimeFormat(TimeFormat.TimeOfDay)] public string Time = "";
    [ProtoMember(5)] public int DuringTime;
    [ProtoMember(6), ForeignKey("Settings")] public int[] MapID = [];
    [ProtoMember(7)] public string BossName = "";
    [ProtoMember(8), ForeignKey("Monsters")] public int[] Flag = [];
    [ProtoMember(9)] public int UnableToOccupyTime;
    [ProtoMember(10)] public int JoinInTime;
    [ProtoMember(11)] public string BubbleReward = "";
    [ProtoMember(12)] public string BubbleMutiple = "";
    [ProtoMember(13)] public int BubbleTime;
    [ProtoMember(14)] public string WinnerReward = "";
    [ProtoMember(15)] public string LoserReward = "";
    [ProtoMember(16)] public string LordReward = "";
    [ProtoMember(17)] public int[] TransferMoney = [];
    [ProtoMember(18)] public int CleanTime;
    [ProtoMember(19)] public int[] Pos = [];
    [ProtoMember(20)] public int MergeFirstTime; // days from the server merge to the first siege
    [ProtoMember(21)] public int[] Size_M = [];
    [ProtoMember(22)] public int[] Size_W = [];
    [ProtoMember(23)] public int BubbleSwitch;
    [ProtoMember(24)] public int RankingList;
    [ProtoMember(25)] public string HotExtended = "";
}

public sealed class ListDuChengZhengBaVO : ProtBufList<DuChengZhengBaVO>;

/// <summary>The city siege. It takes place once a week. The first siege after a server's opening or merge is set by a number of
/// days.</summary>
public sealed class ConfigDuChengZhengBa : ListTable<ConfigDuChengZhengBa, DuChengZhengBaVO>
{
    public List<DuChengZhengBaVO>? ListDuChengZhengBaVOCfg => Rows;

    public DuChengZhengBaVO? DuChengZhengBaMainVO => Rows?.FirstOrDefault();

    /// <summary>Whether the siege is in progress. Scripts can set it.</summary>
    public bool InActivity { get; set; }

    public bool IsInServerStart => IsFirstSiegeAfter(Global.GetServerStartTime());

    public bool IsInServerMergeTime => IsFirstSiegeAfter(Global.GetServerMergeTime());

    /// <summary>Start of this week's siege, even if it is over.</summary>
    public DateTime ActivityStartTime => TimeOf(SiegeDayOfThisWeek, DuChengZhengBaMainVO?.Time);

    public DateTime GetActivityStartTime() => TimeOf(SiegeDay, DuChengZhengBaMainVO?.Time);

    public bool BelongToWangDuFlag(int monsterID) => DuChengZhengBaMainVO?.Flag.Contains(monsterID) == true;

    /// <summary>Date of this week's siege; weeks start on Monday.</summary>
    internal DateTime? SiegeDayOfThisWeek => DuChengZhengBaMainVO is { } row ? Global.GetCurrWeekStart().AddDays(row.WeekDay - 1) : null;

    /// <summary>Date of the current siege: the first one after the server's opening or merge, else this week's.</summary>
    internal DateTime? SiegeDay => DuChengZhengBaMainVO is not { } row ? null
        : IsInServerStart ? Global.GetServerStartTime().Date.AddDays(row.NewFirstTime)
        : IsInServerMergeTime ? Global.GetServerMergeTime().Date.AddDays(row.MergeFirstTime)
        : SiegeDayOfThisWeek;

    internal static DateTime TimeOf(DateTime? day, string? time) =>
        day is { } date && time != null ? CellParser.TimeOn(date, time, "WangDu") ?? Global.NoDate : Global.NoDate;

    /// <summary>Whether the first siege after <paramref name="start"/> is still to come, or at most <see cref="DuChengZhengBaVO.RestDay"/>
    /// days ago. After a merge the same number of days applies as after an opening.</summary>
    private bool IsFirstSiegeAfter(DateTime start) =>
        DuChengZhengBaMainVO is { } row && (int)(Global.GetCorrectDateTime() - start).TotalDays - row.RestDay <= row.NewFirstTime;
}
