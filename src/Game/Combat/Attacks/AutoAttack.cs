namespace Dawnmere.Game;

/// <summary>How the leader keeps attacking after an attack of the player.</summary>
public enum AutoAttack
{
    None = 0,

    /// <summary>Requested by scripts. <see cref="AttackController.Update"/> turns it into one of the other modes.</summary>
    HandAttack = 1,

    /// <summary>Used while the leader follows another player: the scripts choose each target.</summary>
    AutoAttack = 2,

    /// <summary>Attacks the same enemy until it dies.</summary>
    AutoAttackMonster = 3,
}
