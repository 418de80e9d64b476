using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules of the arena. The table has three variants: for the own server, between servers, and for the war zone.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public abstract class ArenaBattleRow : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3), ForeignKey("Settings")] public int MapCode;
    [ProtoMember(4), TimeFormat(TimeFormat.WeekDays)] public string OpenWeek = "";
    [ProtoMember(5), TimeFormat(TimeFormat.TimeOfDay)] public string TimePoints = "";
    [ProtoMember(6)] public int WaitingEnterSecs;
    [ProtoMember(7)] public int PrepareSecs;
    [ProtoMember(8)] public int FightingSecs;
    [ProtoMember(9)] public int ClearRolesSecs;
    [ProtoMember(10)] public int MinZhuanSheng;
    [ProtoMember(11)] public int MinLevel;
    [ProtoMember(12)] public int MinRequestNum;
    [ProtoMember(13)] public int MaxEnterNum;
    [ProtoMember(14)] public string Award = "";
    [ProtoMember(15)] public int AddExpSecs;
    [ProtoMember(16)] public int AddWeiwang;
    [ProtoMember(17)] public string Award1 = "";
    [ProtoMember(18)] public string AwardHuoBi1 = "";
    [ProtoMember(19)] public string Award2 = "";
    [ProtoMember(20)] public string AwardHuoBi2 = "";
    [ProtoMember(21)] public int FuHuoTime;
    [ProtoMember(22)] public string NpcMiaoShu = "";
    [ProtoMember(23)] public string NiMing = "";
    [ProtoMember(24)] public int NiMingOpen;
    [ProtoMember(25)] public int GuanJunChengHao;
    [ProtoMember(26)] public string Award3 = "";
    [ProtoMember(27)] public int GuanJunZhanShi;
    [ProtoMember(28)] public string HotExtended = "";
}

/// <summary>Arena on the player's own server.</summary>
[ProtoContract, Table("ArenaBattle", "ArenaBattle", Key = "")]
public sealed class ArenaBattleVO : ArenaBattleRow;

/// <summary>Arena between servers.</summary>
[ProtoContract, Table("Kf_ArenaBattle", "ArenaBattle")]
public sealed class KfArenaBattleVO : ArenaBattleRow
{
    public ArenaBattleVO ConvertToArenaBattleVO() => ConvertTo<ArenaBattleVO>();
}

/// <summary>Arena in the war zone.</summary>
[ProtoContract, Table("ZW_ArenaBattle", "ArenaBattle")]
public sealed class ZWArenaBattleVO : ArenaBattleRow
{
    public ArenaBattleVO ConvertToArenaBattleVO() => ConvertTo<ArenaBattleVO>();
}

public sealed class ListArenaBattleVO : ProtBufList<ArenaBattleVO>;

public sealed class ListKfArenaBattleVO : ProtBufList<KfArenaBattleVO>;

public sealed class ListZWArenaBattleVO : ProtBufList<ZWArenaBattleVO>;

/// <summary>The active variant of the arena and its start time.</summary>
public sealed class ConfigArenaBattle : ListTable<ConfigArenaBattle, ArenaBattleVO>
{
    public List<ArenaBattleVO>? ListArenaBattleVOCfg => Rows;

    /// <summary>First row of the active variant. Scripts can set another one, which stays.</summary>
    public ArenaBattleVO? ArenaBattle
    {
        get => field ?? CrossServerTables.Choose<Func<ArenaBattleVO?>>(
            GongNengIDs.ZWWuDouDaHui, static () =>
                ConfigZWArenaBattle.Instance.ListZWArenaBattleVOCfg?.FirstOrDefault()?.ConvertToArenaBattleVO(),
            GongNengIDs.KFWuDouDaHui, static () =>
                ConfigKfArenaBattle.Instance.ListKfArenaBattleVOCfg?.FirstOrDefault()?.ConvertToArenaBattleVO(),
            () => Rows?.FirstOrDefault())();
        set;
    }

    /// <summary>Start time on the current date, even if the arena does not open today.</summary>
    public DateTime BeginTime => ArenaBattle is { } row ? CellParser.TimeToday(row.TimePoints, "ArenaBattle TimePoints") ?? Global.NoDate
        : Global.NoDate;

    public string GetOpenDayOfWeek() => CellParser.DayNames(ArenaBattle?.OpenWeek ?? "");

    public bool IsOpenToday() => CellParser.ContainsDay(ArenaBattle?.OpenWeek ?? "", Global.GetCorrectDateTime().DayOfWeek);
}

/// <summary>Arena between servers.</summary>
public sealed class ConfigKfArenaBattle : ListTable<ConfigKfArenaBattle, KfArenaBattleVO>
{
    public List<KfArenaBattleVO>? ListKfArenaBattleVOCfg => Rows;

    public Dictionary<int, KfArenaBattleVO> DictKfArenaBattleVOCfg => RowsById;

    public KfArenaBattleVO? GetKfArenaBattleVODataById(int id) => Find(id);
}

/// <summary>Arena in the war zone.</summary>
public sealed class ConfigZWArenaBattle : ListTable<ConfigZWArenaBattle, ZWArenaBattleVO>
{
    public List<ZWArenaBattleVO>? ListZWArenaBattleVOCfg => Rows;

    public Dictionary<int, ZWArenaBattleVO> DictZWArenaBattleVOCfg => RowsById;

    public ZWArenaBattleVO? GetZWArenaBattleVODataById(int id) => Find(id);
}
