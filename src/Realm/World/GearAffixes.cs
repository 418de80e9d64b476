namespace Dawnmere.Realms.World;

/// <summary>What fallen gear has beside the attributes of its kind: a few more, each a star, so that no two are alike.</summary>
internal sealed class GearAffixes
{
    /// <summary>How many, with their weights, by the grade of the gear. Common gear has no row and no star.</summary>
    public Dictionary<int, (int Count, int Weight)[]> Counts { get; } = [];

    /// <summary>What the first star can be, the second and so on, with their weights.</summary>
    public Dictionary<int, (int Attribute, int Weight)[]> Choices { get; } = [];

    public Dictionary<int, ExAttrData> Attributes { get; } = [];

    /// <summary>An attribute comes once at most.</summary>
    public List<ExAttrData> Roll(int grade, Random random)
    {
        var affixes = new List<ExAttrData>();
        for (var left = PickWeighted(Counts.GetValueOrDefault(grade) ?? [], random); left > 0; left--)
        {
            var choices = (Choices.GetValueOrDefault(affixes.Count + 1) ?? [])
                .Where(choice => Attributes.TryGetValue(choice.Attribute, out var one)
                    && !affixes.Exists(other => other.AttrID == one.AttrID)).ToArray();
            if (choices.Length == 0)
                break;
            affixes.Add(Attributes[PickWeighted(choices, random)]);
        }
        return affixes;
    }

    /// <summary>One of them by weight, 0 when there is none.</summary>
    private static int PickWeighted((int Value, int Weight)[] from, Random random)
    {
        var at = random.Next(Math.Max(1, from.Sum(static one => one.Weight)));
        return from.FirstOrDefault(one => (at -= one.Weight) < 0).Value;
    }
}
