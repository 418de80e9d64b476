/*
 * Describes active quests with their rewards, shared adventures and the guild's daily quest. A
 * TaskData carries its rewards in TaskAwards, whose two lists hold items and whose numbers hold
 * amounts; the last two classes are separate messages. DefaultFindRadius has no tag and is not
 * sent. As a constant it is compiled into the code that uses it, so other assemblies must be
 * rebuilt after a change.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>An active quest.</summary>
[ProtoContract]
public class TaskData
{
    /// <summary>In cm. A hero this close has found the place of a quest, unless the column "TargetFrom" gives another distance.</summary>
    public const int DefaultFindRadius = 400;

    [ProtoMember(1)] public int DbID;
    [ProtoMember(2)] public int DoingTaskID;
    /// <summary>
    /// This and DoingTaskVal2 are two separate progress values of one quest; a quest cannot store a
    /// third without a new field.
    /// </summary>
    [ProtoMember(3)] public int DoingTaskVal1;
    [ProtoMember(4)] public int DoingTaskVal2;
    [ProtoMember(5)] public int DoingTaskFocus;
    [ProtoMember(6)] public long AddDateTime;
    /// <summary>
    /// Null until assigned, so a quest can exist without reward data; check before reading the
    /// amounts.
    /// </summary>
    [ProtoMember(7)] public TaskAwardsData? TaskAwards;
    [ProtoMember(8)] public int DoneCount;
    [ProtoMember(9)] public int StarLevel;
    [ProtoMember(10)] public int RefreshCount;
    [ProtoMember(11)] public long ChengJiuVal;
    /// <summary>
    /// A number, not a bool, so conditions must compare it with a value.
    /// </summary>
    [ProtoMember(12)] public int isYiJianDailyTask;
}

/// <summary>Rewards of a quest.</summary>
[ProtoContract]
public class TaskAwardsData
{
    /// <summary>
    /// Both item lists are null when empty after a transfer. Check each one by itself, since one
    /// can be there without the other.
    /// </summary>
    [ProtoMember(1)] public List<AwardsItemData>? TaskawardList;
    [ProtoMember(2)] public List<AwardsItemData>? OtherTaskawardList;
    [ProtoMember(3)] public int Moneyaward;
    /// <summary>
    /// A long, while the other amounts are int. A reward above 2,147,483,647 fits here but would
    /// overflow if cast to int.
    /// </summary>
    [ProtoMember(4)] public long Experienceaward;
    [ProtoMember(5)] public int YinLiangaward;
    [ProtoMember(6)] public int LingLiaward;
    [ProtoMember(7)] public int BindYuanBaoaward;
    [ProtoMember(8)] public int ZhenQiaward;
    [ProtoMember(9)] public int LieShaaward;
    [ProtoMember(10)] public int WuXingaward;
    [ProtoMember(11)] public int NeedYuanBao;
    [ProtoMember(12)] public int JunGongaward;
    [ProtoMember(13)] public int RongYuaward;
    [ProtoMember(14)] public int AddExperienceForDailyCircleTask;
    [ProtoMember(15)] public int AddMoJingForDailyCircleTask;
    [ProtoMember(16)] public string AddGoodsForDailyCircleTask = "";
    [ProtoMember(17)] public int MoJingaward;
    [ProtoMember(18)] public int XingHunaward;
    [ProtoMember(19)] public int FenMoAward;
    [ProtoMember(20)] public int ShengwangAward;
    [ProtoMember(21)] public int GongXunAward;
    /// <summary>
    /// Has no start value and can be null, unlike AddGoodsForDailyCircleTask, which has one.
    /// </summary>
    [ProtoMember(22)] public string? MiJuanAward;
}

/// <summary>A random adventure that a player has shared in the chat.</summary>
[ProtoContract]
public class Protocol_QiYuTaskShareInfo
{
    [ProtoMember(1)] public string? Name;
    [ProtoMember(2)] public long TriggerTime;
    [ProtoMember(3)] public int TaskID;
    [ProtoMember(4)] public int Channel;
    [ProtoMember(5)] public int RoleID;
    [ProtoMember(6)] public int Sex;
    [ProtoMember(7)] public int Occ;
}

/// <summary>The guild's daily quest.</summary>
[ProtoContract]
public class BHRCTaskQueryData
{
    [ProtoMember(1)] public int CanReleaseTask;
    [ProtoMember(2)] public int TotalNeedCnt;
    /// <summary>
    /// Progress is this value against TotalNeedCnt: 3 with a need of 10 leaves 7. Nothing here
    /// limits it to the need.
    /// </summary>
    [ProtoMember(3)] public int TotalFinishCnt;
    /// <summary>
    /// Holds several quest ids and may be null, while TaskId holds a single one.
    /// </summary>
    [ProtoMember(4)] public List<int>? TaskIdList;
    [ProtoMember(5)] public int TaskId;
    [ProtoMember(6)] public int TaskType;
}
