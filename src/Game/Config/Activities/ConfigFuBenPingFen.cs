namespace Dawnmere.Game;

/// <summary>Grades for completed dungeons, by rating type and name.</summary>
public static class ConfigFuBenPingFen
{
    private static readonly Table<FuBenPingFenVO> Grades = new();

    public static FuBenPingFenVoData? GetFuBenPingFenByIdInF(int id) => Grades.GetDerived(static rows => rows
        .GroupBy(static row => row.ID)
        .ToDictionary(static rating => rating.Key, static rating => new FuBenPingFenVoData
        {
            FuBenPingFenVODict = rating.DistinctBy(static row => row.PingFenName).ToDictionary(static row => row.PingFenName),
        })).GetValueOrDefault(id);

    public static List<FuBenPingFenVO> GetFuBenPingFenByInFList() => [.. Grades.Rows];
}
