namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Formats the required rebirths. Levels are ignored.</summary>
    public static string FormatLevelLimit2(int minZhuanSheng, int maxZhuanSheng)
    {
        if (minZhuanSheng <= 0)
            return maxZhuanSheng < 0 ? Global.GetLang("不限") : FillText("最高[{0}转]", maxZhuanSheng);
        return maxZhuanSheng == -1 ? FillText("最低[{0}转]", minZhuanSheng) : FillText("[{0}转] - [{1}转]", minZhuanSheng, maxZhuanSheng);
    }

    /// <summary>Combines level and rebirths in one number, with the rebirths in the upper half.</summary>
    public static int GetUnionZhuanShengLevel(int level, int zhuanSheng) => level + zhuanSheng * 65536;

    /// <summary>Compares the player's level and rebirths with a range: below (-1), within or above.</summary>
    public static int AvalidLevel2(int minLevel, int maxLevel, int minZhuanSheng, int maxZhuanSheng) =>
        Global.Data.roleData is { } role
            ? Compare(GetTotalLevel(role.Level, role.ChangeLifeCount), GetTotalLevel(minLevel, minZhuanSheng),
            GetTotalLevel(maxLevel, maxZhuanSheng))
            : -1;
}
