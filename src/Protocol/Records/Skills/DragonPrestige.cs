using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The temporary skill from dragon prestige.</summary>
[ProtoContract]
public class LWSkill_Info_Proto
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public int SkillID;
    [ProtoMember(3)] public int Type;
    [ProtoMember(4)] public long StartTime;
    [ProtoMember(5)] public long EndTime;
}

/// <summary>Result of taking or returning the dragon prestige skill.</summary>
[ProtoContract]
public class LWSkill_Result_Proto
{
    [ProtoMember(1)] public int ErrorCode;
}

/// <summary>Request to take or return the dragon prestige skill.</summary>
[ProtoContract]
public class CSLW_Skill_Proto
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int SkillID;
    [ProtoMember(3)] public int DoType;
}
