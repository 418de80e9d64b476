/*
 * Gives scripts the tables of the crystal dungeon and the callbacks for the server's answers. Each
 * table is a private static Table whose rows are exposed as a list, a dictionary or a single row.
 * The callbacks are public fields that a script sets before the answers arrive. Error codes become
 * messages through a block of consecutive text IDs.
 */
namespace Dawnmere.Game;

public delegate void DelegateSparFuBenMainInfo(JingShiFubenInfo info);

public delegate void DelegateSparFuBenTodayRanking(List<JingShiPaiHangInfo> ranking);

public delegate void DelegateSparFuBenRankingAward(int result);

public delegate void DelegateSparFuBenJiFenAward(int result);

public delegate void DelegateSparFuBenRefresh(JingShiRunData state);

public delegate void DelegateSparFuBenGuWu(int result, int count);

public delegate void DelegateSparFuBenTodayLayerAward(int result, int flag);

/// <summary>The crystal dungeon. Scripts register here to receive the server's answers.</summary>
public sealed class ConfigJSFuBenInfo : Configbase<ConfigJSFuBenInfo>
{
    /// <summary>
    /// The block holds ten texts, one for each result code from -1 to -10. Both ends belong to it,
    /// and ErrorCodeTips derives its range from them.
    /// </summary>
    private const int FirstError = 2320039, LastError = 2320048;

    private static readonly Table<JSRankAwardVo> Ranks = new();
    private static readonly Table<JSMonsterVo> Floors = new();
    private static readonly Table<JSFuBenInfoVo> Rules = new();
    private static readonly Table<JSTongGuanAwardVo> ClearRewards = new();
    private static readonly Table<JSScoreAwardVo> Scores = new();
    private static readonly Table<JSDiscriptionVo> Descriptions = new();

    /// <summary>
    /// This and the callbacks below start as empty functions, so they can be invoked before a
    /// script registers. To unregister, assign an empty function again and not null.
    /// </summary>
    public DelegateSparFuBenMainInfo SparFuBenMainInfo = static _ => { };
    public DelegateSparFuBenTodayRanking SparFuBenTodayRanking = static _ => { };
    public DelegateSparFuBenRankingAward SparFuBenRankingAward = static _ => { };
    public DelegateSparFuBenJiFenAward SparFuBenJiFenAward = static _ => { };
    public DelegateSparFuBenRefresh SparFuBenRefresh = static _ => { };
    public DelegateSparFuBenGuWu SparFuBenGuWu = static (_, _) => { };
    public DelegateSparFuBenTodayLayerAward SparFuBenTodayLayerAward = static (_, _) => { };

    public List<JSRankAwardVo> JSRankAwardList => Ranks.Rows;

    public List<JSMonsterVo> JSMonsterList => Floors.Rows;

    /// <summary>
    /// The rules are a single record, so the first row is taken; null if the table is empty.
    /// </summary>
    public JSFuBenInfoVo? JSFuBenInfo => Rules.Rows.FirstOrDefault();

    public List<JSTongGuanAwardVo> JSTongGuanAwardList => ClearRewards.Rows;

    public List<JSScoreAwardVo> JSScoreAwardList => Scores.Rows;

    public Dictionary<int, JSDiscriptionVo> JSDiscriptionDic => Descriptions.ByKey;

    /// <summary>
    /// The last row has the highest FloorNeeds because the table is sorted by that column. Returns
    /// 0 without rows.
    /// </summary>
    public int GetBoxFloorTotal() => ClearRewards.Rows.LastOrDefault()?.FloorNeeds ?? 0;

    /// <summary>Returns the dungeon of the lowest floor, or 0 if there is none.</summary>
    public int GetSparFuBenIDMin() => Floors.Rows.FirstOrDefault()?.MapID ?? 0;

    /// <summary>Shows why the server refused a request. Its result codes start at -1 and count down.</summary>
    public void ErrorCodeTips(int iError)
    {
        // The lower limit is 2320039 - 2320048 - 1 = -10. Code -1 shows text 2320039 and -10 shows
        // 2320048. Codes outside this range, including 0 and positive results, show nothing.
        if (iError is < 0 and >= FirstError - LastError - 1)
            Super.HintMainText(LangVO.GetContent(FirstError - 1 - iError));
    }
}
