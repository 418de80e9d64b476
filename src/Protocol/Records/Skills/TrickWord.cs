namespace Dawnmere.Protocol;

/// <summary>What a monster can do beside its blows, as "MagicScripts" of "Magics.xml" says it: "Rush()|Crush(0.5)". This is the only list: the builder
/// refuses what is not on it, the realm does it (Tricks), and the client knows from it whether there is anything to step out of.</summary>
public sealed class TrickWord
{
    private static readonly Dictionary<string, TrickWord> s_all = [];

    /// <summary>A row of circles through its prey and on, so many centimetres long.</summary>
    public static readonly TrickWord Lane = new("Lane", 1, Place.Elsewhere);

    /// <summary>A circle under everybody.</summary>
    public static readonly TrickWord Each = new("Each", 0, Place.Elsewhere);

    /// <summary>Circles all around it, so many centimetres away: at its feet one is safe.</summary>
    public static readonly TrickWord Ring = new("Ring", 1, Place.Elsewhere);

    /// <summary>Takes such a share of the victim's life.</summary>
    public static readonly TrickWord Crush = new("Crush", 1);

    /// <summary>A blow so many times as strong as usual.</summary>
    public static readonly TrickWord Hit = new("Hit", 1);

    /// <summary>The victim cannot leave for so many seconds. The skill's "DelayDecoration" shows by what.</summary>
    public static readonly TrickWord Hold = new("Hold", 1);

    /// <summary>Throws so many metres away; with less than nothing, to its feet.</summary>
    public static readonly TrickWord Throw = new("Throw", 1);

    /// <summary>It runs to the last circle.</summary>
    public static readonly TrickWord Rush = new("Rush", 0);

    /// <summary>It gets back such a share of its own life for each of its foes whom it strikes, and less for those who have outgrown it.</summary>
    public static readonly TrickWord Drink = new("Drink", 1);

    /// <summary>Others come: which monster, and how many.</summary>
    public static readonly TrickWord Call = new("Call", 2, Place.Nowhere);

    /// <summary>It gets back such a share of its own life.</summary>
    public static readonly TrickWord Mend = new("Mend", 1, Place.Nowhere);

    /// <summary>Whoever strikes it with a skill before puts it out.</summary>
    public static readonly TrickWord Falter = new("Falter", 0);

    /// <summary>Until then a shield stands before it: there blows hardly harm it, from elsewhere they count double.</summary>
    public static readonly TrickWord Shield = new("Shield", 0);

    /// <summary>The same so many times more, without a rest.</summary>
    public static readonly TrickWord Again = new("Again", 1);

    /// <summary>Another trick follows, without a rest.</summary>
    public static readonly TrickWord Then = new("Then", 1);

    /// <summary>Nothing: the skill's name is what it says, for as long as "DamageDelay".</summary>
    public static readonly TrickWord Say = new("Say", 0, Place.Nowhere);

    private readonly Place _place;

    private TrickWord(string name, int numbers, Place place = Place.Circle)
    {
        (Name, Numbers, _place) = (name, numbers, place);
        s_all.Add(name, this);
    }

    /// <summary>Where a trick with this word strikes: in the one circle that its row tells, or not.</summary>
    private enum Place { Circle, Elsewhere, Nowhere }

    public static IReadOnlyDictionary<string, TrickWord> All => s_all;

    public string Name { get; }

    /// <summary>How many stand in its brackets.</summary>
    public int Numbers { get; }

    /// <summary>Whether the ground glows before it.</summary>
    public static bool Strikes(string script) => !In(script).Any(static word => word._place == Place.Nowhere);

    /// <summary>Whether it strikes in one circle alone, around the monster or its prey.</summary>
    public static bool IsOneCircle(string script) => In(script).All(static word => word._place == Place.Circle);

    public bool IsIn(string script) => In(script).Contains(this);

    private static IEnumerable<TrickWord> In(string script) => script.Split('|').Select(static call => s_all.GetValueOrDefault(call.Split('(')[0].Trim())).OfType<TrickWord>();
}
