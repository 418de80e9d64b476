using ClientTools.Log;

namespace Dawnmere.Base;

/// <summary>Forwards to the logger set in <see cref="DebugLog"/>. Without one, nothing is logged.</summary>
public static class DebugTextLog
{
    public static IDebugTextLog? DebugLog { get; set; }

    public static void Log(params object?[] values) => DebugLog?.Log(values);

    public static void LogException(Exception error) => DebugLog?.LogException(error);
}
