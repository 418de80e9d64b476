namespace Dawnmere.Game;

/// <summary>Occupations.</summary>
public static class OccType
{
    public const int Warrior = 0, Magician = 1, Bow = 2, Hunter = 3;

    /// <summary>Occupations that characters can have.</summary>
    public static readonly int[] OccTypes = [Warrior, Magician, Bow];
}
