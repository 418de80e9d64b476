namespace Dawnmere.Game;

// Level requirements, which include the number of rebirths. -1 means no limit.
public static partial class UIHelper
{
    private const int UnlimitedLevel = 1000;

    public static string FormatLevelLimit(int minLevel, int maxLevel, int minZhuanSheng, int maxZhuanSheng)
    {
        if ((minLevel, maxLevel, minZhuanSheng, maxZhuanSheng) == (-1, -1, -1, -1))
            return Global.GetLang("不限");
        if (minZhuanSheng < 1 && minLevel < 1)
            return maxZhuanSheng == -1 ? FillText("最高{0}级", maxLevel) : FillText("最高{0}转{1}级", maxZhuanSheng, maxLevel);
        if (maxLevel == -1 && maxZhuanSheng == -1)
            return minZhuanSheng < 1 ? FillText("最低{0}级", minLevel) : FillText("最低{0}转{1}级", minZhuanSheng, minLevel);
        return Bound(minZhuanSheng, minLevel) + " - " + Bound(maxZhuanSheng, maxLevel);

        static string Bound(int rebirths, int level) =>
            (rebirths >= 0 ? Global.GetLang("[神") + rebirths + Global.GetLang("]") : "") +
            (level >= 0 ? level + Global.GetLang("级") : "");
    }

    public static string FormatLevelLimit(int minLevel, int minZhuanSheng) => FillText("{0}级", GetTotalLevel(minLevel, minZhuanSheng));

    /// <summary>Whether the player's character has reached a level. If not strict, a surplus rebirth counts as many levels.</summary>
    public static bool AvalidLevel(int MinLevel, int minZhuanSheng, bool strict)
    {
        if (Global.Data.roleData is not { } role)
            return false;
        minZhuanSheng = Math.Max(0, minZhuanSheng);
        return role.ChangeLifeCount >= minZhuanSheng &&
            (strict ? role.Level >= MinLevel : GetTotalLevel(role.Level, role.ChangeLifeCount) >= GetTotalLevel(MinLevel, minZhuanSheng));
    }

    /// <summary>Returns -1 if the player's character is below the range, 0 within it, and 1 above. If the range has rebirths, only those
    /// are compared; else only the level.</summary>
    public static int AvalidLevel(int minLevel, int maxLevel, int minZhuanSheng, int maxZhuanSheng)
    {
        if (Global.Data.roleData is not { } role)
            return -1;
        return minZhuanSheng == -1
            ? Compare(role.Level, minLevel, maxLevel > 0 ? maxLevel : UnlimitedLevel)
            : Compare(role.ChangeLifeCount, minZhuanSheng, maxZhuanSheng);
    }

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

    private static int GetTotalLevel(int level, int rebirths) => level + rebirths * Global.changelifemultiplier;

    private static int Compare(int value, int min, int max) => value < min ? -1 : value > max ? 1 : 0;
}
