namespace Dawnmere.Game;

// Rows of the star tower, for scripts.

/// <summary>A section of the star tower.</summary>
public sealed class XingHePaTaVo : XmlRow
{
    [Column] public int Type;
    [Column] public string Name = "";
    [Column] public string Backdrop = "";
    [Column] public string Door = "";
    [Column] public string RoomIcon = "";
    [Column] public string RankTime = "";
    [Column] public string DelBuff = "";
    [Column] public int AutoFightTime;
    [Column] public int Top;
    [Column] public int GetRoom;
    [Column] public string TuiJian = "";
    [Column] public int NextTime;
    [Column] public int LeaveTime;
    [Column] public int PingFenJieSuan;
    [Column] public string ChengHao = "";
    [Column] public int PaiHangType;
}

/// <summary>Base class for rewards by position.</summary>
public abstract class XingHeAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Money = "";
    [Column] public string Goods = "";
}

/// <summary>Reward for a rating.</summary>
public sealed class XingHePingFenVo : XingHeAwardVo
{
    [Column] public double Parameter;
}

/// <summary>Reward for a rank.</summary>
public sealed class XingHeRankVo : XingHeAwardVo
{
    [Column] public int Title;
}
