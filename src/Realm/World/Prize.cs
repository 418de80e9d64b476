namespace Dawnmere.Realms.World;

/// <summary>One field of the prize wheel.</summary>
internal sealed record Prize(ItemStack Item, int Weight);
