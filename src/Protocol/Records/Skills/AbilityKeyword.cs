namespace Dawnmere.Protocol;

/// <summary>Keywords for special abilities of monsters, as in "Rush()|Crush(0.5)" in the column "MagicScripts" of Magics.xml. The builder
/// rejects unknown keywords, MonsterAbilities on the server executes them, and the client uses them for its warnings.</summary>
public sealed class AbilityKeyword
{
    private static readonly Dictionary<string, AbilityKeyword> _all = [];

    /// <summary>A row of circles through the target. The parameter is its length in cm.</summary>
    public static readonly AbilityKeyword Lane = new("Lane", 1, HitArea.OtherShape);

    /// <summary>A circle under each hero in range.</summary>
    public static readonly AbilityKeyword EachHero = new("Each", 0, HitArea.OtherShape);

    /// <summary>A ring of circles around the monster, with a safe area inside. The parameter is its radius in cm.</summary>
    public static readonly AbilityKeyword Ring = new("Ring", 1, HitArea.OtherShape);

    /// <summary>Deals a share of the victim's maximum life as damage.</summary>
    public static readonly AbilityKeyword PercentDamage = new("Crush", 1);

    /// <summary>Deals the damage of a basic attack, multiplied by the parameter.</summary>
    public static readonly AbilityKeyword Hit = new("Hit", 1);

    /// <summary>Stuns the victim. The parameter is the duration in seconds. Meanwhile the effect in the column "DelayDecoration" is
    /// shown.</summary>
    public static readonly AbilityKeyword Stun = new("Hold", 1);

    /// <summary>Knocks the victim back by the parameter in metres. A negative number pulls it to the monster.</summary>
    public static readonly AbilityKeyword Knockback = new("Throw", 1);

    /// <summary>The monster runs to the last circle.</summary>
    public static readonly AbilityKeyword Rush = new("Rush", 0);

    /// <summary>Heals the monster for each opponent that it hits, by up to a share of its maximum life. Heroes of a higher level heal it
    /// less.</summary>
    public static readonly AbilityKeyword DrainLife = new("Drink", 1);

    /// <summary>Summons minions. The parameters are their monster ID and number.</summary>
    public static readonly AbilityKeyword Summon = new("Call", 2, HitArea.None);

    /// <summary>Heals the monster by a share of its maximum life.</summary>
    public static readonly AbilityKeyword HealSelf = new("Mend", 1, HitArea.None);

    /// <summary>The ability is interrupted if a skill that costs magic hits the monster before the ability lands.</summary>
    public static readonly AbilityKeyword Interruptible = new("Falter", 0);

    /// <summary>Until the ability lands, a shield in front of the monster blocks most damage. Attacks from other sides deal double
    /// damage.</summary>
    public static readonly AbilityKeyword Shield = new("Shield", 0);

    /// <summary>Repeats the ability this number of times without a pause.</summary>
    public static readonly AbilityKeyword Repeat = new("Again", 1);

    /// <summary>Starts another ability without a pause. The parameter is its ID.</summary>
    public static readonly AbilityKeyword FollowUp = new("Then", 1);

    /// <summary>The monster says the name of the skill instead of attacking. The text is shown for the time in the column
    /// "DamageDelay".</summary>
    public static readonly AbilityKeyword Speech = new("Say", 0, HitArea.None);

    private readonly HitArea _hitArea;

    private AbilityKeyword(string name, int parameterCount, HitArea hitArea = HitArea.Circle)
    {
        Name = name;
        ParameterCount = parameterCount;
        _hitArea = hitArea;
        _all.Add(name, this);
    }

    /// <summary>The area that an ability with this keyword hits.</summary>
    private enum HitArea { Circle, OtherShape, None }

    public static IReadOnlyDictionary<string, AbilityKeyword> All => _all;

    public string Name { get; }

    public int ParameterCount { get; }

    /// <summary>Whether a telegraph shows the area that the ability will hit.</summary>
    public static bool HasTelegraph(string script) => !KeywordsOf(script).Any(static word => word._hitArea == HitArea.None);

    /// <summary>Whether the ability hits a single circle around the monster or its target.</summary>
    public static bool HitsSingleCircle(string script) => KeywordsOf(script).All(static word => word._hitArea == HitArea.Circle);

    public bool IsUsedBy(string script) => KeywordsOf(script).Contains(this);

    private static IEnumerable<AbilityKeyword> KeywordsOf(string script) =>
        script.Split('|').Select(static call => _all.GetValueOrDefault(call.Split('(')[0].Trim())).OfType<AbilityKeyword>();
}
