namespace Dawnmere.Game;

/// <summary>Names that nobody had to think of, put together from the parts of the table.</summary>
internal static class RandomNames
{
    private static readonly Table<NameVO> Parts = new();

    public static string Choose(int sex)
    {
        var rows = Parts.ByKey.Values.ToArray();
        if (rows.Length == 0)
            return "";
        var (first, second) = (rows[Random.Shared.Next(rows.Length)], rows[Random.Shared.Next(rows.Length)]);
        return Global.GetLang(first.xing) + Global.GetLang(sex == 0 ? second.nan : second.nv);
    }
}
