namespace ZaVidaRideva.GameEngine.Logic;

// Keeping the game within the memory of the machine.
public static partial class Global
{
    private const float MemoryCheckInterval = 30;

    public static float MemoryProtectionTotalElapsedTime;

    public static bool IsMemoryProtection => FPSCounter.ResidualMemory <= MemoryProtectionValue;

    /// <summary>Every half minute: frees what nobody uses when memory runs short.</summary>
    public static void ExecutionMemoryProtection()
    {
        try
        {
            MemoryProtectionTotalElapsedTime += GameTime.Delta;
            if (MemoryProtectionTotalElapsedTime < MemoryCheckInterval)
                return;
            MemoryProtectionTotalElapsedTime = 0;
            FPSCounter.MemorySync();
            if (IsMemoryProtection)
                QdResourceManager.Instance?.UnloadUnusedResources();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
