using ProtoBuf;

namespace Server.Data;

/// <summary>The demon lord, with the damage ranking of his last defeat.</summary>
[ProtoContract]
public class EMoLingZhuData
{
    [ProtoMember(1)] public int LeftTime;
    [ProtoMember(2)] public string LastBestName = "";
    [ProtoMember(3)] public List<EMoLingZhuKillInfo>? LastKillRankList;
    [ProtoMember(4)] public EMoLingZhuKillInfo? LastKillMyRank;
}

/// <summary>One role's damage to the demon lord.</summary>
[ProtoContract]
public class EMoLingZhuKillInfo
{
    [ProtoMember(1)] public int Rank;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public long Damage;
    [ProtoMember(4)] public int DamagePercent;
}
