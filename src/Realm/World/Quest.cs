namespace Dawnmere.Realms.World;

/// <summary>What somebody on the map wants done.</summary>
internal sealed record Quest(int ID, int Line, int PreviousQuest, int MinLevel, int GiverNpc, int EnderNpc, Goal FirstGoal, Goal SecondGoal)
{
    public int Experience { get; init; }

    public int Coins { get; init; }

    public List<ItemStack> Goods { get; init; } = [];

    public bool IsDone(TaskData task) => task.DoingTaskVal1 >= FirstGoal.Count && task.DoingTaskVal2 >= SecondGoal.Count;
}

/// <summary>One of the two things that a quest can ask for.</summary>
/// <param name="TargetID">Monster, villager, lamp or gather point; of a place, what is seen there once it is found.</param>
/// <param name="Radius">Whoever is so near has found the place.</param>
/// <param name="Count">0 when nothing is asked.</param>
internal readonly record struct Goal(int Kind, int TargetID, int Count, int MapCode, Position Position, int Radius)
{
    public const int Talk = 0, Defeat = 1, Bring = 2, Light = 8, Find = 11;

    /// <summary>Something is to be gathered, or taken from somebody.</summary>
    public bool IsToGather(int monsterID) => Kind == Bring && TargetID == monsterID;
}
