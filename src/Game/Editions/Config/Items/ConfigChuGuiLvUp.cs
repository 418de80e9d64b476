namespace Dawnmere.Game;

/// <summary>A level of the cabinet for soul artifacts.</summary>
[Table("HunQi/ChuGuiLvUP", "ChuGuiLvUP", SortedColumns = "Level")]
public sealed class ChuGuiLvUPVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Level;
    [Column] public int DaiBi_Exp; // experience from the previous level
}

/// <summary>The current and the next cabinet level, each with its total experience.</summary>
public sealed class ChuGuiLevelStruct
{
    public int curLevel, nextLevel, curExp, nextExp;
}

/// <summary>Levels of the cabinet for soul artifacts.</summary>
public static class ConfigChuGuiLvUp
{
    private static readonly Table<ChuGuiLvUPVo> Levels = new();

    public static int GetLevelByExp(int exp) => LevelAt(Fill(exp).Filled);

    /// <summary>Returns the current and the next level. They are equal at the last level.</summary>
    public static void GetCurLevelAndNextLevelByExp(out ChuGuiLevelStruct chuGuiLevel, int exp)
    {
        var (filled, reached, next) = Fill(exp);
        chuGuiLevel = new ChuGuiLevelStruct
        {
            curLevel = LevelAt(filled),
            nextLevel = LevelAt(Math.Min(filled + 1, Levels.Rows.Count)),
            curExp = (int)Math.Min(reached, int.MaxValue),
            nextExp = (int)Math.Min(next, int.MaxValue),
        };
    }

    /// <summary>Returns how many levels the experience buys, and their cost. If it buys none, returns the cost of the next level and of all
    /// allowed levels.</summary>
    /// <param name="maxLevel">Number of levels allowed.</param>
    public static void GetUpLevelNumByExpAndLevel(int exp, int curLevel, int maxLevel, out int upMin, out int upMax, out int upNeedExpMin,
        out int upNeedExpMax)
    {
        var costs = Levels.Rows.Where(row => row.Level > curLevel && row.Level - maxLevel <= curLevel)
            .Select(static row => (long)row.DaiBi_Exp).ToList();
        var (bought, reached, _) = CellParser.CountFilledSteps(costs, exp);
        upMin = Math.Min(1, bought);
        upMax = bought;
        upNeedExpMin = (int)costs.FirstOrDefault();
        upNeedExpMax = (int)Math.Min(bought > 0 ? reached : costs.Sum(), int.MaxValue);
    }

    private static (int Filled, long Reached, long Next) Fill(int exp) =>
        CellParser.CountFilledSteps(Levels.Rows.Select(static row => (long)row.DaiBi_Exp), exp);

    private static int LevelAt(int filled) => filled == 0 ? 0 : Levels.Rows[filled - 1].Level;
}

/// <summary>A slot in the cabinet.</summary>
[Table("HunQi/CaoWeiSlot", "CaoWeiSlot", Key = "CaoWeiID")]
public sealed class CaoWeiSlotVo : XmlRow
{
    [Column] public int ID;
    [Column] public int CaoWeiID;
    [Column(DefaultNumber = 0)] public int Requirements;
    [Column] public string Text = "";
    [Column] public string XianShi = "";
    [Column] public string HotExtended = "";

    protected internal override void Complete() => Requirements = Math.Max(0, Requirements);
}

/// <summary>Slots in the cabinet.</summary>
public static class ConfigCaoWeiSlotVO
{
    private static readonly Table<CaoWeiSlotVo> Places = new();

    public static CaoWeiSlotVo? GetCaoWeiSlotVOByID(int cupboardID) => Places.Find(cupboardID);
}
