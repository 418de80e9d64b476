/*
 * Describes territories and the battles for them. BangHuiLingDiInfoData is the full record with
 * tax figures, and BangHuiLingDiItemData a shorter one with its own numbering. The remaining
 * classes serve the battle: LingDiMapInfoData gives its time frame and guilds, and
 * NotifyLingDiRunningData its progress, with the attacked target nested as ZhiDingData.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A territory with its owner and taxes.</summary>
[ProtoContract]
public class BangHuiLingDiInfoData
{
    [ProtoMember(1)] public int LingDiID;
    [ProtoMember(2)] public int BHID;
    [ProtoMember(3)] public int ZoneID;
    [ProtoMember(4)] public string BHName = "";
    [ProtoMember(5)] public int LingDiTax;
    [ProtoMember(6)] public int TakeDayID;
    [ProtoMember(7)] public int TakeDayNum;
    [ProtoMember(8)] public int YestodayTax;
    [ProtoMember(9)] public int TaxDayID;
    [ProtoMember(10)] public int TodayTax;
    [ProtoMember(11)] public int TotalTax;
    /// <summary>
    /// Number 12 here but 6 in BangHuiLingDiItemData, where 6 stands for an int in this class. Only
    /// members 1 to 5 agree, so the two records cannot be read as each other.
    /// </summary>
    [ProtoMember(12)] public string WarRequest = "";
    [ProtoMember(13)] public int AwardFetchDay;
}

/// <summary>A territory with its owner.</summary>
[ProtoContract]
public class BangHuiLingDiItemData
{
    [ProtoMember(1)] public int LingDiID;
    [ProtoMember(2)] public int BHID;
    [ProtoMember(3)] public int ZoneID;
    [ProtoMember(4)] public string BHName = "";
    [ProtoMember(5)] public int LingDiTax;
    [ProtoMember(6)] public string WarRequest = "";
    /// <summary>
    /// Starts at -1, while the member of the same name in BangHuiLingDiInfoData starts at 0. Code
    /// that handles both must not treat the defaults as equal.
    /// </summary>
    [ProtoMember(7)] public int AwardFetchDay = -1;
}

/// <summary>Time and guilds of a battle for a territory.</summary>
[ProtoContract]
public class LingDiMapInfoData
{
    /// <summary>
    /// The end has number 1 and the start number 2, so mind the order when filling them in.
    /// </summary>
    [ProtoMember(1)] public long FightingEndTime;
    [ProtoMember(2)] public long FightingStartTime;
    [ProtoMember(3)] public Dictionary<int, string>? BHNameDict;
}

/// <summary>The territory that a guild attacks.</summary>
[ProtoContract]
public class ZhiDingData
{
    [ProtoMember(1)] public int LingDiID;
    [ProtoMember(2)] public int Target;
}

/// <summary>Current state of the battle for a territory.</summary>
[ProtoContract]
public class NotifyLingDiRunningData
{
    /// <summary>
    /// A nested message that stays null if it is not sent; check it before reading LingDiID or
    /// Target.
    /// </summary>
    [ProtoMember(1)] public ZhiDingData? selectFlag;
    [ProtoMember(2)] public string? BHName;
    [ProtoMember(3)] public int LingDiID;
    /// <summary>
    /// The three LifeV values are double, unlike the int life values in TeamMemberData.
    /// </summary>
    [ProtoMember(4)] public double YinJiLifeV;
    [ProtoMember(5)] public int HuZhuASide;
    [ProtoMember(6)] public double HuZhuALifeV;
    [ProtoMember(7)] public int HuZhuBSide;
    [ProtoMember(8)] public double HuZhuBLifeV;
    [ProtoMember(9)] public int JiFen;
    [ProtoMember(10)] public int remainTimes;
    [ProtoMember(11)] public int BHID;
    [ProtoMember(12)] public long refreshEndTime;
}
