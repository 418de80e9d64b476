/*
 * Holds one palette in three notations, because each consumer needs its own: text markup takes
 * bracketed tags, GetString takes bare digits, and code that works with numbers takes 0xRRGGBB.
 * GetString wraps a text in an opening tag and the closing "[-]", so GetString(RNum, "5") gives
 * "[ba4242]5[-]". The numbers have no alpha byte. SLColor.Uint2Color makes such values opaque, so
 * UBlack, which is 0, turns into 0xFF000000.
 */
namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Colours of panels and chat: as opening colour tags, as hexadecimal digits, and as numbers.</summary>
public static class SHColor
{
    /// <summary>
    /// These already have their brackets and go directly before a text, which the caller must close
    /// with "[-]". Passing one to GetString would double the brackets. Related names do not
    /// guarantee the same colour in the other notations: R, RNum and UR agree on ba4242, but N is
    /// ffe19f while NNum and UN are 5db966. Compare the values before replacing one notation with
    /// another.
    /// </summary>
    public static readonly string
        R = "[ba4242]", I = "[5db966]", A = "[bed0d4]", B = "[93adb3]", C = "[e9caf4]",
        J = "[828282]", K = "[ecf7f9]", L = "[cd9442]", M = "[dad4c1]", N = "[ffe19f]",
        O = "[62a3e0]", P = "[bd63ef]", S = "[5aac46]", D1 = "[ffefc8]", E1 = "[A0945EFF]",
        Z = "[f5f2ec]", G = "[3e585c]", IconTitle = "[F8EDB8]", GoldColor = "[F0FF00]", white = "[ffffff]",
        black = "[000000]", red = "[ff0000]", green = "[16d10c]", yellow = "[fed600]", R11 = "[FF0000]",
        JuQingVipTiShi = "[f6df44]", R1 = "[FF5152]", O2 = "[cdaa6c]", pink = "[e55ea7]", Blue = "[69edff]",
        O3 = "[f6d086]", R2 = "[ff203a]", I2 = "[4b9b78]", QI = "[92e5e0]", TaskAA = "[facb0d]",
        TaskR = "[e5180e]", B2 = "[91abc1]", VIP = "[8fc8e2]";

    // Without brackets, for callers that add them.
    public static readonly string
        GoldColor2 = "F0FF00", DStr1 = "dbd3ad", RNum = "ba4242", INum = "68c773", ANum = "bed0d4",
        BNum = "93adb3", CNum = "e9caf4", JNum = "828282", KNum = "ecf7f9", LNum = "cd9442",
        MNum = "ffffff", NNum = "5db966", ONum = "62a3e0", PNum = "bd63ef", YWNum = "fed600",
        SNum = "ba4242", D1Num = "ffefc8", Q1Num = "ffdbc8", E1Num = "ffffff", FNum = "a0945e",
        H1Num = "e3f2ff", H2Num = "9ec4e4", H3Num = "2b3d4c", GNum = "679297", whiteNum = "ffffff",
        redNum = "ff0000", greenNum = "16d10c", chatA = "91804E", TYequipcolor = "ff882d", PlayGameGuideNameColor = "fe9900",
        TaskA = "facb0d", RobRankOneUp = "FAFC77", RobRankOneDown = "D19230", RobRankTwoUp = "CACFE2", RobRankTwoDown = "758292",
        RobRankThreeUp = "F9B051", RobRankThreeDown = "B37D3D";

    // 0xRRGGBB.
    public static readonly uint
        UR = 0xBA4242, UI = 0x5DB966, UA = 0xBED0D4, UB = 0x93ADB3, UC = 0xE9CAF4,
        UB2 = 0x91ABC1, UJ = 0x828282, UK = 0xECF7F9, UX = 0x3F5667, UY = 0x748CA1,
        E2 = 0x92C6D1, F2 = 0x3C5F68, UXBName = 0xE4F8FF, UL = 0xCD9442, UM = 0xFFFFFF,
        UN = 0x5DB966, UO = 0x62A3E0, UP = 0x994FFF, US = 0xBA4242, UD1 = 0xDBD3AD,
        UD2 = 0x292A4D, UQ1 = 0xFFDBC8, UQ2 = 0x9C4920, UW1 = 0xC4C4C4, UW2 = 0x5F5F5F,
        UE1 = 0xFFFFFF, UF = 0xA0945E, UG = 0x679297, UWhite = 0xFFFFFF, UBlack = 0x000000,
        uRed = 0xFF0000, uYellow = 0xFED600, UGray = 0x856C64, Uf1 = 0x8B796F, UTabPressed = 0xFFFFFF,
        UTabUnPressed = 0xA0945E, UChatA = 0x91804E;

    /// <summary>
    /// Complete tags like those above, chosen by index from 0 to 7. Only the reference is readonly,
    /// so a caller that writes to an element changes it for all users.
    /// </summary>
    public static readonly string[] TotemColors =
        ["[acc6cc]", "[68d78f]", "[1cd4b8]", "[68aae1]", "[93c0e2]", "[75c4d0]", "[9ab590]", "[c2deb4]"];

    /// <summary>Returns the text between colour tags.</summary>
    /// <param name="color">Six hexadecimal digits, without brackets.</param>
    public static string GetString(string color, string con) => "[" + color + "]" + con + "[-]";
}
