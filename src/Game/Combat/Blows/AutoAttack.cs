namespace Dawnmere.Game;

/// <summary>How the leader keeps attacking after a stroke of the player.</summary>
public enum AutoAttack
{
    None = 0,
    HandAttack = 1,
    AutoAttack = 2,
    AutoAttackMonster = 3,
}
