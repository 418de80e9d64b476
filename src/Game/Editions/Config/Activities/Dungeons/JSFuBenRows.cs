/*
 * Defines the rows of the crystal dungeon's tables, which ConfigJSFuBenInfo loads and hands to
 * scripts. The classes hold only columns; lists such as Awards stay as text for the reader to
 * split. Some rows are chosen by their position, so the order in the tables of rules, floors and
 * clear rewards has a meaning.
 */
namespace Dawnmere.Game;

/// <summary>Rules of the crystal dungeon.</summary>
[Table("JSFuben/JS_FuBenInfo", "JS_FuBenInfo", Key = "")]
public sealed class JSFuBenInfoVo : XmlRow
{
    /// <summary>
    /// Does not select the rules: ConfigJSFuBenInfo.JSFuBenInfo returns the first row, so further
    /// rows have no effect there.
    /// </summary>
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string ResName = "";
    [Column] public string Title = "";
    [Column] public string Tips = "";
    [Column] public string ReliveCost = "";
    [Column] public string PlayerNum = "";
    [Column] public int ForceNum;
    [Column] public double PowerNum;
    [Column] public int ScoreNum;
    [Column] public double DamagePowerNum;
    [Column] public int DamageScoreNum;
    [Column] public string GrowCost = "";
    [Column] public string Attributes = "";
    [Column] public double PerTeamGrow;
    [Column] public double PerSingleGrow;
    [Column] public int SingleLimit;
    [Column] public int GroupLimit;
    [Column] public int EndTime;
    [Column] public string Time = "";
}

/// <summary>A floor of the crystal dungeon.</summary>
[Table("JSFuben/JS_Monster", "JS_Monster")]
public sealed class JSMonsterVo : XmlRow
{
    [Column] public int ID;
    /// <summary>
    /// The lowest floor has to be the first row, because GetSparFuBenIDMin returns the MapID found
    /// there as the entry with the lowest floor.
    /// </summary>
    [Column, ForeignKey("FuBen")] public int MapID; // dungeon of the floor
    [Column] public int Type;
    [Column] public int BaseScore;
    [Column] public string BaseMonsterPos = "";
    [Column] public string BaseMonster = "";
    [Column] public int BaseMonsterRadius;
    [Column] public int SuccessCondition;
    [Column] public string LuckyMonsterRate = "";
    [Column] public string LuckyMonsterPos = "";
    [Column] public string Pos1Monster = "";
    [Column] public string Pos2Monster = "";
    [Column] public string Pos3Monster = "";
    [Column] public string Pos4Monster = "";
    [Column] public int StayTime;
}

/// <summary>Reward for a rank.</summary>
[Table("JSFuben/JS_RankAward", "JS_RankAward")]
public sealed class JSRankAwardVo : XmlRow
{
    [Column] public int ID;
    /// <summary>
    /// The row only stores the two bounds. Whoever reads JSRankAwardList has to compare a rank with
    /// them.
    /// </summary>
    [Column] public int MinRank;
    [Column] public int MaxRank;
    /// <summary>
    /// A list of entries, of which only the first part refers to an item in Goods. The other parts
    /// are not covered by the reference.
    /// </summary>
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string Award = "";
}

/// <summary>Reward for a score.</summary>
[Table("JSFuben/JS_ScoreAward", "JS_ScoreAward")]
public sealed class JSScoreAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MinScore;
    [Column] public int MaxScore;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string Awards = "";
}

/// <summary>Reward for a number of cleared floors.</summary>
[Table("JSFuben/JS_TongGuanAward", "JS_TongGuanAward", SortedColumns = "FloorNeeds")]
public sealed class JSTongGuanAwardVo : XmlRow
{
    [Column] public int ID;
    /// <summary>
    /// The rows must be sorted by this column, because GetBoxFloorTotal takes the last one as the
    /// maximum. Rows for 5, 10 and 30 floors give 30; out of order, the total would be too low.
    /// </summary>
    [Column] public int FloorNeeds;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string Awards = "";
    /// <summary>
    /// Plain text without a declared reference, unlike Awards, so a wrong item ID here is not
    /// covered by the foreign key.
    /// </summary>
    [Column] public string Goods = "";
}

/// <summary>Description of a monster.</summary>
[Table("JSFuben/JS_Discription", "JS_Discription")]
public sealed class JSDiscriptionVo : XmlRow
{
    [Column] public int ID;
    /// <summary>
    /// Not the key of JSDiscriptionDic. To find the description of a monster, search the values of
    /// the dictionary for this column.
    /// </summary>
    [Column, ForeignKey("Monsters")] public int MonsterID;
    [Column] public int Type;
    [Column] public string MonsterName = "";
    [Column] public int UIScale;
    [Column] public int Eletments;
    [Column] public string Character = "";
}
