using ProtoBuf;

namespace Server.Data;

/// <summary>A character in the character selection, or in the panel of another player.</summary>
[ProtoContract]
public class RoleData4Selector
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string RoleName = "";
    [ProtoMember(3)] public int RoleSex;
    [ProtoMember(4)] public int Occupation;
    [ProtoMember(5)] public int Level = 1;
    [ProtoMember(6)] public int Faction;
    [ProtoMember(7)] public string OtherName = "";
    [ProtoMember(8)] public List<ShowGoodsInfo>? GoodsDataList;
    [ProtoMember(9)] public WingData? MyWingData;
    [ProtoMember(10)] public int CombatForce;
    [ProtoMember(11)] public int AdmiredCount;
    [ProtoMember(12)] public int FashionWingsID;
    [ProtoMember(13)] public ShieldData? MyShieldData;
    [ProtoMember(14)] public Dictionary<int, RoleEquipData>? RoleEquipDataDic;
    [ProtoMember(15)] public int ZoneID;
    [ProtoMember(16)] public Dictionary<int, byte>? TaoZhuangIDs;
    [ProtoMember(17)] public int ShenQiStep;
    [ProtoMember(18)] public int WingFashionId;
    [ProtoMember(19)] public int ChangeLifeCount;
    [ProtoMember(20)] public int MainHunQiID;
    [ProtoMember(21)] public int PreDelLeftSeconds; // seconds until the character is deleted; -1 if no deletion was requested
    [ProtoMember(22)] public List<int>? ShiZhuangList;
    [ProtoMember(23)] public ViceOcc? viceOcc;
}

/// <summary>The characters of an account.</summary>
[ProtoContract]
public class RoleList4Selector
{
    [ProtoMember(1)] public int retCode;
    [ProtoMember(2)] public List<RoleData4Selector>? roleSelectorList;
    [ProtoMember(3)] public int IsVerifyInviteCode;
}

/// <summary>A visible piece of a character's equipment.</summary>
[ProtoContract]
public partial class ShowGoodsInfo
{
    [ProtoMember(1)] public int GoodsID;
    [ProtoMember(2)] public int StarNum;
}
