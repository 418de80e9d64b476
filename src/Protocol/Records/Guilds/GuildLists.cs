/*
 * Carries the guild list page by page, each BangHuiListData wrapping its BangHuiItemData entries.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>An entry in the list of guilds.</summary>
[ProtoContract]
public class BangHuiItemData
{
    /// <summary>
    /// Members 1 to 8 match those of BangHuiDetailData in number and type; from 9 on the two
    /// differ.
    /// </summary>
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public string BHName = "";
    [ProtoMember(3)] public int ZoneID;
    [ProtoMember(4)] public int BZRoleID;
    [ProtoMember(5)] public string BZRoleName = "";
    [ProtoMember(6)] public int BZOccupation;
    [ProtoMember(7)] public int TotalNum;
    [ProtoMember(8)] public int TotalLevel;
    [ProtoMember(9)] public int QiLevel;
    /// <summary>
    /// Spelled differently from IsVerify in BangHuiDetailData, which does not matter to protobuf,
    /// as names are not sent.
    /// </summary>
    [ProtoMember(10)] public int IsVerfiy;
    [ProtoMember(11)] public long TotalCombatForce;
}

/// <summary>A page of the list of guilds, with the player's applications.</summary>
[ProtoContract]
public class BangHuiListData
{
    /// <summary>
    /// Sent separately because the list holds just one page, so its Count is not the total.
    /// </summary>
    [ProtoMember(1)] public int TotalBangHuiItemNum;
    [ProtoMember(2)] public List<BangHuiItemData>? BangHuiItemDataList;
    [ProtoMember(3)] public List<int>? AppliedBHList;
    [ProtoMember(4)] public long OutGuildCDTicks;
    [ProtoMember(5)] public int XianZhiDay;
}
