namespace Dawnmere.Game;

/// <summary>What meditation yields in a range of levels.</summary>
public sealed class MeditateData : XmlRow
{
    [Column("ID")] public int MeditateID;
    [Column] public int MinZhuanSheng;
    [Column] public int MaxZhuanSheng;
    [Column] public int MinLevel;
    [Column] public int MaxLevel;
    [Column] public int Experience;
    [Column] public int NeiGong;
    [Column] public int BindJinBi;

    /// <summary>Whether the row applies. Without limits for the level only rebirths count, without limits for rebirths only the level;
    /// otherwise both count together.</summary>
    public bool Suits(int rebirths, int level, int multiplier)
    {
        if (MinLevel == -1 && MaxLevel == -1)
            return MinZhuanSheng <= rebirths && rebirths <= MaxZhuanSheng;
        if (MinZhuanSheng == -1 || MaxZhuanSheng == -1)
            return MinLevel <= level && level <= MaxLevel;
        var totalLevel = level + rebirths * multiplier;
        return MinLevel + MinZhuanSheng * multiplier <= totalLevel && totalLevel <= MaxLevel + MaxZhuanSheng * multiplier;
    }
}
