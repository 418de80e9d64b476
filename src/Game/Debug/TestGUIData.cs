namespace Dawnmere.Game;

/// <summary>Values that the tools for game masters keep between two uses.</summary>
public static partial class TestGUIData
{
    public const int ClientViewGridArray_Length = 564;

    /// <summary>Sender of the server's answers to game masters.</summary>
    public const int Server = -2;

    private const string PropsPrefix = "角色属性信息详表";

    /// <summary>Cells around the leader that the player sees: first and last x of each row, the farthest row first.</summary>
    private static readonly (int Y, int From, int To)[] VisibleCellRows =
    [
        (12, -2, 0), (11, -2, 0), (10, -4, 1), (9, -5, 2), (8, -5, 2), (7, -7, 4), (6, -8, 5), (5, -9, 6), (4, -9, 6), (3, -11, 8),
        (2, -11, 9), (1, -10, 9), (0, -9, 12), (-1, -7, 12), (-2, -6, 11), (-3, -5, 10), (-4, -4, 9), (-5, -3, 8), (-6, -2, 7), (-7, -1, 6),
        (-8, 0, 5), (-9, 0, 4), (-10, 1, 3), (-11, 2, 2),
    ];

    /// <summary>The first cells of <see cref="ClientViewGridArray"/>.</summary>
    private static readonly (int X, int Y)[] NearestCells =
        [(0, 0), (1, 0), (0, 1), (0, -1), (-1, 0), (-1, 1), (1, -1), (0, -2), (2, 0), (0, 2), (-1, -1), (1, 1)];

    // Last values in the boxes
    public static string FuBenID = "5100", FuBenSeqID = "0", FindGoodsName = "女神", SaleType = "1", SaleID = "1", SaleColor = "31",
        SaleMoney = "3", SaleDesc = "0", GoodsID = "0", GoodsCount = "1", GoodsBind = "0", GoodsLevel = "0", GoodsAppLev = "5",
        GoodsLuck = "0", GoodsExcelence = "0", SuitID = "5", SuitColorLevel = "6", AddJinBi = "100000", AddBindJinBi = "100000",
        AddZuanShi = "100000", AddMoJing = "100000", AddXingHun = "100000", AddYuansuFenmo = "100000", FamilyID = "",
        ChengZhanBidSite = "2", ChengZhanBidMoney = "20000", TP_ProcID = "2", TP_Param1 = "0", GuangMuID = "1", GuangMuState = "0",
        SubStrong = "10", HuoDongCount = "0", FuBenCount = "-10", AngelTempleMonsterUpgradePercent = "1", CheatMapCode = "1",
        CheatPosX = "11000", CheatPosY = "11000", PKValue = "10", PKPointValue = "100", ToubaoTime = "10", ToubaoId = "",
        Props_RoleName = "", DecryptName = "", SetTimeYear = "", SetTimeMonth = "", SetTimeDay = "", SetTimeHour = "", SetTimeMinute = "",
        SetTimeSecond = "", SetOrderStr = "", CMD_Info1 = "", CMD_Info2 = "";

    // Switches, counts and times
    public static bool IsAutoRunTask, ShowZuDang, ShuaXinMonsterXY, ShowZhouWei, Props_Show;
    public static int AddAttribCount, FreshPlayerSceneFlag, ScreenWidth = 960, ScreenHeight = 540;
    public static float VoiceLength, CompressLength, DecompressionLength, TransmitLength, DecryptBeginTime, DecryptEndTime;

    /// <summary>Attributes of the character before they were raised.</summary>
    public static readonly long[] RealAttrib = new long[8], TempAttrib = new long[8];

    /// <summary>Offsets from the leader to the cells that the player sees, nearest first: x, y, x, y.</summary>
    public static readonly short[] ClientViewGridArray =
        [.. NearestCells.Union(VisibleCellRows.SelectMany(static row => Enumerable.Range(row.From, row.To - row.From + 1)
            .Select(x => (X: x, row.Y)))
        .OrderBy(static cell => Math.Abs(cell.X) + Math.Abs(cell.Y))).SelectMany(static cell => new[] { (short)cell.X, (short)cell.Y })];

    /// <summary>Cells with marks, by x * 65536 + y.</summary>
    public static readonly Dictionary<int, ZuDangData> ZuDangPoints = [];

    /// <summary>Whether the leader can enter a cell, by x * 65536 + y.</summary>
    public static readonly Dictionary<int, bool> ZhouWeiPoints = [];

    /// <summary>Sources of the character's attributes. <see cref="Props_VArray"/> has how much each source adds to every
    /// attribute.</summary>
    public static readonly List<string> Props_Titles = [];
    public static readonly List<double[]> Props_VArray = [];

    /// <summary>Reads the server's answer about attributes: "mark#name#title#1,2,3#title#1,2,3".</summary>
    public static void ParsePropsResult(int fromRoleID, string resultStr)
    {
        if (fromRoleID != Server || !resultStr.StartsWith(PropsPrefix, StringComparison.Ordinal)
            || resultStr.Split('#') is not { Length: > 3 } parts)
            return;
        Props_Titles.Clear();
        Props_VArray.Clear();
        Props_RoleName = parts[1];
        for (var i = 2; i < parts.Length - 1; i += 2)
        {
            Props_Titles.Add(parts[i]);
            Props_VArray.Add(Global.String2DoubleArray(parts[i + 1], ',') ?? []);
        }
    }

    /// <summary>A cell with a mark.</summary>
    public readonly record struct ZuDangData(bool IsCan, SceneObject? Obj);
}
