using System.Diagnostics;

namespace Dawnmere.Base;

/// <summary>Collects the errors of other threads, each with the way that led to it; the frame writes them down.</summary>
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
