namespace Korvel;

/// <summary>Prints the route to a host to the console.</summary>
public static class IcmpTest
{
    public static string TestHost { get; set; } = "localhost";

    public static void Main() => TraceUtils.TraceRoute(TestHost, Console.Write,
        static ok => Console.WriteLine($"=============>{(ok ? "success" : "failed")}\n..................."), maxTtl: 30, count: 3,
            interval: 200);
}
