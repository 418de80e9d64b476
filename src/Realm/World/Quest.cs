namespace Dawnmere.Realms.World;

/// <param name="QuestLine">0 for the main story.</param>
internal sealed record Quest(int ID, int QuestLine, int PreviousQuest, int MinLevel, int GiverNpc, int EnderNpc, Goal FirstGoal,
    Goal SecondGoal)
{
    public int Experience { get; init; }

    public int Coins { get; init; }

    public List<ItemStack> Items { get; init; } = [];

    public bool IsDone(TaskData task) => task.DoingTaskVal1 >= FirstGoal.Count && task.DoingTaskVal2 >= SecondGoal.Count;
}

/// <summary>One of up to two goals of a quest.</summary>
/// <param name="TargetID">A monster, NPC, lamp or plant. For a place: the effect shown there when it is found.</param>
/// <param name="Radius">A place is found within this distance, in cm.</param>
/// <param name="Count">0 if the goal is not used.</param>
internal readonly record struct Goal(int Kind, int TargetID, int Count, int MapCode, Position Position, int Radius)
{
    public const int Talk = 0, Defeat = 1, Bring = 2, Light = 8, Find = 11;

    /// <summary>Whether the goal asks for a plant, or for an item that a monster carries.</summary>
    public bool IsToGather(int monsterID) => Kind == Bring && TargetID == monsterID;
}
