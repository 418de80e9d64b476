using System.Numerics;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>How the numbers of one damage type look.</summary>
[ProtoContract, Table("DamageTypeInfo", "Item", Key = "DamageType")]
public sealed class DamageTypeInfoVO : XmlRow
{
    [ProtoMember(1)] public int DamageType; // number of its bit in a hit's mask
    [ProtoMember(2)] public int DmgInfoType;
    [ProtoMember(3)] public int UIFontIndex;
    [ProtoMember(4)] public string labType = "";
    [ProtoMember(5)] public string labPos = ""; // "x,y"
    [ProtoMember(6)] public string AnimName = "";
    [ProtoMember(7)] public string Name = "";
    [ProtoMember(8)] public int cameraShake; // 1: the leader's hits shake the camera more strongly
    [ProtoMember(9)] public int SelfInjured; // 1: shown for damage to the player
    [ProtoMember(10)] public string HotExtended = "";

    private Vector3? _pos;

    /// <summary>Position of the label relative to the number.</summary>
    public Vector3 Pos => _pos ??= labPos.Split(',') is { Length: 2 } parts
        ? new Vector3(ConvertExt.SafeConvertToFloat(parts[0], 0), ConvertExt.SafeConvertToFloat(parts[1], 0), 0)
        : Vector3.Zero;
}

public sealed class ListDamageTypeInfoVO : ProtBufList<DamageTypeInfoVO>;
