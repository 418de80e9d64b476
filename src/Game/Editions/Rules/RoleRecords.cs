namespace Dawnmere.Game;

/// <summary>The attributes an occupation starts with and how they grow.</summary>
public class RoleBasePropItem
{
    public int Occupation { get; set; }
    public double[]? BaseValue { get; set; }
    public double[]? BaseRate { get; set; }
}

/// <summary>By how much each star of a task raises its awards.</summary>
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
