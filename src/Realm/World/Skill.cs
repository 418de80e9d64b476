namespace Dawnmere.Realms.World;

/// <summary>What a skill costs, whom it reaches and what it does to them. Distances in centimetres.</summary>
internal sealed record Skill(int ID, int Type, int Range, TimeSpan Cooldown, TimeSpan GlobalCooldown, int MagicCost, TimeSpan HitDelay,
    bool IsCenteredOnCaster, int MaxTargets)
{
    /// <summary>How far around its point it reaches; 0 for the chosen enemy alone.</summary>
    public int Radius { get; init; }

    /// <summary>Degrees of a sector before the caster; 360 for all around.</summary>
    public int Angle { get; init; } = 360;

    public List<Effect> Effects { get; init; } = [];

    /// <summary>It takes the caster to its victim.</summary>
    public bool IsCharge { get; init; }

    /// <summary>A trick whose ground glows before.</summary>
    public bool HasTelegraph { get; init; }

    public bool Has(AbilityKeyword keyword) => Effects.Exists(one => one.Name == keyword.Name);

    /// <summary>One of the numbers of a word, 0 without it.</summary>
    public double ValueOf(AbilityKeyword keyword, int index = 0) =>
        Effects.Find(one => one.Name == keyword.Name).Values is { } values && index < values.Length ? values[index] : 0;

    /// <param name="area">"ROUNDSCAN(350)", "FRONT_SECTOR(120)" or nothing.</param>
    /// <param name="script">"Hit(1.3)|Hold(2)"; without one it is a plain blow.</param>
    public Skill WithScript(string area, string script)
    {
        var scan = Effect.Parse(area).FirstOrDefault();
        var effects = Effect.Parse(script).ToList();
        return this with
        {
            Radius = scan is { Name: "ROUNDSCAN", Values: [var radius, ..] } ? (int)radius : scan.Name == null ? 0 : Range + 100,
            Angle = scan is { Name: "FRONT_SECTOR", Values: [var angle, ..] } ? (int)angle : 360,
            HasTelegraph = AbilityKeyword.Strikes(script),
            Effects = effects.Count > 0 ? effects : [new Effect("Hit", [1])],
        };
    }
}

/// <summary>A call as tables write it: a name, and numbers in brackets.</summary>
internal readonly record struct Effect(string Name, double[] Values)
{
    public static IEnumerable<Effect> Parse(string script)
    {
        foreach (var part in script.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            if (part.IndexOf('(') is > 0 and var open && part.EndsWith(')'))
                yield return new Effect(part[..open], Array.ConvertAll(part[(open + 1)..^1].Split(','), static value =>
                    double.TryParse(value, System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : 0));
    }
}
