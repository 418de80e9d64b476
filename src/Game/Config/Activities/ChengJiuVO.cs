namespace Dawnmere.Game;

/// <summary>One achievement.</summary>
[Table("ChengJiu", "Tab", Key = "ChengJiuID")]
public sealed class ChengJiuVO : DeltaRow
{
    [Column(0, "ID")] public int id; // kind
    [Column(1, "ChengJiuID")] public int chengJiuID; // the achievement
    [Column(2, "NextID"), ForeignKey("ChengJiu")] public int nextID; // the one after it
    [Column(3, "Name")] public string name = "";
    [Column(5, "TuPianID")] public int picID;
    [Column(4, "Description")] public string description = "";
    [Column(7), ForeignKey("Goods", IsFirstOfEntry = true)] public string Gift = "";
    [Column(8)] public int Condition;
    [Column(9)] public int IsShow;
    [Column(10)] public string HotExtended = "";
}

/// <summary>One tab of the achievements.</summary>
[Table("ChengJiuTab", "ChengJiuTab")]
public sealed class ChengJiuTabVO : XmlRow
{
    [Column("ID")] public int id;
    [Column("Name")] public string name = "";
    [Column] public string HotExtended = "";
}
