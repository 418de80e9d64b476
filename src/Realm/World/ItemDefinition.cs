using System.Text.Json.Serialization;

namespace Dawnmere.Realms.World;

/// <summary>What lies in bags, lands on the ground or is worn.</summary>
internal sealed record ItemDefinition(int ID, int Category)
{
    public const int Coins = 5001, Diamonds = 5002, Renown = 5003;

    private const int Mount = 450;

    /// <summary>How many lie in one slot.</summary>
    public int StackSize { get; init; } = 1;

    public int RequiredLevel { get; init; }

    /// <summary>0 for common ones.</summary>
    public int Quality { get; init; }

    /// <summary>-1 for all; so is the sex.</summary>
    public int Occupation { get; init; } = -1;

    public int Sex { get; init; } = -1;

    public int Price { get; init; }

    public bool CanBeSold { get; init; }

    /// <summary>What a villager gives for one.</summary>
    public int SellPrice => GoodsRules.UsedPrice(Price);

    /// <summary>What it gives to its wearer, each value in the place of its attribute.</summary>
    public double[] Attributes { get; init; } = [];

    /// <summary>What happens when it is used.</summary>
    public List<Effect> Effects { get; init; } = [];

    public TimeSpan Cooldown { get; init; }

    public bool IsMount => Category == Mount;

    /// <summary>The pet that it calls, 0 for none.</summary>
    public int PetKind => Effects is [{ Name: "Pet", Values: [var kind] }] ? (int)kind : 0;

    public bool IsGear => EquipSlot != null;

    /// <summary>Gear, mounts and the like: what does not lie in piles.</summary>
    public bool IsUnstackable => StackSize == 1 && ID is not (Coins or Diamonds or Renown);

    /// <summary>Things with the same number take the same place on the body; null is worn nowhere.</summary>
    public int? EquipSlot => GoodsRules.PlaceOf(Category);

    public bool IsUsableBy(RoleData role) => (Occupation < 0 || Occupation == role.Occupation) && (Sex < 0 || Sex == role.RoleSex);
}

/// <summary>What gear of one grade is worth more when so many pieces of it are worn together.</summary>
internal sealed record GearSet(int Quality, int Effect, int PieceCount, int Attribute, double Value);

/// <summary>So many of a thing.</summary>
internal readonly record struct ItemStack([property: JsonPropertyName("Thing")] int ItemID, int Count, int Binding)
{
    /// <summary>What a piece of gear has beside the attributes of its kind; null for what did not fall from anybody.</summary>
    [JsonPropertyName("Stars")]
    public List<ExAttrData>? Affixes { get; init; }

    /// <summary>The number of the pack or the body where whoever has won it may still take it. It ends with the realm.</summary>
    [JsonIgnore]
    public int ContainerID { get; init; }

    /// <summary>Its owner knows that it waits for room in his bag.</summary>
    [JsonIgnore]
    public bool IsOwnerNotified { get; init; }

    /// <summary>Reads "thing,count,bound|…".</summary>
    public static List<ItemStack> Parse(string text) => [.. text.Split('|', StringSplitOptions.RemoveEmptyEntries)
        .Select(static part => Array.ConvertAll(part.Split(','), int.Parse))
            .Select(static part => new ItemStack(part[0], part[1], part.ElementAtOrDefault(2)))];
}
