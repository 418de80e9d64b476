namespace Dawnmere.Realms.World;

/// <summary>What the wheel may stop at.</summary>
/// <param name="Weight">Parts of the sum of all chances.</param>
internal sealed record Prize(ItemStack Item, int Weight);
