namespace Dawnmere.Game;

// Entry conditions of dungeons, and further ways to find one.
public static partial class ConfigFuBen
{
    private const int NoUpperBound = 1000;

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => Dungeons.Fill(textContent);

    public static FuBenVO? GetFuBenVODictVaule(int key) => GetFuBenVOByID(key);

    /// <summary>Returns a dungeon by its ID. Despite its name the method does not take a tab ID.</summary>
    public static FuBenVO? GetFuBenVOByTabID(int fuBenID) => GetFuBenVOByID(fuBenID);

    /// <summary>Returns how often the dungeon can be entered per day, and how often it can be completed.</summary>
    public static int GetFuBenMaxNumOfDay(int fuBenID, out int maxFinishNum)
    {
        var row = GetFuBenVOByID(fuBenID);
        maxFinishNum = row?.FinishNumber ?? 0;
        return row?.EnterNumber ?? 0;
    }

    public static int GetFuBenTypeById(int fubenId) => GetFuBenVOByID(fubenId)?.TabID ?? 0;

    public static int GetFuBenLvByID(int fubenID) => GetFuBenVOByID(fubenID)?.FuBenLevel ?? 1;

    public static string GetFuBenNameByID(int fuBenID) => GetFuBenVOByID(fuBenID)?.CopyName ?? "";

    public static FuBenVO? GetFuBenVoDictTabID(int tabid) => Dungeons.ByKey.Values.FirstOrDefault(row => row.TabID == tabid);

    public static List<FuBenVO> GetFuBenVOLstByID(int startID, int endID) =>
        [.. Dungeons.ByKey.Values.Where(row => row.ID >= startID && row.ID <= endID)];

    public static int GetBossFuBenIDByLevel(int level) =>
        Dungeons.ByKey.Values.FirstOrDefault(row => row.MinLevel <= level && level <= row.MaxLevel)?.ID ?? 0;

    public static int GetBossFuBenMinLevel() => (ConfigSystemParam.GetSystemParamIntArrayByName("BossFuBenIDs") ?? [])
        .Select(GetFuBenVOByID).OfType<FuBenVO>().Select(static row => row.MinLevel).Append(9999).Min();

    public static Dictionary<int, FuBenVO>.Enumerator GetFuBenInF() => Dungeons.ByKey.GetEnumerator();

    /// <summary>Whether the player's level is in the dungeon's range. Rebirths are ignored.</summary>
    public static bool CanTakFuBenByLevel(int fuBenID)
    {
        if (GetFuBenVOByID(fuBenID) is { } row)
            return IsInRange(Leader.Level, row.MinLevel, row.MaxLevel);
        OBDebug.Log(string.Format("副本ID = {0}未找到", fuBenID));
        return false;
    }

    /// <summary>Whether the player's level and rebirths are each in range. Also returns the minimum of both.</summary>
    public static bool CanEnterFBByFBID(int fuBenID, out int Lv, out int ZS)
    {
        var row = GetFuBenVOByID(fuBenID);
        Lv = row?.MinLevel ?? 0;
        ZS = row?.MinZhuanSheng ?? 0;
        return row != null && IsInRange(Leader.Level, row.MinLevel, row.MaxLevel)
            && IsInRange(Leader.Rebirths, row.MinZhuanSheng, row.MaxZhuanSheng);
    }

    /// <summary>Whether the player is strong enough to download the dungeon's map. More rebirths outrank any level.</summary>
    public static bool CanDwonloadFBByFBID(int fuBenID, out int Lv, out int ZS)
    {
        var row = GetFuBenVOByID(fuBenID);
        Lv = row?.MinLevel ?? 0;
        ZS = row?.MinZhuanSheng ?? 0;
        return row != null && (Leader.Rebirths, Leader.Level).CompareTo((row.MinZhuanSheng, row.MinLevel)) >= 0;
    }

    /// <summary>Whether this is the experience dungeon for the player's level.</summary>
    public static bool IsCurrExpFuben(int fubenId)
    {
        if (GetFuBenVOByID(fubenId) is not { TabID: (int)RiChangFuBenTypes.JingYanFuBen } row || Leader.Level < row.MinLevel
            || Leader.Level > row.MaxLevel)
            return false;
        return row.MinZhuanSheng < 0 || row.MaxZhuanSheng < row.MinZhuanSheng ||
            row.MinZhuanSheng <= Leader.Rebirths && Leader.Rebirths <= row.MaxZhuanSheng;
    }

    private static (int Level, int Rebirths) Leader => (Global.Data.roleData?.Level ?? 0, Global.Data.roleData?.ChangeLifeCount ?? 0);

    private static bool IsInRange(int value, int min, int max) => min <= value && value <= (max > 0 ? max : NoUpperBound);
}
