namespace Dawnmere.Game;

/// <summary>What meditating yields within a band of levels.</summary>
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

    /// <summary>Without level bounds the rebirths decide, without rebirth bounds the level, else both together.</summary>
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
