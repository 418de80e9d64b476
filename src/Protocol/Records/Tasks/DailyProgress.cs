using ProtoBuf;

namespace Server.Data;

/// <summary>The player's daily activity points and rewards.</summary>
[ProtoContract]
public class DailyActiveData
{
    [ProtoMember(1)] public long HuoYueValues;
    [ProtoMember(2)] public int AwardFlag;
    [ProtoMember(3)] public int[]? DailyActiveInfos;
}

/// <summary>What the player has gained today. Each counter has the day to which it belongs.</summary>
[ProtoContract]
public class RoleDailyData
{
    [ProtoMember(1)] public int ExpDayID;
    [ProtoMember(2)] public int TodayExp;
    [ProtoMember(3)] public int LingLiDayID;
    [ProtoMember(4)] public int TodayLingLi;
    [ProtoMember(5)] public int KillBossDayID;
    [ProtoMember(6)] public int TodayKillBoss;
    [ProtoMember(7)] public int FuBenDayID;
    [ProtoMember(8)] public int TodayFuBenNum;
    [ProtoMember(9)] public int WuXingDayID;
    [ProtoMember(10)] public int WuXingNum;
}

/// <summary>Progress of the daily online-time rewards.</summary>
[ProtoContract]
public class HuodongData
{
    [ProtoMember(1)] public int LastDayID;
    [ProtoMember(2)] public int EveryDayOnLineAwardStep;
    [ProtoMember(3)] public int GetEveryDayOnLineAwardDayID;
    [ProtoMember(4)] public string EveryDayOnLineAwardGoodsID = "";
}
