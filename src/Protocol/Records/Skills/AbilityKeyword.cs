namespace Dawnmere.Protocol;

/// <summary>What a monster can do beside its blows, as "MagicScripts" of "Magics.xml" says it: "Rush()|Crush(0.5)". This is the only list: the builder
/// refuses what is not on it, the realm does it (Tricks), and the client knows from it whether there is anything to step out of.</summary>
public sealed class AbilityKeyword
{
    private static readonly Dictionary<string, AbilityKeyword> _s_all = [];

    /// <summary>A row of circles through its prey and on, so many centimetres long.</summary>
    public static readonly AbilityKeyword Lane = new("Lane", 1, Place.Elsewhere);

    /// <summary>A circle under everybody.</summary>
    public static readonly AbilityKeyword Each = new("Each", 0, Place.Elsewhere);

    /// <summary>Circles all around it, so many centimetres away: at its feet one is safe.</summary>
    public static readonly AbilityKeyword Ring = new("Ring", 1, Place.Elsewhere);

    /// <summary>Takes such a share of the victim's life.</summary>
    public static readonly AbilityKeyword PercentDamage = new("Crush", 1);

    /// <summary>A blow so many times as strong as usual.</summary>
    public static readonly AbilityKeyword Hit = new("Hit", 1);

    /// <summary>The victim cannot leave for so many seconds. The skill's "DelayDecoration" shows by what.</summary>
    public static readonly AbilityKeyword Hold = new("Hold", 1);

    /// <summary>Throws so many metres away; with less than nothing, to its feet.</summary>
    public static readonly AbilityKeyword Knockback = new("Throw", 1);

    /// <summary>It runs to the last circle.</summary>
    public static readonly AbilityKeyword Rush = new("Rush", 0);

    /// <summary>It gets back such a share of its own life for each of its foes whom it strikes, and less for those who have outgrown it.</summary>
    public static readonly AbilityKeyword DrainLife = new("Drink", 1);

    /// <summary>Others come: which monster, and how many.</summary>
    public static readonly AbilityKeyword Summon = new("Call", 2, Place.Nowhere);

    /// <summary>It gets back such a share of its own life.</summary>
    public static readonly AbilityKeyword HealSelf = new("Mend", 1, Place.Nowhere);

    /// <summary>Whoever strikes it with a skill before puts it out.</summary>
    public static readonly AbilityKeyword Interruptible = new("Falter", 0);

    /// <summary>Until then a shield stands before it: there blows hardly harm it, from elsewhere they count double.</summary>
    public static readonly AbilityKeyword Shield = new("Shield", 0);

    /// <summary>The same so many times more, without a rest.</summary>
    public static readonly AbilityKeyword Repeat = new("Again", 1);

    /// <summary>Another trick follows, without a rest.</summary>
    public static readonly AbilityKeyword FollowUp = new("Then", 1);

    /// <summary>Nothing: the skill's name is what it says, for as long as "DamageDelay".</summary>
    public static readonly AbilityKeyword Speech = new("Say", 0, Place.Nowhere);

    private readonly Place _place;

    private AbilityKeyword(string name, int numbers, Place place = Place.Circle)
    {
        Name = name;
        Numbers = numbers;
        _place = place;
        _s_all.Add(name, this);
    }

    /// <summary>Where a trick with this word strikes: in the one circle that its row tells, or not.</summary>
    private enum Place { Circle, Elsewhere, Nowhere }

    public static IReadOnlyDictionary<string, AbilityKeyword> All => _s_all;

    public string Name { get; }

    /// <summary>How many stand in its brackets.</summary>
    public int Numbers { get; }

    /// <summary>Whether the ground glows before it.</summary>
    public static bool HasTelegraph(string script) => !In(script).Any(static word => word._place == Place.Nowhere);

    /// <summary>Whether it strikes in one circle alone, around the monster or its prey.</summary>
    public static bool IsOneCircle(string script) => In(script).All(static word => word._place == Place.Circle);

    public bool IsIn(string script) => In(script).Contains(this);

    private static IEnumerable<AbilityKeyword> In(string script) => script.Split('|').Select(static call => _s_all.GetValueOrDefault(call.Split('(')[0].Trim())).OfType<AbilityKeyword>();
}
