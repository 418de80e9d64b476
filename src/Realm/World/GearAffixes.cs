namespace Dawnmere.Realms.World;

/// <summary>Random extra attributes of dropped gear, shown as stars.</summary>
internal sealed class GearAffixes
{
    /// <summary>Possible numbers of affixes by quality. Common gear has none.</summary>
    public Dictionary<int, (int Count, int Weight)[]> Counts { get; } = [];

    /// <summary>Possible attributes by the position of the affix, beginning with 1.</summary>
    public Dictionary<int, (int Attribute, int Weight)[]> Choices { get; } = [];

    public Dictionary<int, ExAttrData> Attributes { get; } = [];

    /// <summary>Rolls affixes without repeating an attribute.</summary>
    public List<ExAttrData> Roll(int quality, Random random)
    {
        var affixes = new List<ExAttrData>();
        for (var left = PickWeighted(Counts.GetValueOrDefault(quality) ?? [], random); left > 0; left--)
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

    /// <summary>Picks a value by weight; 0 if the list is empty.</summary>
    private static int PickWeighted((int Value, int Weight)[] from, Random random)
    {
        var roll = random.Next(Math.Max(1, from.Sum(static one => one.Weight)));
        foreach (var (value, weight) in from)
        {
            roll -= weight;
            if (roll < 0)
                return value;
        }
        return 0;
    }
}
