namespace Dawnmere.Game;

/// <summary>An upgrade step for a type of crystal.</summary>
[Table("JingShiLvUp", "JingShiLvUP", Key = "TypeID Rank Level", SortedColumns = "TypeID Rank Level")]
public sealed class JingShiLvUPVo : XmlRow
{
    [Column] public int ID;
    [Column] public int TypeID;
    [Column] public int Level;
    [Column] public int Rank;
    [Column] public int Exp; // experience from the previous step
}

/// <summary>The current and the next crystal level, each with its total experience.</summary>
public sealed class JingShiLvUpStruct
{
    public int curLevel = -1, curLvExp = -1;
    public int nextLevel, nextLvlExp;
}

/// <summary>Upgrade steps of crystals, by type and rank.</summary>
public static class ConfigJingShiLvUp
{
    private static readonly Table<JingShiLvUPVo> Steps = new();

    /// <summary>Returns the experience for the first step, or -1 if the crystal cannot be upgraded.</summary>
    public static int GetJingShiExpByTypeIdRank(int typeId, int rank) => Find(typeId, rank) is { } steps ? steps[0].Exp : -1;

    /// <summary>Returns the level, 0 below the first one, or -1 if the crystal cannot be upgraded.</summary>
    public static int GetJingShiLevelByTypeIDAndExp(int typeId, int rank, int exp)
    {
        if (Find(typeId, rank) is not { } steps)
            return -1;
        var (filled, _, _) = CellParser.CountFilledSteps(steps.Select(static step => (long)step.Exp), exp);
        return filled == 0 ? 0 : steps[filled - 1].Level;
    }

    /// <summary>Returns the current and the next level. The current one is -1 below the first level. Both are equal at the last
    /// level.</summary>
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
