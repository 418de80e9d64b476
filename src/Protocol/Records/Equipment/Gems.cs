using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The gem in one socket of an equipment slot.</summary>
[ProtoContract]
public class EquipJewelData
{
    [ProtoMember(1)] public int jewelGoodsID = -1;
    [ProtoMember(2)] public int binding;
}

/// <summary>One gem in <see cref="Protocol_Jewel_Quickly_Load"/>.</summary>
[ProtoContract]
public class AddJewelData
{
    [ProtoMember(1)] public int position;
    [ProtoMember(2)] public int jewelGoodsId;
    [ProtoMember(3)] public int binding;
}

/// <summary>Result of advancing a gem.</summary>
[ProtoContract]
public class EquipGemAdvanceData
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public int EquipIndex;
    [ProtoMember(3)] public int CritType;
    [ProtoMember(4)] public EquipJewelData? GemData;
    [ProtoMember(5)] public int stoneType;
}

/// <summary>Result of combining all gems.</summary>
[ProtoContract]
public class Protocol_Jewel_CombineAll
{
    [ProtoMember(1)] public int result;
}

/// <summary>Result of levelling up a socketed gem.</summary>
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

/// <summary>Result of socketing a gem.</summary>
[ProtoContract]
public class Protocol_Jewel_Load
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int equipIndex;
    [ProtoMember(3)] public int position;
    [ProtoMember(4)] public int jewelGoodsId;
    [ProtoMember(5)] public int Binding;
}

/// <summary>Result of socketing several gems at once.</summary>
[ProtoContract]
public class Protocol_Jewel_Quickly_Load
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public List<AddJewelData>? addJewelList;
}

/// <summary>Result of removing a gem from its socket.</summary>
[ProtoContract]
public class Protocol_Jewel_UnLoad
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int equipIndex;
    [ProtoMember(3)] public int position;
    [ProtoMember(4)] public int jewelGoodsId;
    [ProtoMember(5)] public int binding;
}
