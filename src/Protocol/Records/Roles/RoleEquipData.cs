using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>What a role has invested in one equipment slot; it stays when the item changes.</summary>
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

    // Kept by the client, never sent.
    public int Occupation = -1;
}

/// <summary>One kind of money of a role has a new amount.</summary>
[ProtoContract]
public class SCPropertyChange
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int MoneyType;
    [ProtoMember(3)] public long Value;
}
