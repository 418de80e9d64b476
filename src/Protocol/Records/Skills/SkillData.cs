/*
 * Holds a learned skill as protobuf data, in which Merge looks up entries by SkillType and Remove
 * by the ID in _SkillID.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A learned skill.</summary>
[ProtoContract]
public partial class SkillData
{
    [ProtoMember(1)] public int _SkillID;
    [ProtoMember(2)] public int UsedNum;
    [ProtoMember(3)] public int AutoUse;
    [ProtoMember(4)] public int Using;
    [ProtoMember(5)] public int SkillType;
    [ProtoMember(6)] public List<byte[]>? HotfixDatas;

    // Not serialized.
    [Obsolete] public int DbID;
    [Obsolete] public int SkillLevel;
}
