using ProtoBuf;

namespace Server.Data;

/// <summary>The player's scores and rewards in the crystal dungeon.</summary>
[ProtoContract]
public class JingShiFubenInfo
{
    [ProtoMember(1)] public int historyMaxJiFen;
    [ProtoMember(2)] public int todayMaxJiFen;
    [ProtoMember(3)] public int todayMaxCengShu;
    [ProtoMember(4)] public int yesterdayPaiMing;
    [ProtoMember(5)] public int yesterdayJiFen;
    [ProtoMember(6)] public int yuansu;
    [ProtoMember(7)] public int jifenAwardFlag;
    [ProtoMember(8)] public int paihangAwardFlag;
    [ProtoMember(9)] public int cengShuAwardFlag;
}

/// <summary>Score of a finished run in the crystal dungeon.</summary>
[ProtoContract]
public class JingShiFubenPassInfo
{
    [ProtoMember(1)] public int errorCode;
    [ProtoMember(2)] public int historyMaxJiFen;
    [ProtoMember(3)] public int todayMaxJiFen;
    [ProtoMember(4)] public int nowJiFen;
}

/// <summary>An entry of the ranking of the crystal dungeon.</summary>
[ProtoContract]
public class JingShiPaiHangInfo
{
    [ProtoMember(1)] public string? roleName;
    [ProtoMember(2)] public int jiFen;
}

/// <summary>Current state of a run in the crystal dungeon.</summary>
[ProtoContract]
public class JingShiRunData
{
    [ProtoMember(1)] public int monsterNum;
    [ProtoMember(2)] public int tongguanJifen;
    [ProtoMember(3)] public int myJifen;
    [ProtoMember(4)] public int guwuTimes;
    [ProtoMember(5)] public int bodyYuansu;
    [ProtoMember(6)] public int teamYuansu;
}
