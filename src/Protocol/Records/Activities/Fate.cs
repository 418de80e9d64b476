using ProtoBuf;

namespace Server.Data;

/// <summary>The player's fate: the energy gathered and what it was changed for.</summary>
[ProtoContract]
public class JiYuanData
{
    [ProtoMember(1)] public int JiYuanId;
    [ProtoMember(2)] public long EndTime;
    [ProtoMember(3)] public int HunNeng;
    [ProtoMember(4)] public Dictionary<int, int> HunNengBoxInfos = [];
    [ProtoMember(5)] public Dictionary<int, int> ItemNumList = [];
    [ProtoMember(6)] public Dictionary<int, int> AlreadyChangeList = [];

    // Kept by the client, never sent.
    public DateTime EndTimeDate;
}

/// <summary>Whether a fate award was drawn.</summary>
[ProtoContract]
public class Protocol_JiYuanAward
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int AwardId;
    [ProtoMember(3)] public int AwardResult;
}

/// <summary>What a change of fate has cost.</summary>
[ProtoContract]
public class Protocol_JiYuanChange
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int ChangeId;
    [ProtoMember(3)] public Dictionary<int, int> ItemNumList = [];
    [ProtoMember(4)] public int AlreadyChangeNum;
}

/// <summary>How much energy there is now.</summary>
[ProtoContract]
public class Protocol_JiYuanChongNeng
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int HunNeng;
}

/// <summary>Asks to turn souls into energy.</summary>
[ProtoContract]
public class Protocol_JiYuanChongNengC2S
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public int IsDouble;
    [ProtoMember(3)] public List<long>? LingHunList;
}
