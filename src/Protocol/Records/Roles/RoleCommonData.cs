using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Daily counters of some activities, and their claimed rewards.</summary>
[ProtoContract]
public class RoleCommonData
{
    [ProtoMember(1)] public int YSQT;
    [ProtoMember(2)] public int SMSZ;
    [ProtoMember(3)] public int WZAD;
    [ProtoMember(4)] public int MYSD;
    [ProtoMember(5)] public int SMSZAWARD;
    [ProtoMember(6)] public int YSQTAWARD;
    [ProtoMember(7)] public int TuMoShiLian;
    [ProtoMember(8)] public int LYBoss;
}

/// <summary>A time with better luck.</summary>
[ProtoContract]
public class LuckTimeData
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public long StartTime;
    [ProtoMember(3)] public long EndTime;
    [ProtoMember(4)] public long AwardTime;
}

/// <summary>The player's fatigue in one group of activities.</summary>
[ProtoContract]
public class FatiGueInfo
{
    [ProtoMember(1)] public int CroupId;
    [ProtoMember(2)] public long NextFullTick;
    [ProtoMember(3)] public int Value;
}

/// <summary>The player's fatigue by group of activities.</summary>
[ProtoContract]
public class Protocol_FatiGueInfo
{
    [ProtoMember(1)] public Dictionary<int, FatiGueInfo> FatiGueInfoDic = [];
}
