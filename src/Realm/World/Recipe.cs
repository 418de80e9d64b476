namespace Dawnmere.Realms.World;

/// <summary>What a craftsman makes out of other things.</summary>
/// <param name="ReplacedGear">What the hero wears and the new piece takes the place of; 0 for none.</param>
internal sealed record Recipe(int ID, ItemStack Result, List<ItemStack> Materials, int Coins, int MinLevel, int ReplacedGear = 0);
