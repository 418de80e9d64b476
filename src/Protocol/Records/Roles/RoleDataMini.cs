/*
 * Carries one character's map state between peers as a protobuf contract with public fields and no
 * methods. Only the member numbers and values go over the wire, not the names, so a field can be
 * renamed freely, but its number and type must match on both sides. A member that is missing from
 * the data keeps the value of its initializer, or else zero or null.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>Another player's character as seen on the map.</summary>
[ProtoContract]
public class RoleDataMini
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string RoleName = "";
    [ProtoMember(3)] public int RoleSex;
    [ProtoMember(4)] public int Occupation;
    /// <summary>
    /// Stays 1 when the data carries no level, because the initializer runs before the received
    /// members are filled in.
    /// </summary>
    [ProtoMember(5)] public int Level = 1;
    [ProtoMember(6)] public int Faction;
    [ProtoMember(7)] public int PKMode;
    [ProtoMember(8)] public int PKValue;
    [ProtoMember(9)] public int MapCode;
    [ProtoMember(10)] public int PosX;
    [ProtoMember(11)] public int PosY;
    [ProtoMember(12)] public int RoleDirection;
    [ProtoMember(13)] public int LifeV;
    [ProtoMember(14)] public int MaxLifeV;
    [ProtoMember(15)] public int MagicV;
    [ProtoMember(16)] public int MaxMagicV;
    [ProtoMember(17)] public int BodyCode;
    [ProtoMember(18)] public int WeaponCode;
    /// <summary>
    /// Unlike RoleName and BHName, this has no initializer, so it is null when the data lacks it.
    /// </summary>
    [ProtoMember(19)] public string? OtherName;
    [ProtoMember(20)] public int TeamID;
    [ProtoMember(21)] public int TeamLeaderRoleID;
    [ProtoMember(22)] public int PKPoint;
    [ProtoMember(23)] public long StartPurpleNameTicks;
    [ProtoMember(24)] public long BattleNameStart;
    [ProtoMember(25)] public int BattleNameIndex;
    [ProtoMember(26)] public int ZoneID;
    [ProtoMember(27)] public string BHName = "";
    [ProtoMember(28)] public int BHVerify;
    [ProtoMember(29)] public int BHZhiWu;
    [ProtoMember(30)] public long FSHuDunStart;
    /// <summary>
    /// The initial -1 keeps "no value received" apart from side 0.
    /// </summary>
    [ProtoMember(31)] public int BattleWhichSide = -1;
    [ProtoMember(32)] public long DSHideStart;
    /// <summary>
    /// Starts empty, so code can look up keys without a null check even when no entry was sent.
    /// </summary>
    [ProtoMember(33)] public Dictionary<int, int> RoleOtherCommonUseIntPamams = [];
    [ProtoMember(34)] public int FSHuDunSeconds;
    [ProtoMember(35)] public long ZhongDuStart;
    [ProtoMember(36)] public int ZhongDuSeconds;
    [ProtoMember(37)] public int JieriChengHao;
    [ProtoMember(38)] public long DongJieStart;
    [ProtoMember(39)] public int DongJieSeconds;
    /// <summary>
    /// Protobuf writes nothing for an empty list, so a list sent empty arrives as null.
    /// ShowGoodsInfo.ToGoodsDataList accepts that null and returns an empty list.
    /// </summary>
    [ProtoMember(40)] public List<ShowGoodsInfo>? GoodsIDList;
    [ProtoMember(41)] public int ChangeLifeCount;
    [ProtoMember(42)] public string? StallName;
    [ProtoMember(43)] public List<BufferDataMini>? BufferMiniInfo;
    [ProtoMember(44)] public int MyWingLevel;
    [ProtoMember(45)] public int VIPLevel;
    [ProtoMember(46)] public int MyShieldLevel;
    [ProtoMember(47)] public Dictionary<int, byte>? RoleEquipPartDataDic;
    [ProtoMember(48)] public int BattleNvShenID;
    [ProtoMember(49)] public Dictionary<int, byte>? TaoZhuangIDs;
    [ProtoMember(50)] public int FangHuZhi;
    [ProtoMember(51)] public int MaxFangHuZhi;
    [ProtoMember(52)] public List<int>? FashionList;
    [ProtoMember(53)] public int HorseGoodsID;
    [ProtoMember(54)] public int ServerID;
    [ProtoMember(55)] public int GMAuth;
    /// <summary>
    /// The numbering skips 56. Gaps are allowed, and closing this one would shift the later
    /// members, so that peers with the present numbers would misread them.
    /// </summary>
    [ProtoMember(57)] public List<int>? DuoBaoQiBingBoxs;
    [ProtoMember(58)] public int GuanYinId;
    [ProtoMember(59)] public int LiLianLevel;
    [ProtoMember(60)] public Dictionary<int, long> StateTicks = [];
    [ProtoMember(61)] public int WangDuGongHuiId;
    [ProtoMember(62)] public Dictionary<int, MiJuanInfo>? MiJuanGeDic;
    [ProtoMember(63)] public int SpecialTitleID;
    [ProtoMember(64)] public int CurrentAction;
    [ProtoMember(65)] public int VirtualRentID;
    [ProtoMember(66)] public int huYueTaKillNum;
    [ProtoMember(67)] public ViceOcc? viceOccData;
    [ProtoMember(68)] public List<byte[]>? HotfixDatas;
}
