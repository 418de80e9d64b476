namespace Dawnmere.Realms.World;

/// <summary>What a craftsman makes out of other things.</summary>
internal sealed record Recipe(int ID, Pile Result, List<Pile> Materials, int Coins, int Level);
