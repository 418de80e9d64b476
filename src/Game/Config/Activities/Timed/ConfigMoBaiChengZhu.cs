using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules for worshipping the lord of the city.</summary>
[ProtoContract, Table("MoBaiChengZhu", "MoBaiChengZhu", Key = "")]
public sealed class MoBaiChengZhuVO : XmlRow
{
    [ProtoMember(1), TimeFormat(TimeFormat.Period)] public string EventTime = ""; // "from-to", every day
    [ProtoMember(2)] public string GetTime = "";
    [ProtoMember(3)] public int[] BossAward = [];
    [ProtoMember(4)] public int[] TicketNum = [];
    [ProtoMember(5)] public int TicketExp;
    [ProtoMember(6)] public string StarProbability1 = "";
    [ProtoMember(7)] public string StarProbability2 = "";
    [ProtoMember(8)] public int MaxStarNum;
    [ProtoMember(9)] public int[] StarCost = [];
    [ProtoMember(10)] public int FirstFixExp;
    [ProtoMember(11)] public int FixExp;
    [ProtoMember(12)] public int Interval;
    [ProtoMember(13)] public int[] CP = []; // centre of the area, in cells
    [ProtoMember(14)] public int[] xy = []; // half the size of the area, in cells
    [ProtoMember(15), ForeignKey("npcs")] public int[] NpcId = []; // statues of the lord
    [ProtoMember(16), ForeignKey("Settings")] public int MapID;
    [ProtoMember(17)] public string HotExtended = "";

    /// <summary>Start and end of the daily event, each as hours and minutes.</summary>
    public List<int[]> ListHour
    {
        get
        {
            if (_listHour == null) EventTimeSplit();
            return _listHour!;
        }
    }

    private List<int[]>? _listHour;

    /// <summary>Parses <see cref="EventTime"/> again after it has changed.</summary>
    public void EventTimeSplit() => _listHour = [.. EventTime.Split('-').Select(static time => Global.String2IntArray(time, ':') ?? [])];
}

public sealed class ListMoBaiChengZhuVO : ProtBufList<MoBaiChengZhuVO>;

/// <summary>Worshipping the lord of the city. The first row contains the rules.</summary>
public sealed class ConfigMoBaiChengZhu : ListTable<ConfigMoBaiChengZhu, MoBaiChengZhuVO>
{
    public List<MoBaiChengZhuVO>? ListMoBaiChengZhuVOCfg => Rows;

    public MoBaiChengZhuVO? GetMoBaiChengZhuVO => Rows?.FirstOrDefault();

    public HashSet<int> ChengZhuNpcIDs => Table.GetDerived<HashSet<int>>(static rows => [.. rows.FirstOrDefault()?.NpcId ?? []]);

    public bool IsChengZhuDiaoXiang(int npcID) => ChengZhuNpcIDs.Contains(npcID);
}
