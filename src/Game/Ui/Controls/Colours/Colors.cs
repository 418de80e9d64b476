using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Text colours as six hexadecimal digits, and functions that turn them into colour tags for labels.</summary>
public static class Colors
{
    public const string
        A = "E7DCC5", B = "5A260B", C = "3A1D12", D = "72210E",
        E = "960500", F = "AD124E", G = "651F9B", H = "084C7E",
        I = "00561E", J = "803C00", K = "FFFFFF", L = "EDEAC0",
        M = "DAD4C1", N = "FFE19F", O = "A8896B", P = "6ECAEC",
        Q = "CE82FF", R = "FF882D", S = "5AAC46", T = "BB1F20",
        U = "B5B3B0", V = "C5A688", W = "FFC358", X = "F2ECDA",
        Y = "FF63AC", Z = "FFFED4", Z1 = "7fdb78", Z2 = "95d5ec",
        Z3 = "eccf78", Z4 = "BB1F20", Z5 = "e195ec", Z6 = "eb8c42",
        Z7 = "f2ecda", Z8 = "f8f2e5", Z9 = "e1d0c5", xunbaogoodscolor = "ff882d",
        tipsGreen = "72e07f", tipsRed = "e45556", tipsOrange = "ff882c", tipsPurple = "ce82ff",
        tipsBlue = "6dcaec", tipsWhite = "e7e7e7", tipsRainbow = "ff63ac";

    // Scripts may change these.
    public static string
        NPCNameColor = "3fff63", HUDB = "323232", HUDNPCName = "76e446", HUDTeleportName = "19e519",
        CYD_C = "edcf79", CYD_T = "ffe2a0", CYD_D = "cac3b6", AA = "c5a688",
        BB = "887871", CC = "ff3636", DD = "686868", GG = "6b6b6b",
        RobRankOneUp = "fff8c1", RobRankOneDown = "e1b75c", RobRankTwoUp = "ffffff", RobRankTwoDown = "a8b5c5",
        RobRankThreeUp = "ffe4b4", RobRankThreeDown = "c47451";

    /// <summary>Indexed by item quality.</summary>
    public static readonly string[] tipsColorArr = ["FFFFFF", "7fdb78", "95d5ec", "e195ec", "ff882d", "eccf78", "BB1F20", "ff63ac"];

    public static readonly string[] mibaoColorsArr = ["7fdb78", "7fdb78", "95d5ec", "e195ec", "eb8c42", "BB1F20"];

    private static readonly Dictionary<string, Color> ColorsDic = [];

    /// <summary>Returns the opening colour tag.</summary>
    public static string Bracket(string color) => "[" + color + "]";

    /// <summary>Returns the text between colour tags.</summary>
    public static string Bracket(string color, string text) => Bracket(color) + text + "[-]";

    public static uint GetWithUInt(string text) => uint.Parse(text, NumberStyles.HexNumber);

    public static Color GetWithColor(string color)
    {
        if (!ColorsDic.TryGetValue(color, out var parsed))
            ColorsDic[color] = parsed = UITools.ParseColor(color);
        return parsed;
    }
}
