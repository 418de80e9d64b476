namespace Dawnmere.Game;

/// <summary>Initial attributes of an occupation and their growth per level.</summary>
public class RoleBasePropItem
{
    public int Occupation { get; set; }
    public double[]? BaseValue { get; set; }
    public double[]? BaseRate { get; set; }
}

/// <summary>Probability of a number of quest stars, and their factors for rewards.</summary>
public class TaskStarInfo
{
    public int StarLevel;
    public float ExpModule;
    public float BindZuanModule;
    public float XingHunXiShu;
    public float Gailv;
    public float JinBiXiShu;
    public float GongXunXiShu;
    public float WeiWangXiShu;
}
