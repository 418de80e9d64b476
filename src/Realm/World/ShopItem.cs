namespace Dawnmere.Realms.World;

/// <summary>What stands on a counter, and what one pays for it.</summary>
internal sealed record ShopItem(int ID, int Shop, ItemStack Stack, int Price);

/// <summary>What a villager does for a living.</summary>
/// <param name="Shop">0 for those who sell nothing.</param>
/// <param name="Window">The window that he opens for roles.</param>
internal readonly record struct NpcService(int Shop, int Window)
{
    private const int StorageWindow = 273, CraftingWindow = 125;

    public bool IsStorekeeper => Window == StorageWindow;

    public bool IsCraftsman => Window == CraftingWindow;
}
