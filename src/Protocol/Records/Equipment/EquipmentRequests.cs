using ProtoBuf;

namespace Server.Data;

/// <summary>Asks to upgrade an item; the items it takes are counted by their own ids.</summary>
[ProtoContract]
public class CMD_SPR_OBEQUIPUPGRADE_C2S
{
    [ProtoMember(1, IsRequired = true)] public int nRoleID;
    [ProtoMember(2, IsRequired = true)] public int nDestEquipID;
    [ProtoMember(3)] public Dictionary<long, int>? DicNeedsGoodsID;
    [ProtoMember(4)] public Dictionary<long, int>? DicNeedsEquipID;
}

/// <summary>Asks to turn items into soul value.</summary>
[ProtoContract]
public class CMD_SPR_RETRIEVE_SOUL_VALUE_C2S
{
    [ProtoMember(1)] public Dictionary<int, int>? DicGoods;
}
