namespace Dawnmere.Realms.World;

/// <summary>Features that are unlocked by level. The values are the IDs of their windows.</summary>
internal enum Feature { RedEnvelopes = 98, Rewards = 124, PrizeWheel = 227, Medals = 290 }
