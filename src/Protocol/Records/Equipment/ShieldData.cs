using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The player's shield.</summary>
[ProtoContract]
public class ShieldData
{
    [ProtoMember(1)] public bool IsOpen;
    [ProtoMember(2)] public int Level = 1;
    [ProtoMember(3)] public int Star;
    [ProtoMember(4)] public bool IsEquip;
    [ProtoMember(5)] public int PrestigeLeft;
    [ProtoMember(6)] public int ResultType;
}
