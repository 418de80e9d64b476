namespace Dawnmere.Realms.World;

/// <summary>The requirements of one rank of a skill. All ranks of a skill have the same type.</summary>
/// <param name="Occupations">One bit for each.</param>
/// <param name="RequiredLevel">The level of the hero.</param>
internal sealed record SkillRank(int SkillID, int Type, int Rank, int Occupations, int RequiredLevel, int Coins);
