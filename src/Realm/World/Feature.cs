namespace Dawnmere.Realms.World;

/// <summary>What one may do from a level on, by the number of its window.</summary>
internal enum Feature { RedEnvelopes = 98, Rewards = 124, PrizeWheel = 227, Medals = 290 }
