using System.Diagnostics;
using System.Globalization;

namespace Dawnmere.Base;

public enum LogType { Error, Assert, Warning, Log, Exception }

public delegate void LogCallback(string message, string stackTrace, LogType type);

/// <summary>The game's logger: joins values into one line, adds the local time and passes it to <see cref="EngineLog"/>. Thread-safe,
/// except for the switches.</summary>
public static class OBDebug
{
    private const string Separator = "   ";
    private const string WarningSeparator = "  ";

    private static bool _isOpenWriteLogToFile;
    private static bool _isOpenWriteStrToFile;

    /// <summary>Where log lines go. The default, for processes without an engine, prints to the error stream.</summary>
    public static LogCallback EngineLog { get; set; } = PrintAndReceive;

    /// <summary>Receives a copy of every line of the engine's log.</summary>
    public static LogCallback? LogCallBack { get; set; }

    /// <summary>Folder of the log files, and of the marker files that turn logging on.</summary>
    public static string PersistentFolder { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "Dawnmere", "files");

    /// <summary>Turns logging on. Plain lines and errors are also logged while <see cref="IsOpenWriteLogToFile"/> is on.</summary>
    public static bool IsOpenDebug { get; set; } = true;

    /// <summary>Whether a copy of the engine's log is written to a file.</summary>
    public static bool IsOpenWriteLogToFile
    {
        get => _isOpenWriteLogToFile;
        set
        {
            _isOpenWriteLogToFile = value;
            LogCallBack -= LogFile.Write;
            if (value && LogFile.Open(GetPersistentPath("DebugLog")))
                LogCallBack += LogFile.Write;
        }
    }

    /// <summary>Turning it on creates today's "rv_DATE.log" if it is missing.</summary>
    public static bool IsOpenWriteStrToFile
    {
        get => _isOpenWriteStrToFile;
        set
        {
            _isOpenWriteStrToFile = value;
            if (value)
                LogFile.CreateIfMissing(GetPersistentPath("DebugLog"), $"rv_{DateTime.Now:yyyy_MM_dd}.log");
        }
    }

    public static bool IsOpen => IsOpenDebug || IsOpenWriteLogToFile;

    /// <summary>Sets <see cref="IsOpenDebug"/> by whether "debug.data" exists. "writeStr.data" and "writeLog.data" each turn on one of the
    /// other two switches.</summary>
    public static void InitFlag()
    {
        IsOpenDebug = File.Exists(GetPersistentPath("debug.data"));
        if (!IsOpenWriteStrToFile)
            IsOpenWriteStrToFile = File.Exists(GetPersistentPath("writeStr.data"));
        if (!IsOpenWriteLogToFile && File.Exists(GetPersistentPath("writeLog.data")))
            IsOpenWriteLogToFile = true;
    }

    public static string GetPersistentPath(string name) => PersistentFolder + "/" + name;

    /// <summary>Passes a line of the engine's log to <see cref="LogCallBack"/>. Called by the host, on the thread that logged it.</summary>
    public static void ReceiveEngineLog(string message, string stackTrace, LogType type) =>
        LogCallBack?.Invoke(message, stackTrace, type);

    public static void Log(params object?[]? values) => Log<object?>(Separator, values);

    public static void Log<T>(params T[]? values) => Log(Separator, values);

    public static void Log<T>(string separator, T[]? values)
    {
        if (IsOpen)
            EngineLog(LogArray(separator, values), "", LogType.Log);
    }

    public static void LogError(params object?[]? values) => LogError<object?>(Separator, values);

    public static void LogError<T>(params T[]? values) => LogError(Separator, values);

    public static void LogError<T>(string separator, T[]? values)
    {
        if (IsOpen)
            EngineLog(LogArray(separator, values), "", LogType.Error);
    }

    public static void LogWarning(params object?[]? values) => LogWarning<object?>(WarningSeparator, values);

    public static void LogWarning<T>(params T[]? values) => LogWarning(WarningSeparator, values);

    public static void LogWarning<T>(string separator, T[]? values)
    {
        if (IsOpenDebug)
            EngineLog(LogArray(separator, values), "", LogType.Warning);
    }

    public static void LogException(Exception error)
    {
        if (IsOpenDebug)
            EngineLog($"{error.GetType().Name}: {error.Message}", error.StackTrace ?? "", LogType.Exception);
    }

    /// <summary>Logs an error together with the current stack trace.</summary>
    public static void LogStackMsg(string message)
    {
        if (IsOpenDebug)
            EngineLog(message + new StackTrace(1, true), "", LogType.Error);
    }

    private static string LogArray<T>(string separator, T[]? values)
    {
        var time = DateTime.Now.ToString("G", CultureInfo.CurrentCulture) + " ：";
        return values switch
        {
            null => time + "messsages:null",
            [] => time + "messages.Length:0",
            _ => time + string.Join(separator, values.Select(value => value?.ToString() ?? "null")),
        };
    }

    private static void PrintAndReceive(string message, string stackTrace, LogType type)
    {
        Console.Error.WriteLine(stackTrace.Length == 0 ? message : message + "\n" + stackTrace);
        ReceiveEngineLog(message, stackTrace, type);
    }
}
