namespace Dawnmere.Game;

/// <summary>How well the hero has cleared dungeons: the server keeps his best score in each.</summary>
public static class DungeonGrades
{
    /// <summary>The grades of a dungeon, the best first.</summary>
    public static List<FuBenPingFenVO> GetGrades(int dungeon) =>
        ConfigFuBenPingFen.GetFuBenPingFenByIdInF(dungeon)?.FuBenPingFenVODict.Values.OrderByDescending(static grade => grade.MinFen).ToList() ?? [];

    /// <summary>Null until he has cleared it.</summary>
    public static FuBenPingFenVO? FindBestGrade(int dungeon) =>
        Global.Data.roleData?.FuBenDataDict?.GetValueOrDefault(dungeon) is { HisFinishNum: > 0, ExtNumber: var score } ? GetGrades(dungeon).Find(grade => score >= grade.MinFen) : null;

    /// <summary>For the gate to a land: his best grade there, or nothing.</summary>
    public static string Describe(int map) => FindBestGrade(ConfigFuBen.GetFuBenIdByMapCode(map)) is { } grade ? string.Format(Global.GetLang("最高评级：{0}"), grade.PingFenName) : "";

    /// <summary>The last of the dungeons open to him in which he can do better. One that he has visited too often today comes after all others.</summary>
    public static FuBenVO? FindNextToImprove() => ConfigFuBen.FuBenVODict.Values.Where(static dungeon => dungeon.MinLevel <= Global.Data.roleData!.Level
        && FindBestGrade(dungeon.ID) is var best && best != GetGrades(dungeon.ID).FirstOrDefault())
        .MaxBy(static dungeon => (IsOpenToday(dungeon), dungeon.MinLevel));

    /// <summary>False when he has been there too often today.</summary>
    public static bool IsOpenToday(FuBenVO dungeon) => dungeon.EnterNumber <= 0 || Global.Data.roleData!.FuBenDataDict?.GetValueOrDefault(dungeon.ID) is not { } visits
        || visits.EnterNum < dungeon.EnterNumber || visits.DayID != Global.GetCorrectLocalTime() / (long)TimeSpan.FromDays(1).TotalMilliseconds;
}
