using ProtoBuf;

namespace Server.Data;

/// <summary>Request to upgrade an item. The dictionaries contain the consumed items by their unique ID.</summary>
[ProtoContract]
public class CMD_SPR_OBEQUIPUPGRADE_C2S
{
    [ProtoMember(1, IsRequired = true)] public int nRoleID;
    [ProtoMember(2, IsRequired = true)] public int nDestEquipID;
    [ProtoMember(3)] public Dictionary<long, int>? DicNeedsGoodsID;
    [ProtoMember(4)] public Dictionary<long, int>? DicNeedsEquipID;
}

/// <summary>Request to convert items to soul value.</summary>
[ProtoContract]
public class CMD_SPR_RETRIEVE_SOUL_VALUE_C2S
{
    [ProtoMember(1)] public Dictionary<int, int>? DicGoods;
}
