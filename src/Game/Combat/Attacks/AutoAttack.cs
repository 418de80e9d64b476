namespace Dawnmere.Game;

/// <summary>How the leader keeps attacking after a stroke of the player.</summary>
public enum AutoAttack
{
    None = 0,

    /// <summary>Scripts ask for it, and the next step decides: one of the others.</summary>
    HandAttack = 1,

    /// <summary>Whom another player strikes: the scripts lead him after that one.</summary>
    AutoAttack = 2,

    /// <summary>The foe whom he has struck, whatever he is, until that one falls. The player's own blows go on so.</summary>
    AutoAttackMonster = 3,
}
