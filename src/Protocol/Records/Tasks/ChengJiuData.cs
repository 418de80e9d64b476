/*
 * Holds a role's achievement points and flags.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>All achievements of the player.</summary>
[ProtoContract]
public class ChengJiuData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public long ChengJiuPoints;
    [ProtoMember(3)] public List<int>? ChengJiuFlags;
    /// <summary>
    /// Keyed by a number and never null at the start, unlike ChengJiuFlags, which needs a null
    /// check.
    /// </summary>
    [ProtoMember(4)] public Dictionary<int, AchievementInfo> AchievementDic = [];
    [ProtoMember(5)] public bool IsAll;
}
