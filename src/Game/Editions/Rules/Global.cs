using System.Collections;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int g_nReconnTimes => GameInstance.Game.ConnectionMonitor.Attempt;

    /// <summary>Design tables are read on the main thread.</summary>
    public static bool IsSupportThread() => false;

    public static string GetApplicationIdentifier() => "";

    /// <summary>Kept for the scripts; nothing is reported.</summary>
    public static void SendEvent(string strEventID, string strEventName)
    {
    }
}
