namespace Dawnmere.Game;

/// <summary>What a monster has announced.</summary>
/// <param name="Start">In game time.</param>
/// <param name="ThreatensLeader">The ground has begun to glow under his feet.</param>
public sealed record Telegraph(MagicInfoVO Skill, double Start, bool ThreatensLeader)
{
    /// <summary>When it comes true.</summary>
    public double End => Start + Skill.DamageDelay / 1000.0;

    /// <summary>It is still to come, and a skill puts it out.</summary>
    public bool IsInterruptible => Icon != null && GameTime.Time < End;

    /// <summary>Each kind of those that a skill puts out has one: a horn calls others, from a flask one drinks.</summary>
    public string? Icon { get; } = !AbilityKeyword.Falter.IsIn(Skill.MagicScripts) ? null : AbilityKeyword.Mend.IsIn(Skill.MagicScripts)
        ? "sign_drink" : "sign_call";
}
