/*
 * Describes a guild at several levels of detail. BangHuiDetailData holds the guild itself and
 * embeds its officers as BangHuiMgrItemData; BangHuiMemberData and BangHuiApplyerData are separate
 * records for members and applicants and are not reachable from it. Names can be changed freely as
 * far as the binary format is concerned, but numbers and types must match on both sides.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>Details of a guild.</summary>
[ProtoContract]
public class BangHuiDetailData
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public string BHName = "";
    [ProtoMember(3)] public int ZoneID;
    [ProtoMember(4)] public int BZRoleID;
    [ProtoMember(5)] public string BZRoleName = "";
    [ProtoMember(6)] public int BZOccupation;
    [ProtoMember(7)] public int TotalNum;
    [ProtoMember(8)] public int TotalLevel;
    [ProtoMember(9)] public string BHBulletin = "";
    [ProtoMember(10)] public string BuildTime = "";
    [ProtoMember(11)] public string QiName = "";
    [ProtoMember(12)] public int HangHuiLevel;
    /// <summary>
    /// Null if the message has no officers, since an empty list leaves no trace in it.
    /// </summary>
    [ProtoMember(13)] public List<BangHuiMgrItemData>? MgrItemList;
    [ProtoMember(14)] public int IsVerify;
    [ProtoMember(15)] public int TotalMoney;
    [ProtoMember(16)] public int TodayZhanGongForGold;
    [ProtoMember(17)] public int TodayZhanGongForDiamond;
    /// <summary>
    /// Sent as repeated pairs of key and value, and null if no pair arrives.
    /// </summary>
    [ProtoMember(18)] public Dictionary<int, int>? Build_Level;
    [ProtoMember(19)] public int FuBangZhu;
    [ProtoMember(20)] public int ZhuBo;
    [ProtoMember(21)] public int TodayZhanGongForGoods;
    /// <summary>
    /// Number 22 is skipped before this member, and 24 and 25 after it. The gaps are part of the
    /// format, so do not renumber to close them.
    /// </summary>
    [ProtoMember(23)] public int BattleSignUpTime;
    [ProtoMember(26)] public int JoinZhanLiLimit;
}

/// <summary>An officer of a guild.</summary>
[ProtoContract]
public class BangHuiMgrItemData
{
    [ProtoMember(1)] public int ZoneID;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public string RoleName = "";
    [ProtoMember(4)] public int Occupation;
    [ProtoMember(5)] public int BHZhiwu;
    /// <summary>
    /// Has number 6 here but 17 in BangHuiMemberData. The other members of this class have the same
    /// numbers and types there, so take care not to mix up the two layouts.
    /// </summary>
    [ProtoMember(6)] public int BHGVoice;
    [ProtoMember(7)] public int BangGong;
    [ProtoMember(8)] public int Level;
}

/// <summary>A member of a guild.</summary>
[ProtoContract]
public class BangHuiMemberData
{
    [ProtoMember(1)] public int ZoneID;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public string RoleName = "";
    [ProtoMember(4)] public int Occupation;
    [ProtoMember(5)] public int BHZhiwu;
    /// <summary>
    /// Keeps number 7, as in BangHuiMgrItemData, although 6 is not used in this class.
    /// </summary>
    [ProtoMember(7)] public int BangGong;
    [ProtoMember(8)] public int Level;
    [ProtoMember(9)] public int Sex;
    [ProtoMember(11)] public int OnlineState;
    [ProtoMember(12)] public int BangHuiMemberCombatForce;
    [ProtoMember(13)] public int BangHuiMemberChangeLifeLev;
    [ProtoMember(14)] public int BangGongHist;
    /// <summary>
    /// A long, unlike OnlineState and the other int members around it; reading it into an int could
    /// overflow.
    /// </summary>
    [ProtoMember(15)] public long LogOffTime;
    [ProtoMember(16)] public long VIPExp;
    [ProtoMember(17)] public int BHGVoice;
    [ProtoMember(18)] public long SoulTransmitCD;
}

/// <summary>An application to join a guild.</summary>
[ProtoContract]
public class BangHuiApplyerData
{
    [ProtoMember(1)] public int RoleId;
    /// <summary>
    /// Can be null, whereas the role names of officers and members start as empty strings.
    /// </summary>
    [ProtoMember(2)] public string? Rolename;
    [ProtoMember(3)] public int Occupation;
    [ProtoMember(4)] public int Level;
    [ProtoMember(5)] public int ChangeLifeCount;
    [ProtoMember(6)] public int Combat;
    [ProtoMember(7)] public string? ToBHName;
    [ProtoMember(8)] public int ToBHId;
    [ProtoMember(9)] public int Sex;
    [ProtoMember(10)] public long Time;
}
