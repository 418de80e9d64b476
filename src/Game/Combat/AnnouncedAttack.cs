namespace Dawnmere.Game;

/// <summary>A special attack that a monster has announced. Its telegraph circles are in <see cref="TelegraphZones"/>.</summary>
/// <param name="Start">Game time at which the monster announced it.</param>
/// <param name="ThreatensLeader">Whether the leader stood in the telegraph of this attack, or of the one that it continues, when it was
/// announced.</param>
public sealed record AnnouncedAttack(MagicInfoVO Skill, double Start, bool ThreatensLeader)
{
    /// <summary>Game time of the hit.</summary>
    public double End => Start + Skill.DamageDelay / 1000.0;

    /// <summary>Whether the attack is still to come, and a skill can interrupt it.</summary>
    public bool IsInterruptible => Icon != null && GameTime.Time < End;

    /// <summary>Icon of an interruptible attack, else null: a flask if the monster heals itself, else a horn.</summary>
    public string? Icon { get; } = IconOf(Skill.MagicScripts);

    private static string? IconOf(string script)
    {
        if (!AbilityKeyword.Interruptible.IsUsedBy(script))
            return null;
        return AbilityKeyword.HealSelf.IsUsedBy(script) ? "sign_drink" : "sign_call";
    }
}
