/*
 * Records dungeon visits, best runs and the results of finished runs. FuBenData holds the player's
 * counters for one dungeon and can be copied with its second constructor; FuBenHistData and the
 * guild classes hold best times, and the remaining two report results with rewards. Nothing is
 * calculated here: scores, ranks and amounts must be filled in before the object is sent.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>How often the player has entered and finished a dungeon.</summary>
[ProtoContract]
public partial class FuBenData
{
    [ProtoMember(1)] public int FuBenID;
    [ProtoMember(2)] public int DayID;
    [ProtoMember(3)] public int EnterNum;
    [ProtoMember(4)] public int QuickPassTimer;
    [ProtoMember(5)] public int FinishNum;
    [ProtoMember(6)] public int HisFinishNum;
    [ProtoMember(7)] public int BelowLife;
    /// <summary>
    /// Tag 8 is not used in this class, so the tags do not follow the position of the fields.
    /// </summary>
    [ProtoMember(9)] public int ExtNumber;
    /// <summary>
    /// The copy constructor skips this field, so a copy starts again at 0.
    /// </summary>
    [ProtoMember(10)] public int AwardCnt;
}

/// <summary>The fastest run through a dungeon.</summary>
[ProtoContract]
public class FuBenHistData
{
    [ProtoMember(1)] public int FuBenID;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public string RoleName = "";
    /// <summary>
    /// The fastest run has the smallest value, but a new object has 0. Code that looks for a
    /// shorter time must first know whether there is a record: 90 is not below 0.
    /// </summary>
    [ProtoMember(4)] public int UsedSecs;
}

/// <summary>Score and rewards of a finished dungeon.</summary>
[ProtoContract]
public class FuBenTongGuanData
{
    [ProtoMember(1)] public int ID;
    /// <summary>
    /// Sent as a value of its own. Changing KillScore, TimeScore or DieScore does not change it.
    /// </summary>
    [ProtoMember(2)] public int TotalScore;
    [ProtoMember(3)] public int KillNum;
    [ProtoMember(4)] public int KillScore;
    [ProtoMember(5)] public int MaxKillScore;
    [ProtoMember(6)] public int UsedSecs;
    [ProtoMember(7)] public int TimeScore;
    [ProtoMember(8)] public int MaxTimeScore;
    [ProtoMember(9)] public int DieCount;
    [ProtoMember(10)] public int DieScore;
    [ProtoMember(11)] public int MaxDieScore;
    [ProtoMember(12)] public List<int>? GoodsIDList;
    [ProtoMember(13)] public int AwardExp;
    [ProtoMember(14)] public int AwardJinBi;
    [ProtoMember(15)] public int AwardXingHun;
    [ProtoMember(16)] public int ResultMark;
    [ProtoMember(17)] public int MapCode;
    [ProtoMember(18)] public int AwardZhanGong;
    /// <summary>
    /// Starts at 1 instead of 0, and keeps 1 if the message has no field 19.
    /// </summary>
    [ProtoMember(19)] public int AwardRate = 1;
    [ProtoMember(20)] public int RandomAwardRongLianZhi;
    [ProtoMember(22)] public int DamageRank;
    [ProtoMember(23)] public int IsBest;
    [ProtoMember(24)] public int IsFristPass;
}

/// <summary>This week's best run through a guild dungeon, and the player's own time.</summary>
[ProtoContract]
public class BangHuiFuBenPassData
{
    /// <summary>
    /// Tags 1 to 4 have the same types and names as in BangHuiFuBenPassStatics. Keep the two in
    /// step when one of them changes.
    /// </summary>
    [ProtoMember(1)] public int FuBenId;
    [ProtoMember(2)] public int WeekPassRoleNum;
    [ProtoMember(3)] public string? WeekBestPassRole;
    [ProtoMember(4)] public int WeekBestPassSec;
    [ProtoMember(5)] public bool MyHadPassed;
    /// <summary>
    /// Is 0 both by default and when nothing was sent, so look at MyHadPassed before showing it as
    /// a time.
    /// </summary>
    [ProtoMember(6)] public int MyPassSec;
}

/// <summary>This week's best run through a guild dungeon.</summary>
[ProtoContract]
public class BangHuiFuBenPassStatics
{
    [ProtoMember(1)] public int FuBenId;
    [ProtoMember(2)] public int WeekPassRoleNum;
    [ProtoMember(3)] public string? WeekBestPassRole;
    [ProtoMember(4)] public int WeekBestPassSec;
}

/// <summary>Result and rewards of the couple's dungeon.</summary>
[ProtoContract]
public class MarryCopyEndInfo
{
    [ProtoMember(1)] public int nState;
    [ProtoMember(2)] public int nFubenID;
    [ProtoMember(3)] public List<GoodsData>? pAwardGoods;
    [ProtoMember(4)] public int nNum;
}
