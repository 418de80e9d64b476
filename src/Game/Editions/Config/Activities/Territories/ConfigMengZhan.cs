namespace Dawnmere.Game;

/// <summary>Rules of the alliance war.</summary>
[Table("MengZhan/MengZhan", "Item", Key = "")]
public sealed class MengZhanVO : XmlRow
{
    [Column, ForeignKey("Settings")] public int MapCode;
    [Column] public int CaiJiKaiShi;
    [Column] public int CaiJiJieShu;
    [Column] public int TimePoints;
    [Column] public int PrepareSecs;
    [Column] public int FightingSecs;
    [Column] public int ClearRolesSecs;
    public string KHDMengZhanWanFa = "", CaiJiDesc = "", MengZhanDesc = "", TimeDesc = ""; // set by scripts
    [Column("KaiFuYiZhouNei", IsReadByRow = true),
        Tuple("gathering,war")]
    public int KaiFuYiZhouNeiCaiJi; // value during the first week of a server
    public int KaiFuYiZhouNeiMengZhan;
    [Column("KaiFuJieZhiDay")] public int DaysNumber;
    [Column] public int MengZhanBuff;
    [Column] public int LianShengAwardNub;

    protected override void Complete(XElement element)
    {
        if (element.GetAttributeIntArray("KaiFuYiZhouNei", ',') is [var gathering, var war])
            (KaiFuYiZhouNeiCaiJi, KaiFuYiZhouNeiMengZhan) = (gathering, war);
    }
}

/// <summary>The alliance war.</summary>
public static class ConfigMengZhan
{
    private static readonly Table<MengZhanVO> Rules = new();

    public static MengZhanVO? GetMengZhanVO() => Rules.Rows.FirstOrDefault();

    /// <summary>Always reports the war as waiting for its items.</summary>
    public static void GetLeftTime(out MengZhanActiveState mengZhanProssState, out long timeTick, out int delatDay) =>
        (mengZhanProssState, timeTick, delatDay) = (MengZhanActiveState.WaitWuZi, 0, 0);

    public enum MengZhanActiveState
    {
        DengDaiBaoMing,
        BaoMingEnd,
        WaitWuZi,
        WuZiCaiJi,
        DengDaiMengZhan,
        ZhunBeiMengZhan,
        MengZhan,
    }
}
