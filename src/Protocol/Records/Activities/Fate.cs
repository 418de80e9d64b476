using ProtoBuf;

namespace Server.Data;

/// <summary>The state of the fate event: collected energy and exchanged rewards.</summary>
[ProtoContract]
public class JiYuanData
{
    [ProtoMember(1)] public int JiYuanId;
    [ProtoMember(2)] public long EndTime;
    [ProtoMember(3)] public int HunNeng;
    [ProtoMember(4)] public Dictionary<int, int> HunNengBoxInfos = [];
    [ProtoMember(5)] public Dictionary<int, int> ItemNumList = [];
    [ProtoMember(6)] public Dictionary<int, int> AlreadyChangeList = [];

    // Not serialized.
    public DateTime EndTimeDate;
}

/// <summary>Result of claiming a fate reward.</summary>
[ProtoContract]
public class Protocol_JiYuanAward
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int AwardId;
    [ProtoMember(3)] public int AwardResult;
}

/// <summary>Result of an exchange in the fate event.</summary>
[ProtoContract]
public class Protocol_JiYuanChange
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int ChangeId;
    [ProtoMember(3)] public Dictionary<int, int> ItemNumList = [];
    [ProtoMember(4)] public int AlreadyChangeNum;
}

/// <summary>Result of charging energy in the fate event.</summary>
[ProtoContract]
public class Protocol_JiYuanChongNeng
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int HunNeng;
}

/// <summary>Request to convert souls to energy in the fate event.</summary>
[ProtoContract]
public class Protocol_JiYuanChongNengC2S
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public int IsDouble;
    [ProtoMember(3)] public List<long>? LingHunList;
}
