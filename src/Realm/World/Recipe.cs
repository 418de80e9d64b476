namespace Dawnmere.Realms.World;

/// <param name="ReplacedGear">The worn item that the new one replaces; 0 if none.</param>
internal sealed record Recipe(int ID, ItemStack Result, List<ItemStack> Materials, int Coins, int MinLevel, int ReplacedGear = 0);
