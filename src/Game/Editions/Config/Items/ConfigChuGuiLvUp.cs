namespace Dawnmere.Game;

/// <summary>A level of the cupboard in which soul artifacts stand.</summary>
[Table("HunQi/ChuGuiLvUP", "ChuGuiLvUP", SortedColumns = "Level")]
public sealed class ChuGuiLvUPVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Level;
    [Column] public int DaiBi_Exp; // from the level before
}

/// <summary>A level of the cupboard and the next one, each with all the experience up to it.</summary>
public sealed class ChuGuiLevelStruct
{
    public int curLevel, nextLevel, curExp, nextExp;
}

/// <summary>How the cupboard grows.</summary>
public static class ConfigChuGuiLvUp
{
    private static readonly Table<ChuGuiLvUPVo> Levels = new();

    public static int GetLevelByExp(int exp) => LevelAt(Fill(exp).Filled);

    /// <summary>The last level follows itself.</summary>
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

    /// <summary>What some experience buys above a level: the first of the levels and all of them, with their costs. When it is enough
    /// for none, the costs are those of the next level and of all that are allowed.</summary>
    /// <param name="maxLevel">How many levels are allowed.</param>
    public static void GetUpLevelNumByExpAndLevel(int exp, int curLevel, int maxLevel, out int upMin, out int upMax, out int upNeedExpMin, out int upNeedExpMax)
    {
        var costs = Levels.Rows.Where(row => row.Level > curLevel && row.Level - maxLevel <= curLevel).Select(static row => (long)row.DaiBi_Exp).ToList();
        var (bought, reached, _) = CellParser.CountFilledSteps(costs, exp);
        upMin = Math.Min(1, bought);
        upMax = bought;
        upNeedExpMin = (int)costs.FirstOrDefault();
        upNeedExpMax = (int)Math.Min(bought > 0 ? reached : costs.Sum(), int.MaxValue);
    }

    private static (int Filled, long Reached, long Next) Fill(int exp) => CellParser.CountFilledSteps(Levels.Rows.Select(static row => (long)row.DaiBi_Exp), exp);

    private static int LevelAt(int filled) => filled == 0 ? 0 : Levels.Rows[filled - 1].Level;
}

/// <summary>A place in the cupboard.</summary>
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

/// <summary>The places in the cupboard.</summary>
public static class ConfigCaoWeiSlotVO
{
    private static readonly Table<CaoWeiSlotVo> Places = new();

    public static CaoWeiSlotVo? GetCaoWeiSlotVOByID(int cupboardID) => Places.Find(cupboardID);
}
