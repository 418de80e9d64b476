namespace Dawnmere.Game;

/// <summary>Measures the memory of the machine. When little is free, the game unloads unused resources.</summary>
public sealed class FPSCounter : Behaviour
{
    /// <summary>In MiB.</summary>
    public static int CountMemory { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>In MiB; -1 before the first measurement.</summary>
    public static int ResidualMemory { get; private set; } = -1;

    public static void MemorySync() => ResidualMemory = (int)ZPWXJava.GetLeftMemery();

    protected override void OnStarted() => MemorySync();
}
