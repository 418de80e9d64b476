using System.Diagnostics;

namespace Dawnmere.Base;

/// <summary>Collects errors from other threads with their stack traces, and logs them on the main thread.</summary>
public static class ThreadDebug
{
    private static readonly List<string> ThreadLogs = [], MainThreadLogs = [];

    private static bool IsOpen => OBDebug.IsOpenDebug || OBDebug.IsOpenWriteLogToFile;

    public static void LogError(string log)
    {
        if (!IsOpen)
            return;
        var entry = log + "\n" + new StackTrace(1, true);
        lock (ThreadLogs)
            ThreadLogs.Add(entry);
    }

    public static void OutputThreadLog()
    {
        if (!IsOpen)
            return;
        lock (ThreadLogs)
        {
            MainThreadLogs.AddRange(ThreadLogs);
            ThreadLogs.Clear();
        }
        foreach (var entry in MainThreadLogs)
            OBDebug.EngineLog(entry, "", LogType.Error);
        MainThreadLogs.Clear();
    }
}
