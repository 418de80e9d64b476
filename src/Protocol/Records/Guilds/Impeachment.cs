/*
 * Carries the state of a leader vote: TanHeData holds the vote's end and flags for the receiver,
 * and each pkData in its list is one candidate with the support received so far.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A vote for a new guild leader.</summary>
[ProtoContract]
public class TanHeData
{
    /// <summary>
    /// Null if the message has no candidates.
    /// </summary>
    [ProtoMember(1)] public List<pkData>? list;
    [ProtoMember(2)] public long endTimeTicks;
    [ProtoMember(3)] public int isVote;
    [ProtoMember(4)] public int canVote;
    [ProtoMember(5)] public int param;
}

/// <summary>A candidate for guild leader.</summary>
[ProtoContract]
public class pkData
{
    [ProtoMember(1)] public int occupation;
    [ProtoMember(2)] public int supportNum;
    [ProtoMember(3)] public string? name;
    [ProtoMember(4)] public int force;
    [ProtoMember(5)] public int vipNum;
    [ProtoMember(6)] public int sex;
    [ProtoMember(7)] public int RoleID;
}
