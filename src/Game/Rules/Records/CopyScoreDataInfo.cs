namespace Dawnmere.Game;

/// <summary>A grade that a dungeon run can earn, and what it is worth.</summary>
public class CopyScoreDataInfo
{
    public int CopyMapID;
    public string? ScoreName;
    public int MinScore;
    public int MaxScore;
    public float ExpModulus;
    public float MoneyModulus;
    public int FallPacketID;
    public string? Goods;
}
