namespace Dawnmere.Realms.World;

/// <summary>What a monster's shield does to an attack.</summary>
internal enum ShieldOutcome
{
    /// <summary>The monster has no shield.</summary>
    None,

    /// <summary>The shield blocks most of the damage.</summary>
    Blocked,

    /// <summary>The shield points elsewhere, and the monster takes double damage.</summary>
    Exposed,
}
