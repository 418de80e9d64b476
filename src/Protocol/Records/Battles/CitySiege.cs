using ProtoBuf;

namespace Server.Data;

/// <summary>Who has won the city.</summary>
[ProtoContract]
public class Protocol_GetDuChengZhengBaInfo
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public string BHName = "";
    [ProtoMember(3)] public List<int> ZhiWuList = [];
    [ProtoMember(4)] public List<RoleData4Selector> RoleInfoList = [];
}

/// <summary>What the siege has brought.</summary>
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

/// <summary>How the siege stands.</summary>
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

/// <summary>A flag of the siege and whose it is.</summary>
[ProtoContract]
public class SBKFlagInfo
{
    [ProtoMember(1)] public string BelongBHName = "";
    [ProtoMember(2)] public int BelongGuildID;
    [ProtoMember(3)] public int MonsterEId;
    [ProtoMember(4)] public int X;
    [ProtoMember(5)] public int Y;
}

/// <summary>The score of a guild in the siege.</summary>
[ProtoContract]
public class SBKGuildInfo
{
    [ProtoMember(1)] public int GuildID;
    [ProtoMember(2)] public string? Name;
    [ProtoMember(3)] public int Score;
}

/// <summary>The score of a player in the siege.</summary>
[ProtoContract]
public class SBKPlayerInfo
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public int Score;
}

/// <summary>A stronghold and who holds it.</summary>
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

/// <summary>The strongholds of the siege.</summary>
[ProtoContract]
public class Protocol_SBKMonsterInfo
{
    [ProtoMember(1)] public List<Protocol_JuDian> JuDianInfoList = [];
}

/// <summary>The scores of the leading guilds.</summary>
[ProtoContract]
public class Protocol_GuildSocreInfo
{
    [ProtoMember(1)] public int Score;
    [ProtoMember(2)] public List<SBKGuildInfo> Top4GuildInfoList = [];
}
