namespace Dawnmere.Game;

/// <summary>Keeps the memory figures of the machine for the rules that save memory.</summary>
public sealed class FPSCounter : Behaviour
{
    /// <summary>Mebibytes the machine has.</summary>
    public static int CountMemory { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Mebibytes free, or -1 before the first measurement.</summary>
    public static int ResidualMemory { get; private set; } = -1;

    public static void MemorySync() => ResidualMemory = (int)ZPWXJava.GetLeftMemery();

    protected override void OnStarted() => MemorySync();
}
