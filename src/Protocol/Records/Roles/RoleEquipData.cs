using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Upgrades of an equipment slot. They remain when the item is replaced.</summary>
[ProtoContract]
public class RoleEquipData
{
    [ProtoMember(2)] public int nRoleID;
    [ProtoMember(3)] public int nCategory;
    [ProtoMember(4)] public byte byForge_lv;
    [ProtoMember(5)] public byte byZhuling_lv;
    [ProtoMember(6)] public Dictionary<int, double> enchant_props = [];
    [ProtoMember(7)] public int byTaoZhuang_lv;
    [ProtoMember(9)] public int byJingLian_lv;
    [ProtoMember(11)] public int Luck_lv;

    // Not serialized.
    public int Occupation = -1;
}

/// <summary>Tells that an amount of currency has changed.</summary>
[ProtoContract]
public class SCPropertyChange
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int MoneyType;
    [ProtoMember(3)] public long Value;
}
