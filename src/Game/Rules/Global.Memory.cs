namespace ZaVidaRideva.GameEngine.Logic;

// Frees unused resources when memory runs short.
public static partial class Global
{
    private const float MemoryCheckInterval = 30;

    public static float MemoryProtectionTotalElapsedTime;

    public static bool IsMemoryProtection => FPSCounter.ResidualMemory <= MemoryProtectionValue;

    /// <summary>Called each frame. Every 30 s it measures the free memory and unloads unused resources if there is little.</summary>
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
