using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The gem in one hole of an equipment slot.</summary>
[ProtoContract]
public class EquipJewelData
{
    [ProtoMember(1)] public int jewelGoodsID = -1;
    [ProtoMember(2)] public int binding;
}

/// <summary>A gem that was set together with others.</summary>
[ProtoContract]
public class AddJewelData
{
    [ProtoMember(1)] public int position;
    [ProtoMember(2)] public int jewelGoodsId;
    [ProtoMember(3)] public int binding;
}

/// <summary>How the promotion of a gem went.</summary>
[ProtoContract]
public class EquipGemAdvanceData
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public int EquipIndex;
    [ProtoMember(3)] public int CritType;
    [ProtoMember(4)] public EquipJewelData? GemData;
    [ProtoMember(5)] public int stoneType;
}

/// <summary>Whether all gems were combined.</summary>
[ProtoContract]
public class Protocol_Jewel_CombineAll
{
    [ProtoMember(1)] public int result;
}

/// <summary>How the level-up of a set gem went.</summary>
[ProtoContract]
public class Protocol_Jewel_LevelUp
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int equipIndex;
    [ProtoMember(3)] public int position;
    [ProtoMember(4)] public int jewelGoodsId;
    [ProtoMember(5)] public int bding;
    [ProtoMember(6)] public int oldJewelGoodsId;
}

/// <summary>Whether a gem was set.</summary>
[ProtoContract]
public class Protocol_Jewel_Load
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int equipIndex;
    [ProtoMember(3)] public int position;
    [ProtoMember(4)] public int jewelGoodsId;
    [ProtoMember(5)] public int Binding;
}

/// <summary>The gems that were set at one stroke.</summary>
[ProtoContract]
public class Protocol_Jewel_Quickly_Load
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public List<AddJewelData>? addJewelList;
}

/// <summary>Whether a gem was taken out.</summary>
[ProtoContract]
public class Protocol_Jewel_UnLoad
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int equipIndex;
    [ProtoMember(3)] public int position;
    [ProtoMember(4)] public int jewelGoodsId;
    [ProtoMember(5)] public int binding;
}
