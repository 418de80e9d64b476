namespace Dawnmere.Game;

/// <summary>What an item turns into when it is recycled.</summary>
[Table("HuiShou", "HuiShou")]
public sealed class HuiShouVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public int GetGoods0;
    [Column] public string GetNumChance0 = "";
    [Column("GetNumChance0")] public int[] GetNumChance0Index = [];
    [Column] public int GetGoods1;
    [Column] public string GetNumChance1 = "";
    [Column("GetNumChance1")] public int[] GetNumChance1Index = [];
    [Column] public int GetGoods2;
    [Column] public int GetNumChance2;
    [Column("GetNumChance2")] public int[] GetNumChance2Index = [];
    [Column] public int GetGoods3;
    [Column] public int GetNumChance3;
    [Column("GetNumChance3")] public int[] GetNumChance3Index = [];
    [Column] public int GetGoods4;
    [Column] public int GetNumChance4;
    [Column("GetNumChance4")] public int[] GetNumChance4Index = [];
    [Column] public int GetGoods5;
    [Column] public int GetNumChance5;
    [Column("GetNumChance5")] public int[] GetNumChance5Index = [];
    [Column("HuiShouGoods")] public int[] HuiShouGoodsList = [];
    [Column] public string HotExtended = "";
}
