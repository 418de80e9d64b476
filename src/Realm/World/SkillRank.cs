namespace Dawnmere.Realms.World;

/// <summary>What one rank of a skill asks of its learner. All ranks of a skill have the same type.</summary>
/// <param name="Occupations">A bit for each.</param>
/// <param name="RequiredLevel">That of the learner.</param>
internal sealed record SkillRank(int SkillID, int Type, int Rank, int Occupations, int RequiredLevel, int Coins);
