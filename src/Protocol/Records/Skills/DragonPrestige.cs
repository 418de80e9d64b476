using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The skill that dragon prestige lends a role for a while.</summary>
[ProtoContract]
public class LWSkill_Info_Proto
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public int SkillID;
    [ProtoMember(3)] public int Type;
    [ProtoMember(4)] public long StartTime;
    [ProtoMember(5)] public long EndTime;
}

/// <summary>Whether that skill was taken or given back.</summary>
[ProtoContract]
public class LWSkill_Result_Proto
{
    [ProtoMember(1)] public int ErrorCode;
}

/// <summary>Asks to take or to give back that skill.</summary>
[ProtoContract]
public class CSLW_Skill_Proto
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int SkillID;
    [ProtoMember(3)] public int DoType;
}
