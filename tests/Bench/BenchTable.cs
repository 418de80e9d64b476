namespace Dawnmere.Bench;

/// <summary>Collects what the benchmarks measured and prints it beside its limits.</summary>
public sealed class BenchTable
{
    private readonly List<(string Name, string Measured, string Limit, bool Ok)> rows = [];

    public bool AllOk => rows.TrueForAll(row => row.Ok);

    public void Row(string name, string measured, string limit, bool ok) => rows.Add((name, measured, limit, ok));

    public void Print()
    {
        if (rows.Count == 0) return;
        var name = rows.Max(row => row.Name.Length);
        var measured = rows.Max(row => row.Measured.Length);
        var limit = rows.Max(row => row.Limit.Length);
        foreach (var row in rows)
            Console.WriteLine($"{row.Name.PadRight(name)}  {row.Measured.PadLeft(measured)}  " +
                $"{row.Limit.PadRight(limit)}  {(row.Ok ? "ok" : "MISSED")}");
    }
}
