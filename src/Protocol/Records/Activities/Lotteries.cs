using ProtoBuf;

namespace Server.Data;

/// <summary>Result of a lottery draw.</summary>
[ProtoContract]
public class Protocol_LotteryAward
{
    [ProtoMember(1)] public int ret;
    [ProtoMember(2)] public long DBID;
    [ProtoMember(3)] public LotteryInfo? LotteryData;
}

/// <summary>Tells that the player has received a box with an opening time.</summary>
[ProtoContract]
public class Protocol_Add_CDBOX
{
    [ProtoMember(1)] public LimiteAward? cdBox;
}

/// <summary>Result of opening a timed box.</summary>
[ProtoContract]
public class Protocol_Draw_CDBOX
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public long Oid;
}
