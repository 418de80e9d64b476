using ProtoBuf;

namespace ZaVidaRideva.GameEngine.Data;

/// <summary>Start and end of an activity.</summary>
[ProtoContract]
public class Protocol_HuoDongOpenTime
{
    [ProtoMember(1)] public long StartTime;
    [ProtoMember(2)] public long OverTime;
}

/// <summary>Current state of the emblem defence.</summary>
[ProtoContract]
public class Protocol_GetBaoWeiHanHuiInfo
{
    [ProtoMember(1)] public long StartTime;
    [ProtoMember(2)] public long OverTime;
    [ProtoMember(3)] public int BirthBossCount;
    [ProtoMember(4)] public int InvigorateCount;
    [ProtoMember(5)] public int BossCount;
    [ProtoMember(6)] public int PlayerCout;
    [ProtoMember(7)] public long BossDeadRefreshBossTime;
    [ProtoMember(8)] public int MySelfGuWuTimes;
}

/// <summary>Participation rewards for world bosses.</summary>
[ProtoContract]
public class Protocol_BossAwardJoinInfo
{
    [ProtoMember(1)] public int level;
    [ProtoMember(2)] public int ChangeLifeValue;
    [ProtoMember(3)] public Dictionary<int, int>? BossDrawStat;
}

/// <summary>Changed participation rewards for world bosses.</summary>
[ProtoContract]
public class Protocol_Changed_BossJoinAwardData
{
    [ProtoMember(1)] public List<WorldBossJoinAwardData>? WorldBossJoinAwardDataList;
}

/// <summary>Result of claiming a participation reward for a world boss.</summary>
[ProtoContract]
public class Protocol_DrawWorldBossJoinAward
{
    [ProtoMember(1)] public int Result;
}

/// <summary>One participation reward for a world boss.</summary>
[ProtoContract]
public class WorldBossJoinAwardData
{
    [ProtoMember(1)] public int bossId;
    [ProtoMember(2)] public int stat;
    [ProtoMember(3)] public int roleId;
}
