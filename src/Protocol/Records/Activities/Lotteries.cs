using ProtoBuf;

namespace Server.Data;

/// <summary>What the lottery has drawn.</summary>
[ProtoContract]
public class Protocol_LotteryAward
{
    [ProtoMember(1)] public int ret;
    [ProtoMember(2)] public long DBID;
    [ProtoMember(3)] public LotteryInfo? LotteryData;
}

/// <summary>A box that opens after a while has come to the player.</summary>
[ProtoContract]
public class Protocol_Add_CDBOX
{
    [ProtoMember(1)] public LimiteAward? cdBox;
}

/// <summary>Whether the box was opened.</summary>
[ProtoContract]
public class Protocol_Draw_CDBOX
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public long Oid;
}
