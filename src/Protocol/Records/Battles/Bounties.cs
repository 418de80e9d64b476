using ProtoBuf;

namespace Server.Data;

/// <summary>The bounty board.</summary>
[ProtoContract]
public class Protocol_GetWoXuanInfo
{
    [ProtoMember(1)] public List<string>? ReleaseInfos;
    [ProtoMember(2)] public List<WoXuanReleaseInfo>? MyRelInfos;
    [ProtoMember(3)] public int MyPickUpNum;
    [ProtoMember(4)] public int MyPublishNum;
}

/// <summary>The player's daily and weekly rank among bounty hunters.</summary>
[ProtoContract]
public class Protocol_GetWoXuanRankInfo
{
    [ProtoMember(1)] public int DayRank;
    [ProtoMember(2)] public int DayState;
    [ProtoMember(3)] public int WeekRank;
    [ProtoMember(4)] public int WeekState;
}

/// <summary>One bounty on the board.</summary>
[ProtoContract]
public class WoXuanReleaseInfo
{
    [ProtoMember(1)] public long RelId;
    [ProtoMember(2)] public int RelRoleId;
    [ProtoMember(3)] public DateTime RelTime;
    [ProtoMember(4)] public DateTime EndTime;
}
