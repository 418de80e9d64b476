namespace Dawnmere.Game;

/// <summary>What a task requires, with the numbers in its table. Some numbers are missing.</summary>
internal static class TaskTargets
{
    public const int Talk = 0, Kill = 1, KillForDrop = 2, Nowhere = 4, Gather = 8, GoTo = 11, CountOnly = 20, AnyPlace = 50, Dungeon = 51;

    // What a target is.
    public const int Monster = 2, Npc = 3, Place = 11;
}
