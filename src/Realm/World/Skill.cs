namespace Dawnmere.Realms.World;

/// <summary>A skill of a hero or an ability of a monster. Distances are in cm.</summary>
internal sealed record Skill(int ID, int Type, int Range, TimeSpan Cooldown, TimeSpan GlobalCooldown, int MagicCost, TimeSpan HitDelay,
    bool IsCenteredOnCaster, int MaxTargets)
{
    /// <summary>The radius of the area around the target position or the caster. 0 if the skill has no area: it hits the chosen target, and
    /// a chain skill also others next to it.</summary>
    public int Radius { get; init; }

    /// <summary>The angle of a sector in front of the caster, in degrees; 360 for a circle.</summary>
    public int Angle { get; init; } = 360;

    public List<Effect> Effects { get; init; } = [];

    /// <summary>Whether the caster runs to the target.</summary>
    public bool IsCharge { get; init; }

    /// <summary>Whether the ground shows where the ability will hit.</summary>
    public bool HasTelegraph { get; init; }

    public bool Has(AbilityKeyword keyword) => Effects.Exists(one => one.Name == keyword.Name);

    /// <summary>Returns a parameter of a keyword; 0 if the skill does not have it.</summary>
    public double ValueOf(AbilityKeyword keyword, int index = 0) =>
        Effects.Find(one => one.Name == keyword.Name).Values is { } values && index < values.Length ? values[index] : 0;

    /// <param name="area">"ROUNDSCAN(350)", "FRONT_SECTOR(120)" or empty.</param>
    /// <param name="script">"Hit(1.3)|Hold(2)"; empty for a basic attack.</param>
    public Skill WithScript(string area, string script)
    {
        var scan = Effect.Parse(area).FirstOrDefault();
        var effects = Effect.Parse(script).ToList();
        return this with
        {
            Radius = RadiusOf(scan),
            Angle = scan is { Name: "FRONT_SECTOR", Values: [var angle, ..] } ? (int)angle : 360,
            HasTelegraph = AbilityKeyword.HasTelegraph(script),
            Effects = effects.Count > 0 ? effects : [new Effect("Hit", [1])],
        };

        int RadiusOf(Effect area)
        {
            if (area.Name == null)
                return 0;
            return area is { Name: "ROUNDSCAN", Values: [var radius, ..] } ? (int)radius : Range + 100;
        }
    }
}

/// <summary>A function call in a table: a name with numbers in brackets.</summary>
internal readonly record struct Effect(string Name, double[] Values)
{
    public static IEnumerable<Effect> Parse(string script)
    {
        foreach (var part in script.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var open = part.IndexOf('(');
            if (open <= 0 || !part.EndsWith(')'))
                continue;
            yield return new Effect(part[..open], Array.ConvertAll(part[(open + 1)..^1].Split(','), ParseNumber));
        }

        static double ParseNumber(string text) =>
            double.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : 0;
    }
}
