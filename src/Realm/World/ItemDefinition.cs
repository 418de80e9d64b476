using System.Text.Json.Serialization;

namespace Dawnmere.Realms.World;

internal sealed record ItemDefinition(int ID, int Category)
{
    public const int Coins = 5001, Diamonds = 5002, Renown = 5003;

    private const int MountCategory = 450;

    /// <summary>Index in <see cref="Attributes"/>.</summary>
    private const int MoveSpeed = 2;

    public int StackSize { get; init; } = 1;

    public int RequiredLevel { get; init; }

    /// <summary>0 for common items.</summary>
    public int Quality { get; init; }

    /// <summary>The occupation that can use the item; -1 for all.</summary>
    public int Occupation { get; init; } = -1;

    /// <summary>The sex that can use the item; -1 for both.</summary>
    public int Sex { get; init; } = -1;

    public int Price { get; init; }

    public bool CanBeSold { get; init; }

    /// <summary>What NPCs pay for one.</summary>
    public int SellPrice => GoodsRules.SellPriceOf(Price);

    /// <summary>Bonuses of worn gear by attribute index.</summary>
    public double[] Attributes { get; init; } = [];

    public List<Effect> Effects { get; init; } = [];

    public TimeSpan Cooldown { get; init; }

    public bool IsMount => Category == MountCategory;

    /// <summary>How much faster a hero is on this mount than on foot: 0.1 for 10 %.</summary>
    public double SpeedBonus => IsMount ? Attributes.ElementAtOrDefault(MoveSpeed) : 0;

    /// <summary>The ID of the pet that the item summons; 0 if none.</summary>
    public int PetKind => Effects is [{ Name: "Pet", Values: [var kind] }] ? (int)kind : 0;

    public bool IsGear => EquipSlot != null;

    /// <summary>True for gear, mounts and the like.</summary>
    public bool IsUnstackable => StackSize == 1 && ID is not (Coins or Diamonds or Renown);

    /// <summary>Null if it cannot be worn.</summary>
    public int? EquipSlot => GoodsRules.EquipSlotOf(Category);

    public bool IsUsableBy(RoleData role) => (Occupation < 0 || Occupation == role.Occupation) && (Sex < 0 || Sex == role.RoleSex);
}

/// <summary>A bonus for wearing several pieces of one quality.</summary>
internal sealed record GearSet(int Quality, int Effect, int PieceCount, int Attribute, double Value);

/// <summary>A number of equal items.</summary>
internal readonly record struct ItemStack(int ItemID, int Count, int Binding)
{
    /// <summary>Extra attributes of gear; null if it has none.</summary>
    public List<ExAttrData>? Affixes { get; init; }

    /// <summary>The dropped item or corpse from which the winner may still take the items; 0 if none. Not saved, because dropped items and
    /// corpses end with the server.</summary>
    [JsonIgnore]
    public int ContainerID { get; init; }

    /// <summary>Whether the player knows that the items wait for room in his bag.</summary>
    [JsonIgnore]
    public bool IsOwnerNotified { get; init; }

    /// <summary>Reads "item,count,bound|…".</summary>
    public static List<ItemStack> Parse(string text)
    {
        var entries = text.Split('|', StringSplitOptions.RemoveEmptyEntries);
        return [.. entries.Select(static entry => Array.ConvertAll(entry.Split(','), int.Parse))
            .Select(static part => new ItemStack(part[0], part[1], part.ElementAtOrDefault(2)))];
    }
}
