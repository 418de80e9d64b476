namespace Dawnmere.Game;

/// <summary>A daily dungeon, and the results of the checks for its red dot.</summary>
public class RiChangFuBenItemData
{
    public string? ItemName;
    public string? Level;
    public string? CopyType;
    public int FuBenType;
    public int CopyID;
    public int TabID;
    public int MapCode;
    public int DisplayID;
    public int MinLevel;
    public int MaxLevel;
    public int MinZhuanSheng;
    public int MaxZhuanSheng;
    public int MaxEnterNum;
    public int MaxFinishNum;
    public string? EnterGoods;
    public int GoodsNumber;
    public int MinSaoDangTime;
    public int NeedYuanBao;
    public int ZhanLi;
    public int EnterNum;
    public int FinishNum;
    public bool LevelAllow;
    public bool SaoDangAllow;
    public bool NumberAllow;
    public bool ZhanLiAllow;
    public string RewardExplains = "";
    public string RewardGoods = "";
    public int Remind;
    public bool PreQuery;
    public int MyTopTime;
    public string? TopName;
    public int TopTime;
    public int SequenceTab;
    public int SequenceCopyID;
}
