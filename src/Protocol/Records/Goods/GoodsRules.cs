namespace Dawnmere.Protocol;

/// <summary>Rules for items that the server decides and the client knows in advance.</summary>
public static class GoodsRules
{
    public const int Companion = 10, Shield = 18, Weapon = 19;

    private const int GuardianCategory = 9, FirstWeaponCategory = 11, LastWeaponCategory = 21, FirstUnwearableCategory = 100;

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
    /// <param name="price">What the item costs new.</param>
    public static int SellPriceOf(int price) => Math.Max(1, price / 4);
}
