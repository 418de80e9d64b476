using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The banquet after the city siege.</summary>
[ProtoContract, Table("WangDu/DuChengYanHui", "DuChengYanHui", Key = "MapID")]
public sealed class DuChengYanHuiVO : XmlRow
{
    [ProtoMember(1), ForeignKey("Settings")] public int MapID;
    [ProtoMember(2)] public int PartyDay;
    [ProtoMember(3), TimeFormat(TimeFormat.TimeOfDay)] public string ReserveTime = ""; // start time
    [ProtoMember(4)] public string Time = "";
    [ProtoMember(5)] public int DuringTime;
    [ProtoMember(6)] public string ReserveMoney = "";
    [ProtoMember(7)] public string NormalPartyReward = "";
    [ProtoMember(8)] public string SuperPartyReward = "";
    [ProtoMember(9)] public string MasterTable = "";
    [ProtoMember(10)] public string GuestTable = "";
    [ProtoMember(11)] public string TableNum = "";
    [ProtoMember(12)] public int ServingTime;
    [ProtoMember(13)] public int ServingNum;
    [ProtoMember(14)] public int ServingEnjoyNum;
    [ProtoMember(15)] public string Cooker = "";
    [ProtoMember(16)] public string AddFoodMoney = "";
    [ProtoMember(17)] public int AddEnjoyNum;
    [ProtoMember(18)] public int AddFoodTime;
    [ProtoMember(19)] public int TableEatNum;
    [ProtoMember(20)] public int GatherTime;
    [ProtoMember(21)] public string EatAward = "";
    [ProtoMember(22)] public string ToastNum = "";
    [ProtoMember(23)] public string ToastNeedMoney = "";
    [ProtoMember(24)] public string ToastAward = "";
    [ProtoMember(25)] public string ToastText = "";
    [ProtoMember(26)] public string PartyReward = "";
    [ProtoMember(27)] public string Pos = "";
    [ProtoMember(28)] public string HotExtended = "";
}

public sealed class ListDuChengYanHuiVO : ProtBufList<DuChengYanHuiVO>;

/// <summary>Banquets, held on the days of the city siege.</summary>
public sealed class ConfigDuChengYanHui : ListTable<ConfigDuChengYanHui, DuChengYanHuiVO>
{
    private static ConfigDuChengZhengBa Siege => ConfigDuChengZhengBa.Instance;

    public List<DuChengYanHuiVO>? ListDuChengYanHuiVOCfg => Rows;

    public Dictionary<int, DuChengYanHuiVO> DictDuChengYanHuiVOCfg => RowsById;

    public DuChengYanHuiVO? GetDuChengYanHuiVODataById(int id) => Find(id);

    public bool IsInServerStart => Siege.IsInServerStart;

    public bool IsInServerMergeTime => Siege.IsInServerMergeTime;

    public DateTime ActivityStartTime => ConfigDuChengZhengBa.TimeOf(Siege.SiegeDayOfThisWeek, Rows?.FirstOrDefault()?.ReserveTime);

    public DateTime GetActivityStartTime() => ConfigDuChengZhengBa.TimeOf(Siege.SiegeDay, Rows?.FirstOrDefault()?.ReserveTime);
}
