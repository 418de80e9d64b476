/*
 * Reports the wolf defence while it runs, as CopyWolfScoreData, and its rewards, as
 * CopyWolfAwardsData. Both have a Wave field, but under different tags.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>Rewards of the wolf defence.</summary>
[ProtoContract]
public class CopyWolfAwardsData
{
    [ProtoMember(1)] public long Exp;
    [ProtoMember(2)] public int Money;
    [ProtoMember(3)] public int RongLian;
    [ProtoMember(4)] public int Wave;
    /// <summary>
    /// Starts as an empty list, so rewards without items can be looped over without a null check.
    /// </summary>
    [ProtoMember(5)] public List<GoodsData> GoodsList = [];
    [ProtoMember(6)] public int ScoreRole;
    [ProtoMember(7)] public int ScoreFort;
    [ProtoMember(8)] public int ScoreTime;
    [ProtoMember(9)] public int FubenID;
}

/// <summary>Current state of the wolf defence.</summary>
[ProtoContract]
public class CopyWolfScoreData
{
    [ProtoMember(1)] public int Wave;
    [ProtoMember(2)] public long EndTime;
    [ProtoMember(3)] public int FortLifeNow;
    [ProtoMember(4)] public int FortLifeMax;
    /// <summary>
    /// A role without an entry is possible, and the indexer throws for a missing key, so read with
    /// TryGetValue.
    /// </summary>
    [ProtoMember(5)] public Dictionary<int, int> RoleMonsterScore = [];
    [ProtoMember(6)] public int MonsterCount;
}
