namespace Dawnmere.Game;

/// <summary>What an hour of meditation brings to roles of some levels.</summary>
public class MeditateData
{
    public int MeditateID { get; set; }
    public int MinZhuanSheng { get; set; }
    public int MinLevel { get; set; }
    public int MaxZhuanSheng { get; set; }
    public int MaxLevel { get; set; }
    public int Experience { get; set; }
    public int NeiGong { get; set; }
    public int BindJinBi { get; set; }
}
