/*
 * Loads the territories that guilds fight for and answers lookups by territory and by map. Plain
 * columns are filled from the table, while Complete splits the map list and the position cells
 * into typed fields. ConfigLingDiZhan then searches these finished rows, so its map check depends
 * on the codes that Complete has stored.
 */
namespace Dawnmere.Game;

/// <summary>A territory that guilds fight for.</summary>
[Table("LingDiZhan", "LingDiZhan")]
public sealed class LingDiZhanVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string TuBiao = "";
    [Column(IsReadByRow = true), ForeignKey("Settings")] public string[] MapID = [];
    [Column] public int YinJi_MID;
    [Column] public int HuZhu1_MID;
    [Column] public int HuZhu2_MID;

    /// <summary>
    /// One "map,x,y" cell fills three fields. The attributes sit on the map code alone, and
    /// Complete sets it together with the X and Y declared below; the other positions follow the
    /// same pattern.
    /// </summary>
    [Column("YinJi_Pos", IsReadByRow = true), ForeignKey("Settings", IsFirstOfEntry = true), Tuple("map,x,y")] public int YinJiMapCode;
    public int YinJiX, YinJiY;
    [Column("HuZhu1_Pos", IsReadByRow = true), ForeignKey("Settings", IsFirstOfEntry = true), Tuple("map,x,y")] public int HuZhuAMapCode;
    public int HuZhuAX, HuZhuAY;
    [Column("HuZhu2_Pos", IsReadByRow = true), ForeignKey("Settings", IsFirstOfEntry = true), Tuple("map,x,y")] public int HuZhuBMapCode;
    public int HuZhuBX, HuZhuBY;
    [Column("Deffence_Relife", IsReadByRow = true), ForeignKey("Settings", IsFirstOfEntry = true),
        Tuple("map,x,y")]
    public int DefRelifeMapCode;
    public int DefRelifeX, DefRelifeY;
    [Column("Attack_Relife1", IsReadByRow = true), ForeignKey("Settings", IsFirstOfEntry = true),
        Tuple("map,x,y")]
    public int AttackRelife1MapCode;
    public int AttackRelife1X, AttackRelife1Y;
    [Column("Attack_Relife2", IsReadByRow = true), ForeignKey("Settings", IsFirstOfEntry = true),
        Tuple("map,x,y")]
    public int AttackRelife2MapCode;
    public int AttackRelife2X, AttackRelife2Y;

    [Column] public string HotExtended = "";
    [Column("DayReward")] public string[] DayRewardSets = [];

    /// <summary>
    /// Place needs at least three parts and ignores further ones: "12,340,560" gives map 12, x 340
    /// and y 560, while "12,340" gives 0 for all three fields.
    /// </summary>
    protected override void Complete(XElement element)
    {
        MapID = element.GetAttributeStr("MapID").Split(',');
        (YinJiMapCode, YinJiX, YinJiY) = Place("YinJi_Pos");
        (HuZhuAMapCode, HuZhuAX, HuZhuAY) = Place("HuZhu1_Pos");
        (HuZhuBMapCode, HuZhuBX, HuZhuBY) = Place("HuZhu2_Pos");
        (DefRelifeMapCode, DefRelifeX, DefRelifeY) = Place("Deffence_Relife");
        (AttackRelife1MapCode, AttackRelife1X, AttackRelife1Y) = Place("Attack_Relife1");
        (AttackRelife2MapCode, AttackRelife2X, AttackRelife2Y) = Place("Attack_Relife2");

        (int, int, int) Place(string column) => element.GetAttributeStr(column).Split(',') is [var map, var x, var y, ..]
            ? (ConvertExt.SafeConvertToInt32(map), ConvertExt.SafeConvertToInt32(x), ConvertExt.SafeConvertToInt32(y))
            : default;
    }
}

/// <summary>Territories that guilds fight for.</summary>
public static class ConfigLingDiZhan
{
    private static readonly Table<LingDiZhanVO> Territories = new();

    public static LingDiZhanVO? GetLingDiZhanVOByLingID(int id) => Territories.Find(id);

    /// <summary>
    /// Compares the code with the maps of the YinJi and HuZhu positions only. The MapID list and
    /// the maps of the Relife positions do not count.
    /// </summary>
    public static bool IsInLingDiMapByMapCode(int mapCode) =>
        Territories.Rows.Exists(row => row.YinJiMapCode == mapCode || row.HuZhuAMapCode == mapCode || row.HuZhuBMapCode == mapCode);
}
