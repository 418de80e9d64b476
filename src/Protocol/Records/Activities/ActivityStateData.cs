using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>States of all activities by ID.</summary>
[ProtoContract]
public class ActivityStateData
{
    [ProtoMember(1)] public Dictionary<ushort, ushort>? stateDic;
}
