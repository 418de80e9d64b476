namespace Dawnmere.Game;

/// <summary>A boss that a guild can summon when it holds enough territories.</summary>
[Table("LingDiBoss", "LingDiBoss", SortedColumns = "LingDiNeed")]
public sealed class LingDiBossVO : XmlRow
{
    [Column] public int ID;
    [Column] public int LingDiNeed; // required number of territories
    [Column("LingDiNeed_Top")] public int lingDiNeed2;
    [Column, ForeignKey("FuBen")] public int FuBenID;
    [Column] public int CallNum;
    [Column] public int OtherCallNum;
    [Column("OtherCallCost", IsReadByRow = true), Tuple("kind,cost")] public int OtherCallCostType;
    public int OtherCallCostValue;
    [Column] public int Px;
    [Column] public int Py;
    [Column] public int Pz;
    [Column] public int Rx;
    [Column] public int Ry;
    [Column] public int Rz;
    [Column] public float Scale;
    [Column] public string ViewReward = "";
    [Column] public int ZhanLi;
    [Column] public string HotExtended = "";
    [Column("BOSS"), ForeignKey("Monsters")] public int BOSSID;

    protected override void Complete(XElement element) =>
        (OtherCallCostType, OtherCallCostValue) = CellParser.ParsePair(element.GetAttributeStr("OtherCallCost"));
}

/// <summary>Territory bosses, the easiest first.</summary>
public static class ConfigLingDiBoss
{
    private static readonly Table<LingDiBossVO> Bosses = new();

    public static LingDiBossVO? GetLingDiBossVOByIndex(int index) => Bosses.Rows.ElementAtOrDefault(index);

    /// <summary>Returns the index of the strongest boss that is available with this number of territories, or 0 if none is.</summary>
    public static int GetCurrentIndexByLingDiNum(int num) => Math.Max(0, Bosses.Rows.TakeWhile(row => num >= row.LingDiNeed).Count() - 1);

    public static int GetLingDiBossNum() => Bosses.Rows.Count;
}
