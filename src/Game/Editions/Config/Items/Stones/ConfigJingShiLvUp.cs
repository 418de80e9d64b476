namespace Dawnmere.Game;

/// <summary>A step in the growth of a kind of crystals.</summary>
[Table("JingShiLvUp", "JingShiLvUP", Key = "TypeID Rank Level", SortedColumns = "TypeID Rank Level")]
public sealed class JingShiLvUPVo : XmlRow
{
    [Column] public int ID;
    [Column] public int TypeID;
    [Column] public int Level;
    [Column] public int Rank;
    [Column] public int Exp; // from the step before
}

/// <summary>A level of a crystal and the next one, each with all the experience up to it.</summary>
public sealed class JingShiLvUpStruct
{
    public int curLevel = -1, curLvExp = -1;
    public int nextLevel, nextLvlExp;
}

/// <summary>How crystals grow, by their type and rank.</summary>
public static class ConfigJingShiLvUp
{
    private static readonly Table<JingShiLvUPVo> Steps = new();

    /// <summary>The first step, or -1 for a kind that does not grow.</summary>
    public static int GetJingShiExpByTypeIdRank(int typeId, int rank) => Find(typeId, rank) is { } steps ? steps[0].Exp : -1;

    /// <summary>0 below the first level, -1 for a kind that does not grow.</summary>
    public static int GetJingShiLevelByTypeIDAndExp(int typeId, int rank, int exp)
    {
        if (Find(typeId, rank) is not { } steps)
            return -1;
        var (filled, _, _) = CellParser.CountFilledSteps(steps.Select(static step => (long)step.Exp), exp);
        return filled == 0 ? 0 : steps[filled - 1].Level;
    }

    /// <summary>Below the first level the current one is -1; the last level follows itself.</summary>
    public static void GetJingShiCurLvlAndNextLvl(int typeId, int rank, int exp, out JingShiLvUpStruct jingshiStruct)
    {
        jingshiStruct = new JingShiLvUpStruct();
        if (Find(typeId, rank) is not { } steps)
            return;
        var (filled, reached, next) = CellParser.CountFilledSteps(steps.Select(static step => (long)step.Exp), exp);
        if (filled > 0)
            (jingshiStruct.curLevel, jingshiStruct.curLvExp) = (steps[filled - 1].Level, Whole(reached));
        (jingshiStruct.nextLevel, jingshiStruct.nextLvlExp) = (steps[Math.Min(filled, steps.Count - 1)].Level, Whole(next));

        static int Whole(long experience) => (int)Math.Min(experience, int.MaxValue);
    }

    private static List<JingShiLvUPVo>? Find(int type, int rank)
    {
        if (Steps.GroupBy(static row => (row.TypeID, row.Rank)).TryGetValue((type, rank), out var steps))
            return steps;
        OBDebug.Log($"在Config/JingShiLvUp.xml里找不到 typeID = {type}| rank = {rank}的配置");
        return null;
    }
}
