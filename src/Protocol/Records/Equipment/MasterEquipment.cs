using ProtoBuf;

namespace Server.Data;

/// <summary>A piece of master equipment with its durability.</summary>
[ProtoContract]
public class ZhuZaiEquipInfo
{
    [ProtoMember(1)] public int EquipID;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int NaiJiuDu;
}

/// <summary>All master equipment of the player, by ID.</summary>
[ProtoContract]
public class Pro_Get_All_ZhuZai_Equip
{
    [ProtoMember(1)] public int ResultCode;
    [ProtoMember(2)] public Dictionary<int, ZhuZaiEquipInfo> ZhuZaiEquipsInfoDic = [];
}

/// <summary>A piece of master equipment after a change.</summary>
[ProtoContract]
public class Pro_ZhuZai_Equip_Info
{
    [ProtoMember(1)] public int ResultCode;
    [ProtoMember(2)] public ZhuZaiEquipInfo ZhuZaiEquip = new();
}

/// <summary>Request to refine a piece of master equipment.</summary>
[ProtoContract]
public class Pro_ZhuZai_Equip_ZhuLian
{
    [ProtoMember(1)] public int ZhuZaiEquipId;
    [ProtoMember(2)] public List<HaveZhuLianNeedGoods>? ZhuLianGoods;
}
