namespace Dawnmere.Game;

/// <summary>A grade for a completed dungeon.</summary>
[Table("FuBenPingFen", "Copy", Key = "ID PingFenName")]
public sealed class FuBenPingFenVO : XmlRow
{
    [Column] public int ID;
    [Column] public string PingFenName = "";
    [Column] public int MinFen;
    [Column] public int MaxFen;
    [Column] public float ExpXiShu;
    [Column, Required] public float JinBiXiShu;
    [Column] public string Goods = "";
    [Column] public int GoodsList;
    [Column] public string RongLZChouJiang = "";
    [Column] public string HotExtended = "";
}

/// <summary>The grades of one rating type, by name.</summary>
public sealed class FuBenPingFenVoData
{
    public Dictionary<string, FuBenPingFenVO> FuBenPingFenVODict = [];
}
