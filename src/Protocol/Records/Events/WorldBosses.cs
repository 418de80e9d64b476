using ProtoBuf;

namespace ZaVidaRideva.GameEngine.Data;

/// <summary>From when to when an activity is open.</summary>
[ProtoContract]
public class Protocol_HuoDongOpenTime
{
    [ProtoMember(1)] public long StartTime;
    [ProtoMember(2)] public long OverTime;
}

/// <summary>How the defence of the emblem stands.</summary>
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

/// <summary>The awards for joining in against world bosses.</summary>
[ProtoContract]
public class Protocol_BossAwardJoinInfo
{
    [ProtoMember(1)] public int level;
    [ProtoMember(2)] public int ChangeLifeValue;
    [ProtoMember(3)] public Dictionary<int, int>? BossDrawStat;
}

/// <summary>Those of these awards that have changed.</summary>
[ProtoContract]
public class Protocol_Changed_BossJoinAwardData
{
    [ProtoMember(1)] public List<WorldBossJoinAwardData>? WorldBossJoinAwardDataList;
}

/// <summary>Whether such an award was drawn.</summary>
[ProtoContract]
public class Protocol_DrawWorldBossJoinAward
{
    [ProtoMember(1)] public int Result;
}

/// <summary>One award for joining in against a world boss.</summary>
[ProtoContract]
public class WorldBossJoinAwardData
{
    [ProtoMember(1)] public int bossId;
    [ProtoMember(2)] public int stat;
    [ProtoMember(3)] public int roleId;
}
