namespace Dawnmere.Protocol;

/// <summary>Keywords for the special abilities of monsters, in the column "MagicScripts" of "Magics.xml": "Rush()|Crush(0.5)". The builder
/// rejects all others, the server executes them (MonsterAbilities), and the client finds out from them whether there is a
/// telegraph.</summary>
public sealed class AbilityKeyword
{
    private static readonly Dictionary<string, AbilityKeyword> _all = [];

    /// <summary>A row of circles through the target; its length in cm.</summary>
    public static readonly AbilityKeyword Lane = new("Lane", 1, HitArea.OtherShape);

    /// <summary>A circle under each hero in range.</summary>
    public static readonly AbilityKeyword EachHero = new("Each", 0, HitArea.OtherShape);

    /// <summary>A ring of circles around the monster; its radius in cm. At the monster's feet heroes are safe.</summary>
    public static readonly AbilityKeyword Ring = new("Ring", 1, HitArea.OtherShape);

    /// <summary>Takes this share of the victim's maximum life.</summary>
    public static readonly AbilityKeyword PercentDamage = new("Crush", 1);

    /// <summary>Deals the damage of a basic attack, multiplied by this factor.</summary>
    public static readonly AbilityKeyword Hit = new("Hit", 1);

    /// <summary>Stuns the victim for this number of seconds. The skill's "DelayDecoration" is shown meanwhile.</summary>
    public static readonly AbilityKeyword Stun = new("Hold", 1);

    /// <summary>Throws the victim this number of metres away. A negative number pulls it to the monster's feet.</summary>
    public static readonly AbilityKeyword Knockback = new("Throw", 1);

    /// <summary>The monster runs to the last circle.</summary>
    public static readonly AbilityKeyword Rush = new("Rush", 0);

    /// <summary>The monster gains this share of its maximum life for each opponent that it hits, and less for heroes of a higher
    /// level.</summary>
    public static readonly AbilityKeyword DrainLife = new("Drink", 1);

    /// <summary>Summons other monsters: their ID and number.</summary>
    public static readonly AbilityKeyword Summon = new("Call", 2, HitArea.None);

    /// <summary>The monster heals itself by this share of its maximum life.</summary>
    public static readonly AbilityKeyword HealSelf = new("Mend", 1, HitArea.None);

    /// <summary>A skill that hits the monster before interrupts the ability.</summary>
    public static readonly AbilityKeyword Interruptible = new("Falter", 0);

    /// <summary>Until the ability lands, a shield in front of the monster blocks most damage. Attacks from other sides deal double
    /// damage.</summary>
    public static readonly AbilityKeyword Shield = new("Shield", 0);

    /// <summary>Repeats the ability this number of times, without a pause.</summary>
    public static readonly AbilityKeyword Repeat = new("Again", 1);

    /// <summary>Starts another ability afterwards, without a pause; its ID.</summary>
    public static readonly AbilityKeyword FollowUp = new("Then", 1);

    /// <summary>No attack. The monster says the skill's name, for as long as "DamageDelay".</summary>
    public static readonly AbilityKeyword Speech = new("Say", 0, HitArea.None);

    private readonly HitArea _hitArea;

    private AbilityKeyword(string name, int numbers, HitArea place = HitArea.Circle)
    {
        Name = name;
        ParameterCount = numbers;
        _hitArea = place;
        _all.Add(name, this);
    }

    /// <summary>Where an ability with this keyword hits: in a single circle, in another shape, or nowhere.</summary>
    private enum HitArea { Circle, OtherShape, None }

    public static IReadOnlyDictionary<string, AbilityKeyword> All => _all;

    public string Name { get; }

    /// <summary>How many parameters the keyword has.</summary>
    public int ParameterCount { get; }

    /// <summary>Whether a telegraph shows where the ability will hit.</summary>
    public static bool HasTelegraph(string script) => !KeywordsOf(script).Any(static word => word._hitArea == HitArea.None);

    /// <summary>Whether the ability hits in a single circle, around the monster or its target.</summary>
    public static bool HitsSingleCircle(string script) => KeywordsOf(script).All(static word => word._hitArea == HitArea.Circle);

    public bool IsUsedBy(string script) => KeywordsOf(script).Contains(this);

    private static IEnumerable<AbilityKeyword> KeywordsOf(string script) =>
        script.Split('|').Select(static call => _all.GetValueOrDefault(call.Split('(')[0].Trim())).OfType<AbilityKeyword>();
}
