namespace Dawnmere.Game;

/// <summary>One dungeon.</summary>
[Table("FuBen", "Copy")]
public sealed class FuBenVO : DeltaRow
{
    [Column(0)] public int ID;
    [Column(1), ForeignKey("FuBenTab")] public int TabID; // tab it is listed under
    [Column(2)] public string CopyName = "";
    [Column(3)] public int FuBenUse;
    [Column(4)] public int UpCopyID;
    [Column(5)] public int DownCopyID;
    [Column(6), ForeignKey("Settings")] public int MapCode; // map it is played on
    [Column(8)] public int FuBenLevel;
    [Column(9)] public int MinZhuanSheng;
    [Column(10), ForeignKey("LevelUp")] public int MinLevel;
    [Column(11)] public int MaxZhuanSheng; // below 1: no limit
    [Column(12)] public int MaxLevel; // below 1: no limit
    [Column(13)] public int VIPLevel;
    [Column(14)] public int Display;
    [Column(15)] public int CopyType;
    [Column(16)] public int EnterNumber; // entries a day
    [Column(17)] public int FinishNumber; // completions a day
    [Column(18)] public int WeekEnterNumber;
    [Column(20)] public string EnterGoods = "";
    [Column(21)] public int GoodsNumber;
    [Column(22)] public int NeedYuanBao;
    [Column(23), ForeignKey("Goods", IsFirstOfEntry = true)] public string RewardGoods = "";
    [Column(24)] public int ZhanLi;
    [Column(25)] public string Preview2 = "";
    [Column(26), ForeignKey("Monsters")] public int BossID;
    [Column(29)] public int Remind;
    [Column(30)] public float Scale;
    [Column(31)] public int XueMengLevel;
    [Column(32)] public int TiLi;
    [Column(33)] public int GroupID;
    [Column(34)] public int RecordDamage;
    [Column(35)] public int TuiJian;
    [Column(36)] public int MiaoShang;
    [Column(37), ForeignKey("Goods", IsFirstOfEntry = true)] public string FirstGoodsID = "";
    [Column(38), ForeignKey("Goods", IsFirstOfEntry = true)] public string GoodsIDs = "";
    [Column(39)] public int MaxTime;
    [Column(40)] public int TeamDeadCount;
    [Column(41)] public int XiQuDiaoLuo; // 1: loot flies to the player
    [Column(42)] public int TongGuanCiShu;
    [Column(43)] public int TuiChangCD;
    [Column(44)] public int MinSaoDangTime;
    [Column(46)] public int TeQuanID;
    [Column(47)] public string HotExtended = "";

    public string KFFuBenNanDu = "";
}
