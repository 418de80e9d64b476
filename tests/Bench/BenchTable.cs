namespace Dawnmere.Bench;

/// <summary>Prints what the benchmarks measured, as it comes, beside its limits.</summary>
public sealed class BenchTable
{
    public bool AllOk { get; private set; } = true;

    public void Row(string name, string measured, string limit, bool ok)
    {
        AllOk &= ok;
        Console.WriteLine($"{(ok ? "ok" : "MISSED"),-6}  {name,-56}  {measured}  ({limit})");
    }

    /// <summary>A benchmark that falls takes no other with it.</summary>
    public void Run(string name, Action<BenchTable> bench)
    {
        try
        {
            bench(this);
        }
        catch (Exception problem)
        {
            Console.Error.WriteLine(problem);
            Row(name, "fell", problem.GetType().Name, false);
        }
    }
}
