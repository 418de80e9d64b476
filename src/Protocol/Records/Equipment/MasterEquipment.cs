using ProtoBuf;

namespace Server.Data;

/// <summary>One piece of master equipment; it wears out.</summary>
[ProtoContract]
public class ZhuZaiEquipInfo
{
    [ProtoMember(1)] public int EquipID;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int NaiJiuDu;
}

/// <summary>Every piece of master equipment of the role, by id.</summary>
[ProtoContract]
public class Pro_Get_All_ZhuZai_Equip
{
    [ProtoMember(1)] public int ResultCode;
    [ProtoMember(2)] public Dictionary<int, ZhuZaiEquipInfo> ZhuZaiEquipsInfoDic = [];
}

/// <summary>One piece of master equipment after a change.</summary>
[ProtoContract]
public class Pro_ZhuZai_Equip_Info
{
    [ProtoMember(1)] public int ResultCode;
    [ProtoMember(2)] public ZhuZaiEquipInfo ZhuZaiEquip = new();
}

/// <summary>Asks to refine a piece of master equipment with the given items.</summary>
[ProtoContract]
public class Pro_ZhuZai_Equip_ZhuLian
{
    [ProtoMember(1)] public int ZhuZaiEquipId;
    [ProtoMember(2)] public List<HaveZhuLianNeedGoods>? ZhuLianGoods;
}
