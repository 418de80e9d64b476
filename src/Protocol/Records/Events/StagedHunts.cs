using ProtoBuf;

namespace Server.Data;

/// <summary>Stages of the first staged hunt.</summary>
public static class GMDActStage
{
    public const int KillJingYing = 1;
    public const int KillBoss = 2;
    public const int KillFenShen = 3;
    public const int PicksBox = 4;
    public const int ActEnd = 5;
    public const int ActPrepare = 6;
    public const int None = 7;
}

/// <summary>Current stage and counters of the first staged hunt.</summary>
[ProtoContract]
public class Protocol_GMDState
{
    [ProtoMember(1)] public int state;
    [ProtoMember(2)] public long v1;
    [ProtoMember(3)] public long v2;
    [ProtoMember(4)] public int lv;
    [ProtoMember(5)] public Dictionary<long, int>? dic;
    [ProtoMember(6)] public int TotalEnery;
    [ProtoMember(7)] public long EndTicks;
}

/// <summary>A progress bar in the first staged hunt.</summary>
[ProtoContract]
public class Protocol_GMD_Bar_ShowInfo
{
    [ProtoMember(1)] public int Status;
    [ProtoMember(2)] public int Value;
}

/// <summary>Items won so far in the first staged hunt.</summary>
[ProtoContract]
public class Protocol_GMD_Goods
{
    [ProtoMember(1)] public Dictionary<int, int>? DicGoods;
}

/// <summary>A navigation hint in the first staged hunt.</summary>
[ProtoContract]
public class Protocol_GMD_NaviBar
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public int[]? Value;
}

/// <summary>Reward for the player's rank in the first staged hunt.</summary>
[ProtoContract]
public class Protocol_GMD_RankAward
{
    [ProtoMember(1)] public List<GoodsData>? RankAward;
    [ProtoMember(2)] public int Rank;
}

/// <summary>Stages of the second staged hunt. Their numbers differ from <see cref="GMDActStage"/>.</summary>
public static class HYDActStage
{
    public const int KillFenShen = 1;
    public const int KillBoss = 2;
    public const int PicksBox = 3;
    public const int ActEnd = 4;
    public const int None = 5;
    public const int Prepare = 6;
}

/// <summary>Current stage and counters of the second staged hunt.</summary>
[ProtoContract]
public class Protocol_HYDState
{
    [ProtoMember(1)] public int state;
    [ProtoMember(2)] public long v1;
    [ProtoMember(3)] public long v2;
    [ProtoMember(4)] public int lv;
    [ProtoMember(5)] public Dictionary<long, int> dic = [];
    [ProtoMember(6)] public long EndTicks;
    [ProtoMember(7)] public int x;
    [ProtoMember(8)] public int y;
}

/// <summary>A guild's damage in the second staged hunt.</summary>
[ProtoContract]
public class HYDPaiHangData
{
    [ProtoMember(1)] public int GuildId;
    [ProtoMember(2)] public string? GuildName;
    [ProtoMember(3)] public long HurtValues;
}

/// <summary>The best guilds in the second staged hunt.</summary>
[ProtoContract]
public class Protocol_HYD_PaiHangData_Notify
{
    [ProtoMember(1)] public List<HYDPaiHangData>? PaiHangDatas;
    [ProtoMember(2)] public long MyGuildValues;
}

/// <summary>Current state of the palace fight.</summary>
[ProtoContract]
public class Protocol_SWDState
{
    [ProtoMember(1)] public int ActSate;
    [ProtoMember(2)] public long ActEndTicks;
    [ProtoMember(3)] public long DoorCloseTicks;
    [ProtoMember(5)] public int BossCnt;
    [ProtoMember(6)] public int Boss;
}

/// <summary>The guild that won an activity.</summary>
[ProtoContract]
public class Protocol_CalcInfo
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public string? BHName;
}
