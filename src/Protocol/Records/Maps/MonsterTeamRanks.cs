/*
 * Defines the damage ranking of a monster as a protobuf-net message with one entry per team.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A team in the damage ranking of a monster.</summary>
[ProtoContract]
public class MonsterTeamRank
{
    [ProtoMember(1)] public string? Name;
    [ProtoMember(2)] public int Team;
    [ProtoMember(3)] public long Val;
    [ProtoMember(4)] public int TraceRid;
    [ProtoMember(5)] public int IsBH;
    [ProtoMember(6)] public int IsFriend;
    [ProtoMember(7)] public int IsSlef;
    [ProtoMember(8)] public int TraceBHID;
}

/// <summary>The damage ranking of a monster.</summary>
[ProtoContract]
public class MonsterTRData
{
    [ProtoMember(1)] public int MonsterRID;
    /// <summary>
    /// The player's own value and rank stand outside RankList, so they can be shown without
    /// searching it, even if the list lacks the player's team.
    /// </summary>
    [ProtoMember(2)] public long MyVal;
    [ProtoMember(3)] public int MyRank;
    [ProtoMember(4)] public List<MonsterTeamRank>? RankList;
    [ProtoMember(5)] public int Team;
    [ProtoMember(6)] public string? Name;
    [ProtoMember(7)] public int IsDead;
}
