using ProtoBuf;

namespace Server.Data;

/// <summary>Result of the cross-server boss fight.</summary>
[ProtoContract]
public class KuaFuBossCalData
{
    [ProtoMember(1)] public int KillBossCount;
    [ProtoMember(2)] public int MyRank;
    [ProtoMember(3)] public long MyHurtValue;
    [ProtoMember(4)] public List<KuaFuBossHurtTopInfo> TopInfo = [];
    [ProtoMember(5)] public List<GoodsData>? GoodsDatas;
}

/// <summary>One entry of the damage ranking in the cross-server boss fight.</summary>
[ProtoContract]
public class KuaFuBossHurtTopInfo
{
    [ProtoMember(1)] public int Rank;
    [ProtoMember(2)] public string? RoleName;
    [ProtoMember(3)] public long HurtValue;
}

/// <summary>Bosses and monsters left in the cross-server boss fight.</summary>
[ProtoContract]
public class KuaFuBossSceneStateData
{
    [ProtoMember(1)] public int BossNum;
    [ProtoMember(2)] public int TotalBossNum;
    [ProtoMember(3)] public int MonsterNum;
    [ProtoMember(4)] public int TotalNormalNum;
    [ProtoMember(5)] public Dictionary<int, string> DeadBossDict = [];
}
