using ProtoBuf;

namespace Server.Data;

/// <summary>How the hunt through the maze stands.</summary>
[ProtoContract]
public class ShiMuMiZhenActiveData
{
    [ProtoMember(1)] public int ArriveBossLayerNum;
    [ProtoMember(2)] public long BossMaxLife;
    [ProtoMember(3)] public long BossCurrentLife;
    [ProtoMember(4)] public string? KillerName;
}

/// <summary>What the maze has brought.</summary>
[ProtoContract]
public class ShiMuMiZhenAwardData
{
    [ProtoMember(1)] public int Rank;
    [ProtoMember(2)] public List<GoodsData>? award;
}

/// <summary>Whether a request to the maze was granted.</summary>
[ProtoContract]
public class ShiMuMiZhenInfoData
{
    [ProtoMember(1)] public int Ret;
}
