namespace Dawnmere.Bench;

/// <summary>Prints each result of the benchmarks with its limit.</summary>
public sealed class BenchTable
{
    public bool AllOk { get; private set; } = true;

    public void Row(string name, string measured, string limit, bool ok)
    {
        AllOk &= ok;
        Console.WriteLine($"{(ok ? "ok" : "MISSED"),-6}  {name,-56}  {measured}  ({limit})");
    }

    /// <summary>Runs a benchmark. An exception counts as a missed limit and does not stop the others.</summary>
    public void Run(string name, Action<BenchTable> bench)
    {
        try
        {
            bench(this);
        }
        catch (Exception error)
        {
            Console.Error.WriteLine(error);
            Row(name, "failed", error.GetType().Name, false);
        }
    }
}
