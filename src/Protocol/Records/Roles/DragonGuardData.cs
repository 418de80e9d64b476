/*
 * Holds the transmitted guardian state; BDSkills is the text that BDSkillIDs parses.
 */
using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The player's dragon guardian.</summary>
[ProtoContract]
public partial class DragonGuardData
{
    [ProtoMember(1)] public int DGID;
    [ProtoMember(2)] public string BDSkills = "";
    [ProtoMember(3)] public int TeHuiGift;
}
