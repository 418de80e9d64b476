namespace Dawnmere.Realms.World;

/// <summary>What a skill asks of its learner.</summary>
/// <param name="Occupations">A bit for each.</param>
internal sealed record Lesson(int Skill, int Type, int Occupations, int Level, int Coins);
