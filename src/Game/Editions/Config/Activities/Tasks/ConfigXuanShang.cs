namespace Dawnmere.Game;

/// <summary>A bounty: a round of quests with a boss at its end.</summary>
[Table("XuanShang", "Item", Key = "RingTask")]
public sealed class XuanShangVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string Photo1 = "";
    [Column] public string Photo2 = "";
    [Column] public string Quality1_Rw = "";
    [Column] public string Quality2_Rw = "";
    [Column] public string Quality3_Rw = "";
    [Column] public string Quality1_PBB = "";
    [Column] public string Quality2_PBB = "";
    [Column] public string Quality3_PBB = "";
    [Column] public int RingTask; // the class of its quests
    [Column] public string EndBoss = "";
    [Column] public int OneDayTime;
    [Column] public int RingNum;
    [Column] public int ShenGeLimit;
    [Column] public int LevelLimit;
    [Column] public string DayLimit = "";
    [Column] public int OpenLimit;
    [Column] public int FreeRefresh;
    [Column] public string HotExtended = "";
}

/// <summary>The bounties, by the class of their quests.</summary>
public static class ConfigXuanShang
{
    private static readonly Table<XuanShangVO> Bounties = new();

    public static Dictionary<int, XuanShangVO> XuanShangDic => Bounties.ByKey;

    public static XuanShangVO? GetXuanShangVOByID(int ID) => Bounties.Find(ID);

    /// <summary>The last bounty stands in for one that is not there.</summary>
    public static XuanShangVO? GetXuanShangVOByRingTask(int RingTask) => Bounties.Find(RingTask) ?? Bounties.Rows.LastOrDefault();

    /// <summary>-1 for an unknown one, which no quest has.</summary>
    public static int GetXuanShangVOByTaskClass(int ID) => Bounties.Find(ID)?.RingTask ?? -1;
}
