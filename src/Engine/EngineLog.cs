namespace Dawnmere.Engine;

public enum LogLevel { Error, Assert, Warning, Log, Exception }

/// <summary>The engine's log. The host decides where it is written.</summary>
public static class EngineLog
{
    /// <summary>Raised for each entry, on the thread that logged it, with message, stack trace (or "") and level.</summary>
    public static event Action<string, string, LogLevel>? Written;

    public static void Info(string message) => Write(message, "", LogLevel.Log);

    public static void Warning(string message) => Write(message, "", LogLevel.Warning);

    public static void Error(string message) => Write(message, "", LogLevel.Error);

    public static void Exception(Exception error, string? where = null) =>
        Write(where == null ? $"{error.GetType().Name}: {error.Message}" : $"{where}: {error.GetType().Name}: {error.Message}",
            error.StackTrace ?? "", LogLevel.Exception);

    private static void Write(string message, string stack, LogLevel level)
    {
        if (Written is { } listeners)
            listeners(message, stack, level);
        else if (level != LogLevel.Log)
            Console.Error.WriteLine(stack.Length == 0 ? message : message + "\n" + stack);
    }
}
