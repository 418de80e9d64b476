using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The state of every activity, by id.</summary>
[ProtoContract]
public class ActivityStateData
{
    [ProtoMember(1)] public Dictionary<ushort, ushort>? stateDic;
}
