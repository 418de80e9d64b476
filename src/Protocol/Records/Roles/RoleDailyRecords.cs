using ProtoBuf;

namespace Server.Data;

/// <summary>Progress in one class of daily quests.</summary>
[ProtoContract]
public class DailyTaskData
{
    [ProtoMember(1)] public int HuanID;
    [ProtoMember(2)] public long RecTime;
    [ProtoMember(3)] public int RecNum;
    [ProtoMember(4)] public int TaskClass;
    [ProtoMember(5)] public int ExtDayID;
    [ProtoMember(6)] public int ExtNum;
    [ProtoMember(7)] public int Quality;
    [ProtoMember(8)] public int RefreshCount;
    [ProtoMember(9)] public int RefreshDayID;
}

/// <summary>How often the player has used a limited item today.</summary>
[ProtoContract]
public class GoodsLimitData
{
    [ProtoMember(1)] public int GoodsID;
    [ProtoMember(2)] public int DayID;
    [ProtoMember(3)] public int UsedNum;
}

/// <summary>A reward that can be claimed after a certain time.</summary>
[ProtoContract]
public class LimiteAward
{
    [ProtoMember(1)] public long OID;
    [ProtoMember(2)] public int ID;
    [ProtoMember(3)] public long DrawTick;
    [ProtoMember(4)] public int Drawed;
}

/// <summary>A secret scroll.</summary>
[ProtoContract]
public class MiJuanInfo
{
    [ProtoMember(1)] public int MiJuanStatus;
    [ProtoMember(2)] public string? GetMiJuanTime;
}

/// <summary>A random adventure.</summary>
[ProtoContract]
public class QiYuTaskData
{
    [ProtoMember(1)] public int TaskID;
    [ProtoMember(2)] public int CompleteFlag;
    [ProtoMember(3)] public long TriggerTimeTicks;
    [ProtoMember(4)] public int CompletedTaskID;
}

/// <summary>The charge of a ranked drop.</summary>
[ProtoContract]
public class RankDropData2Client
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public long NextChargeTick;
    [ProtoMember(3)] public int CurrentV;
}

/// <summary>A privilege card with its end time.</summary>
[ProtoContract]
public class TeQuanKaData
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public long EndTime;
    [ProtoMember(3)] public int LastAwardTime;
}

/// <summary>The activity whose warm-up phase is running.</summary>
[ProtoContract]
public class YuReActInfo
{
    [ProtoMember(1)] public long openTick;
    [ProtoMember(2)] public int OpenActType;
}

/// <summary>A lottery in which the player takes part.</summary>
[ProtoContract]
public class LotteryInfo
{
    [ProtoMember(1)] public long DBID;
    [ProtoMember(2)] public int ID;
    [ProtoMember(3)] public int JiangChiID;
    [ProtoMember(4)] public long OverTick;
    [ProtoMember(5)] public List<int>? LotteryCount;
    [ProtoMember(6)] public int Index;
}
