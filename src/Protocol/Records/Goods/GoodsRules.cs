namespace Dawnmere.Protocol;

/// <summary>Item rules that client and server share.</summary>
public static class GoodsRules
{
    /// <summary>Equipment slots with special rules. Other slots have the number of their item category.</summary>
    public const int Companion = 10, Shield = 18, Weapon = 19;

    private const int GuardianCategory = 9;
    private const int FirstWeaponCategory = 11, LastWeaponCategory = 21;
    private const int FirstUnwearableCategory = 100;

    /// <summary>Returns the equipment slot of a category; null if it cannot be worn. All weapons share one slot.</summary>
    public static int? EquipSlotOf(int category) => category switch
    {
        Shield => Shield,
        _ when IsWeapon(category) => Weapon,
        GuardianCategory => Companion,
        < FirstUnwearableCategory => category,
        _ => null,
    };

    /// <summary>Whether items of a category are held in the hands: weapons and shields.</summary>
    public static bool IsWeapon(int category) => category is >= FirstWeaponCategory and <= LastWeaponCategory;

    /// <summary>Returns what an NPC pays for one item.</summary>
    /// <param name="price">The purchase price of a new item.</param>
    public static int SellPriceOf(int price) => Math.Max(1, price / 4);
}
