using ProtoBuf;

namespace Server.Data;

/// <summary>A score ranking with the player's own rank.</summary>
[ProtoContract]
public class Protocol_RankInfo
{
    [ProtoMember(1)] public int Score;
    [ProtoMember(3)] public int rank;
    [ProtoMember(4)] public List<ActPlayerInfo>? rankList;
    [ProtoMember(5)] public int HJSBKErrocode;
}

/// <summary>A score ranking.</summary>
[ProtoContract]
public class Protocol_ScoreRankInfo
{
    [ProtoMember(1)] public int ErroCode;
    [ProtoMember(2)] public List<ActPlayerInfo>? rankList;
}

/// <summary>One entry of a score ranking.</summary>
[ProtoContract]
public class ActPlayerInfo
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public string? Name;
    [ProtoMember(3)] public int Score;
    [ProtoMember(4)] public int rank;
    [ProtoMember(5)] public int GuildId;
    [ProtoMember(6)] public string? BHName;
    [ProtoMember(7)] public int serverID;
}
