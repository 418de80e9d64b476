namespace Dawnmere.Protocol;

/// <summary>What the realm decides about goods, and the client tells beforehand.</summary>
public static class GoodsRules
{
    public const int Companion = 10, Shield = 18, Weapon = 19;

    private const int Guardian = 9, FirstWeapon = 11, LastWeapon = 21, FirstOther = 100;

    /// <summary>Where goods of a category are worn: of each place one has one. All weapons share one; null is worn nowhere.</summary>
    public static int? EquipSlotOf(int category) => category switch
    {
        Shield => Shield,
        _ when IsWeapon(category) => Weapon,
        Guardian => Companion,
        < FirstOther => category,
        _ => null,
    };

    /// <summary>Weapons, and the shield among them.</summary>
    public static bool IsWeapon(int category) => category is >= FirstWeapon and <= LastWeapon;

    /// <summary>What a villager gives for one.</summary>
    /// <param name="price">What it costs new.</param>
    public static int SellPriceOf(int price) => Math.Max(1, price / 4);
}
