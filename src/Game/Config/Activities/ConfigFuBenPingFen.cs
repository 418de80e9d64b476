namespace Dawnmere.Game;

/// <summary>The grades of finished dungeons, by rating and name.</summary>
public static class ConfigFuBenPingFen
{
    private static readonly Dictionary<int, FuBenPingFenVoData> Ratings = [];

    private static readonly Table<FuBenPingFenVO> Grades = new(store: static row =>
    {
        if (!Ratings.TryGetValue(row.ID, out var rating))
            Ratings[row.ID] = rating = new FuBenPingFenVoData();
        rating.FuBenPingFenVODict.TryAdd(row.PingFenName, row);
    }, forget: Ratings.Clear);

    public static FuBenPingFenVoData? GetFuBenPingFenByIdInF(int id)
    {
        Grades.Load();
        return Ratings.GetValueOrDefault(id);
    }

    public static List<FuBenPingFenVO> GetFuBenPingFenByInFList() => [.. Grades.Rows];
}
