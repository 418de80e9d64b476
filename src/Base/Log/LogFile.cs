namespace Dawnmere.Base;

/// <summary>The text file that keeps a copy of the engine's log for one run. Lines come from any thread.</summary>
internal static class LogFile
{
    private const int MaxFiles = 5;

    private static readonly Lock WriterLock = new();
    private static StreamWriter? _writer;

    /// <summary>Opens this run's file, once. A folder that cannot be written is reported and costs only the copy.</summary>
    public static bool Open(string folder)
    {
        lock (WriterLock)
        {
            if (_writer != null)
                return true;
            return TryOrReport(() =>
            {
                Directory.CreateDirectory(folder);
                DeleteOldest(folder);
                _writer = new StreamWriter(Path.Combine(folder, $"{DateTime.Now:yyyy_MM_dd , hh-mm-ss}.txt")) { AutoFlush = true };
            });
        }
    }

    public static void CreateIfMissing(string folder, string name) => TryOrReport(() =>
    {
        Directory.CreateDirectory(folder);
        using var _ = new FileStream(Path.Combine(folder, name), FileMode.OpenOrCreate);
    });

    /// <summary>A full disk ends the copy, not what was about to be logged.</summary>
    public static void Write(string message, string stackTrace, LogType type)
    {
        lock (WriterLock)
        {
            // Set aside meanwhile: the report of a failure comes back here.
            var writer = _writer;
            _writer = null;
            if (writer != null && TryOrReport(() => writer.WriteLine($"{type}:{message}  StackTrace:{stackTrace}{Environment.NewLine}")))
                _writer = writer;
        }
    }

    /// <summary>Ends this run's file, so that the next opening starts another.</summary>
    internal static void Close()
    {
        lock (WriterLock)
        {
            _writer?.Dispose();
            _writer = null;
        }
    }

    private static void DeleteOldest(string folder)
    {
        var files = new DirectoryInfo(folder).GetFiles("*.txt", SearchOption.AllDirectories);
        if (files.Length >= MaxFiles)
            files.MinBy(file => file.CreationTimeUtc)!.Delete();
    }

    private static bool TryOrReport(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.EngineLog($"the log file cannot be written: {error.Message}", "", LogType.Error);
            return false;
        }
    }
}
