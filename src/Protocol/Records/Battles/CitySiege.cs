using ProtoBuf;

namespace Server.Data;

/// <summary>The guild that won the city siege, with its officers.</summary>
[ProtoContract]
public class Protocol_GetDuChengZhengBaInfo
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public string BHName = "";
    [ProtoMember(3)] public List<int> ZhiWuList = [];
    [ProtoMember(4)] public List<RoleData4Selector> RoleInfoList = [];
}

/// <summary>The player's rewards in the city siege.</summary>
[ProtoContract]
public class Protocol_NotifyDuChengEndAward
{
    [ProtoMember(1)] public string? WinBHName;
    [ProtoMember(2)] public string? ChengZhuName;
    [ProtoMember(3)] public int JoinTime;
    [ProtoMember(4)] public List<GoodsData>? Awards;
    [ProtoMember(5)] public int Rank;
    [ProtoMember(6)] public int Score;
}

/// <summary>Current state of the city siege.</summary>
[ProtoContract]
public class Protocol_NotifyDuChengSceneInfo
{
    [ProtoMember(1)] public string HuangGongBHName = "";
    [ProtoMember(2)] public List<SBKFlagInfo> FlagInfoList = [];
    [ProtoMember(3)] public List<int> GongMenMonsterIds = [];
    [ProtoMember(4)] public DateTime BreakGongMenTime;
    [ProtoMember(5)] public int Socre;
    [ProtoMember(6)] public List<SBKGuildInfo> Top4GuildInfoList = [];
    [ProtoMember(7)] public int MyGuildSocre;
}

/// <summary>A flag in the city siege and its owner.</summary>
[ProtoContract]
public class SBKFlagInfo
{
    [ProtoMember(1)] public string BelongBHName = "";
    [ProtoMember(2)] public int BelongGuildID;
    [ProtoMember(3)] public int MonsterEId;
    [ProtoMember(4)] public int X;
    [ProtoMember(5)] public int Y;
}

/// <summary>A guild's score in the city siege.</summary>
[ProtoContract]
public class SBKGuildInfo
{
    [ProtoMember(1)] public int GuildID;
    [ProtoMember(2)] public string? Name;
    [ProtoMember(3)] public int Score;
}

/// <summary>A player's score in the city siege.</summary>
[ProtoContract]
public class SBKPlayerInfo
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public int Score;
}

/// <summary>A stronghold and its owner.</summary>
[ProtoContract]
public class Protocol_JuDian
{
    [ProtoMember(1)] public int MonsterID;
    [ProtoMember(2)] public long GuildID;
    [ProtoMember(3)] public string BHName = "";
    [ProtoMember(4)] public int Blood;
}

/// <summary>The strongholds around the palace.</summary>
[ProtoContract]
public class Protocol_JuDianInfo
{
    [ProtoMember(1)] public long HGZhenDuoTick;
    [ProtoMember(2)] public List<Protocol_JuDian> JuDianInfoList = [];
}

/// <summary>The strongholds in the city siege.</summary>
[ProtoContract]
public class Protocol_SBKMonsterInfo
{
    [ProtoMember(1)] public List<Protocol_JuDian> JuDianInfoList = [];
}

/// <summary>The player's score and the leading guilds in the city siege.</summary>
[ProtoContract]
public class Protocol_GuildSocreInfo
{
    [ProtoMember(1)] public int Score;
    [ProtoMember(2)] public List<SBKGuildInfo> Top4GuildInfoList = [];
}
