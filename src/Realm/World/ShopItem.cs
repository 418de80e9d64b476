namespace Dawnmere.Realms.World;

/// <summary>What stands on a counter, and what one pays for it.</summary>
internal sealed record ShopItem(int ID, int Counter, ItemStack Pile, int Price);

/// <summary>What a villager does for a living.</summary>
/// <param name="Counter">0 for those who sell nothing.</param>
/// <param name="Window">The window that he opens for roles.</param>
internal readonly record struct NpcService(int Counter, int Window)
{
    private const int Store = 273, Craft = 125;

    public bool KeepsStore => Window == Store;

    public bool IsCraftsman => Window == Craft;
}
