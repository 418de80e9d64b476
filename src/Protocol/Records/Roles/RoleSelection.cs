using ProtoBuf;

namespace Server.Data;

/// <summary>A character as it stands on the selection stage and in the panel of another player.</summary>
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
    [ProtoMember(21)] public int PreDelLeftSeconds; // until the role is deleted, -1 when it is not to be
    [ProtoMember(22)] public List<int>? ShiZhuangList;
    [ProtoMember(23)] public ViceOcc? viceOcc;
}

/// <summary>The characters of an account, as the selection screen asks for them.</summary>
[ProtoContract]
public class RoleList4Selector
{
    [ProtoMember(1)] public int retCode;
    [ProtoMember(2)] public List<RoleData4Selector>? roleSelectorList;
    [ProtoMember(3)] public int IsVerifyInviteCode;
}

/// <summary>An item that another role wears, as far as it can be seen.</summary>
[ProtoContract]
public partial class ShowGoodsInfo
{
    [ProtoMember(1)] public int GoodsID;
    [ProtoMember(2)] public int StarNum;
}
