using ProtoBuf;

namespace Server.Data;

/// <summary>Current state of the maze event.</summary>
[ProtoContract]
public class ShiMuMiZhenActiveData
{
    [ProtoMember(1)] public int ArriveBossLayerNum;
    [ProtoMember(2)] public long BossMaxLife;
    [ProtoMember(3)] public long BossCurrentLife;
    [ProtoMember(4)] public string? KillerName;
}

/// <summary>The player's rank and rewards in the maze event.</summary>
[ProtoContract]
public class ShiMuMiZhenAwardData
{
    [ProtoMember(1)] public int Rank;
    [ProtoMember(2)] public List<GoodsData>? award;
}

/// <summary>Result of a request in the maze event.</summary>
[ProtoContract]
public class ShiMuMiZhenInfoData
{
    [ProtoMember(1)] public int Ret;
}
