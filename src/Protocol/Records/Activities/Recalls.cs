using ProtoBuf;

namespace Server.Data;

/// <summary>The call to players who have been away.</summary>
[ProtoContract]
public class RecallData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int isOldPlayer;
    [ProtoMember(4)] public int level;
}

/// <summary>The gift for those who come back.</summary>
[ProtoContract]
public class RecallGiftData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int awardFlag;
}

/// <summary>Recharge awards for those who come back.</summary>
[ProtoContract]
public class RecallRechargeData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int rechargeAmount;
    [ProtoMember(4)] public List<int>? awardList;
}

/// <summary>Daily awards for those who come back.</summary>
[ProtoContract]
public class RecallSignData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int signCount;
    [ProtoMember(4)] public int awardFlag;
}

/// <summary>The call to players who have been away, with its end.</summary>
[ProtoContract]
public class RYRecallData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int isOldPlayer;
    [ProtoMember(4)] public int level;
    [ProtoMember(5)] public long timeEnd;
}

/// <summary>The welcome for players who have come back.</summary>
[ProtoContract]
public class RegressData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int level;
}

/// <summary>Recharge awards of the welcome.</summary>
[ProtoContract]
public class RegressRechargeData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int rechargeAmount;
    [ProtoMember(4)] public List<int>? awardList;
}

/// <summary>Daily awards of the welcome.</summary>
[ProtoContract]
public class RegressSignData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xml;
    [ProtoMember(3)] public int signCount;
    [ProtoMember(4)] public int awardFlag;
}
