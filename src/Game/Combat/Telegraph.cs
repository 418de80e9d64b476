namespace Dawnmere.Game;

/// <summary>What a monster has announced.</summary>
/// <param name="Since">In game time.</param>
/// <param name="IsForLeader">The ground has begun to glow under his feet.</param>
public sealed record Telegraph(MagicInfoVO Trick, double Since, bool IsForLeader)
{
    /// <summary>When it comes true.</summary>
    public double End => Since + Trick.DamageDelay / 1000.0;

    /// <summary>It is still to come, and a skill puts it out.</summary>
    public bool Falters => Picture != null && GameTime.Time < End;

    /// <summary>Each kind of those that a skill puts out has one: a horn calls others, from a flask one drinks.</summary>
    public string? Picture { get; } = !AbilityKeyword.Falter.IsIn(Trick.MagicScripts) ? null : AbilityKeyword.Mend.IsIn(Trick.MagicScripts) ? "sign_drink" : "sign_call";
}
