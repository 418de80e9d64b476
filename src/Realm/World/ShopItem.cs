namespace Dawnmere.Realms.World;

internal sealed record ShopItem(int ID, int Shop, ItemStack Stack, int Price);

/// <param name="Shop">0 if the NPC sells nothing.</param>
/// <param name="Window">The window that the NPC opens.</param>
internal readonly record struct NpcService(int Shop, int Window)
{
    private const int StorageWindow = 273, CraftingWindow = 125;

    public bool IsStorekeeper => Window == StorageWindow;

    public bool IsCraftsman => Window == CraftingWindow;
}
