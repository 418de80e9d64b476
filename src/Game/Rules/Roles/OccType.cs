namespace Dawnmere.Game;

/// <summary>The occupations by number.</summary>
public static class OccType
{
    public const int Warrior = 0, Magician = 1, Bow = 2, Hunter = 3;

    /// <summary>Those that roles can have.</summary>
    public static readonly int[] OccTypes = [Warrior, Magician, Bow];
}
