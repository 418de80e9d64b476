namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int g_nReconnTimes => GameInstance.Game.ConnectionMonitor.Attempt;

    /// <summary>Always false: tables are loaded on the main thread.</summary>
    public static bool IsSupportThread() => false;

    public static string GetApplicationIdentifier() => "";

    /// <summary>Does nothing. Scripts still call it.</summary>
    public static void SendEvent(string strEventID, string strEventName)
    {
    }
}
