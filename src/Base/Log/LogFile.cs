namespace Dawnmere.Base;

/// <summary>Writes a copy of the engine's log to a text file, one file for each run. Thread-safe.</summary>
internal static class LogFile
{
    private const int MaxFiles = 5;

    private static readonly Lock WriterLock = new();
    private static StreamWriter? _writer;

    /// <summary>Opens the file of this run if it is not open yet. Returns false, and logs the reason, if the folder cannot be
    /// written.</summary>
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

    /// <summary>Appends an entry. If that fails, for example on a full disk, the file gets no further entries.</summary>
    public static void Write(string message, string stackTrace, LogType type)
    {
        lock (WriterLock)
        {
            // Cleared during the write, because reporting a failure calls this method again.
            var writer = _writer;
            _writer = null;
            if (writer != null && TryOrReport(() => writer.WriteLine($"{type}:{message}  StackTrace:{stackTrace}{Environment.NewLine}")))
                _writer = writer;
        }
    }

    /// <summary>Closes the file. The next call of <see cref="Open"/> starts a new one.</summary>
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
