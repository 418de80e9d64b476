using ProtoBuf;

namespace Server.Data;

/// <summary>One tab of the seven-day event for new players.</summary>
[ProtoContract]
public class SevenDaysActivityData
{
    [ProtoMember(1)] public int TabID;
    [ProtoMember(2)] public List<SevenDaysActivityItemData>? ItemDataList;
}

/// <summary>One goal of the seven-day event.</summary>
[ProtoContract]
public class SevenDaysActivityItemData
{
    [ProtoMember(1)] public int ItemId;
    [ProtoMember(2)] public int mState;
    [ProtoMember(3)] public int Value_1;
    [ProtoMember(4)] public int Value_2;
    [ProtoMember(5)] public string Goods = "";
    [ProtoMember(6)] public int moneyType;
}

/// <summary>Progress of a goal of the seven-day event.</summary>
[ProtoContract]
public class Protocol_SevenDay_GoalInfo
{
    [ProtoMember(1)] public int Num;
    [ProtoMember(2)] public int IsCompelte;
}

/// <summary>Result of claiming a reward of the seven-day event.</summary>
[ProtoContract]
public class Protocol_SevenDay_GoalReward
{
    [ProtoMember(1)] public int IsCompelte;
    [ProtoMember(2)] public int Result;
}

/// <summary>State of the competitions on a new server.</summary>
[ProtoContract]
public class KaiFuActivityData
{
    [ProtoMember(1)] public int[]? LevelUpAwardRemainQuota;
    [ProtoMember(2)] public int LevelUpGetAwardState;
    [ProtoMember(3)] public int KillBossNum;
}

/// <summary>One competition on a new server, with its ranking.</summary>
[ProtoContract]
public class NewZoneActiveData
{
    [ProtoMember(1)] public int YuanBao;
    [ProtoMember(2)] public int ActiveId;
    [ProtoMember(3)] public int GetState;
    [ProtoMember(4)] public List<PaiHangItemData>? Ranklist;
    [ProtoMember(5)] public int inputMoneyInPeriod;
    [ProtoMember(6)] public List<BossAttackInfo>? BossAttackInfoList;
    [ProtoMember(7)] public int rank;
}

/// <summary>State of the thank-you rewards on a new server.</summary>
[ProtoContract]
public class JiQingHuiKuiData
{
    [ProtoMember(1)] public List<int>? ChongJiQingQuShenZhuangQuota;
    [ProtoMember(2)] public int ShenZhuangHuiZengQuoto;
    [ProtoMember(3)] public int XingYunChouJiangCount;
    [ProtoMember(4)] public int TodayYuanBao;
    [ProtoMember(5)] public int TodayYuanBaoState;
    [ProtoMember(6)] public int ChongJiLingQuShenZhuangState;
    [ProtoMember(7)] public int XingYunChouJiangYuanBao;
    [ProtoMember(8)] public int ShenZhuangHuiZengState;
}
