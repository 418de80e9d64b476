using ProtoBuf;

namespace Server.Data;

/// <summary>The campaign to win back inactive players.</summary>
[ProtoContract]
public class RecallData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int isOldPlayer;
    [ProtoMember(4)] public int level;
}

/// <summary>The gift for returning players.</summary>
[ProtoContract]
public class RecallGiftData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int awardFlag;
}

/// <summary>Recharge rewards for returning players.</summary>
[ProtoContract]
public class RecallRechargeData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int rechargeAmount;
    [ProtoMember(4)] public List<int>? awardList;
}

/// <summary>Daily sign-in rewards for returning players.</summary>
[ProtoContract]
public class RecallSignData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int signCount;
    [ProtoMember(4)] public int awardFlag;
}

/// <summary>The campaign to win back inactive players, with its end time.</summary>
[ProtoContract]
public class RYRecallData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int isOldPlayer;
    [ProtoMember(4)] public int level;
    [ProtoMember(5)] public long timeEnd;
}

/// <summary>The welcome event for returning players.</summary>
[ProtoContract]
public class RegressData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int level;
}

/// <summary>Recharge rewards of the welcome event.</summary>
[ProtoContract]
public class RegressRechargeData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int rechargeAmount;
    [ProtoMember(4)] public List<int>? awardList;
}

/// <summary>Daily sign-in rewards of the welcome event.</summary>
[ProtoContract]
public class RegressSignData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int signCount;
    [ProtoMember(4)] public int awardFlag;
}
