namespace Dawnmere.Base;

/// <summary>Replaces files atomically: after a crash or a power cut there is either the whole old file or the whole new one.</summary>
public static class AtomicFile
{
    /// <summary>How long to retry while another program, such as a virus scanner, has a file open.</summary>
    private static readonly TimeSpan RetryTimeout = TimeSpan.FromSeconds(1);

    /// <summary>Writes to a temporary file beside the target and then moves it over the target. If that fails, the old file stays
    /// unchanged.</summary>
    public static void Write(string path, Action<FileStream> write, UnixFileMode? mode = null)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        var temporary = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = mode;
        try
        {
            using (var file = new FileStream(temporary, options))
            {
                write(file);
                file.Flush(flushToDisk: true);
            }
            Move(temporary, path);
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }

    public static void Write(string path, ReadOnlyMemory<byte> bytes) => Write(path, file => file.Write(bytes.Span));

    /// <summary>Moves a complete file to `path` and replaces the file there, if any.</summary>
    public static void Move(string temporary, string path) => RetryWhileInUse(() => File.Move(temporary, path, overwrite: true));

    /// <summary>Runs a file operation. If another program has the file open, retries for a second; on Windows such a file cannot be
    /// replaced.</summary>
    public static void RetryWhileInUse(Action operation)
    {
        for (var end = DateTime.UtcNow + RetryTimeout; ; Thread.Sleep(20))
            try
            {
                operation();
                return;
            }
            catch (Exception error) when (IsFileInUse(error) && DateTime.UtcNow < end)
            {
                // Try again in 20 ms.
            }
    }

    /// <summary>Whether the error is Windows' "access denied" (5) or "sharing violation" (32): another program has the file open.</summary>
    private static bool IsFileInUse(Exception error) =>
        OperatingSystem.IsWindows() && error is UnauthorizedAccessException or IOException && (error.HResult & 0xffff) is 5 or 32;
}
