namespace Dawnmere.Game;

/// <summary>A bounty: a series of quests that ends with a boss.</summary>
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
    [Column] public int RingTask; // class of the bounty's quests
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

/// <summary>Bounties by the class of their quests.</summary>
public static class ConfigXuanShang
{
    private static readonly Table<XuanShangVO> Bounties = new();

    public static Dictionary<int, XuanShangVO> XuanShangDic => Bounties.ByKey;

    public static XuanShangVO? GetXuanShangVOByID(int ID) => Bounties.Find(ID);

    /// <summary>Returns the bounty of a quest series, or the last one if it is missing.</summary>
    public static XuanShangVO? GetXuanShangVOByRingTask(int RingTask) => Bounties.Find(RingTask) ?? Bounties.Rows.LastOrDefault();

    /// <summary>Returns the class of the bounty's quests, or -1 if there is no such bounty.</summary>
    public static int GetXuanShangVOByTaskClass(int ID) => Bounties.Find(ID)?.RingTask ?? -1;
}
