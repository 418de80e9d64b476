namespace Dawnmere.Game;

/// <summary>Grades for the score in a dungeon. The server keeps the best score of each dungeon.</summary>
public static class DungeonGrades
{
    /// <summary>Returns the grades of a dungeon, best first.</summary>
    public static List<FuBenPingFenVO> GetGrades(int dungeon) =>
        ConfigFuBenPingFen.GetFuBenPingFenByIdInF(dungeon)?.FuBenPingFenVODict.Values.OrderByDescending(static grade => grade.MinFen)
            .ToList() ?? [];

    /// <summary>Returns the best grade so far. Null if the player has never cleared the dungeon, or if his score is below all
    /// grades.</summary>
    public static FuBenPingFenVO? FindBestGrade(int dungeon) =>
        Global.Data.roleData?.FuBenDataDict?.GetValueOrDefault(dungeon) is { HisFinishNum: > 0, ExtNumber: var score }
            ? GetGrades(dungeon).Find(grade => score >= grade.MinFen) : null;

    /// <summary>Returns a text with the best grade for the portal to a map, or "".</summary>
    public static string Describe(int map) =>
        FindBestGrade(ConfigFuBen.GetFuBenIdByMapCode(map)) is { } grade
            ? string.Format(Global.GetLang("最高评级：{0}"), grade.PingFenName) : "";

    /// <summary>Returns the highest dungeon in which the player can still get a better grade. Dungeons without an entry left today come
    /// last.</summary>
    public static FuBenVO? FindNextToImprove() =>
        ConfigFuBen.FuBenVODict.Values.Where(static dungeon => dungeon.MinLevel <= Global.Data.roleData!.Level
        && FindBestGrade(dungeon.ID) is var best && best != GetGrades(dungeon.ID).FirstOrDefault())
        .MaxBy(static dungeon => (IsOpenToday(dungeon), dungeon.MinLevel));

    /// <summary>Whether the player has an entry left today.</summary>
    public static bool IsOpenToday(FuBenVO dungeon) =>
        dungeon.EnterNumber <= 0 || Global.Data.roleData!.FuBenDataDict?.GetValueOrDefault(dungeon.ID) is not { } visits
        || visits.EnterNum < dungeon.EnterNumber
        || visits.DayID != Global.GetCorrectLocalTime() / (long)TimeSpan.FromDays(1).TotalMilliseconds;
}
