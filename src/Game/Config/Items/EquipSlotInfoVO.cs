using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An equipment slot, and which item categories fit into it.</summary>
[ProtoContract, Table("EquipSlot/EquipSlotInfo", "EquipSlotInfo")]
public sealed class EquipSlotInfoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Type; // use of the items in this slot
    [ProtoMember(3)] public int Pos;
    [ProtoMember(4)] public string Name = "";
    [ProtoMember(5)] public string StrBg = "";
    [ProtoMember(6)] public int CategorieMin;
    [ProtoMember(7)] public int CategorieMax;
    [ProtoMember(8)] public int IsClick;
    [ProtoMember(9)] public int EquipGridIndex;
    [ProtoMember(10)] public string HotExtended = "";
}

public sealed class ListEquipSlotInfoVO : ProtBufList<EquipSlotInfoVO>;
