namespace Dawnmere.Realms.World;

/// <summary>What one may do from a level on, by the number of its window.</summary>
internal enum Function { Envelopes = 98, Presents = 124, Wheel = 227, Medals = 290 }
