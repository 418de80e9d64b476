namespace Dawnmere.Engine;

/// <summary>A lock between processes, by a lock file.</summary>
public static class FileLock
{
    /// <summary>Waits until no other process holds the lock. It is released by disposing of the result or by the end of the process, which
    /// also deletes the file.</summary>
    /// <param name="timeout">Throws after this time.</param>
    /// <param name="onWaiting">Called repeatedly while waiting. May throw to give up.</param>
    public static IDisposable Acquire(string path, TimeSpan? timeout = null, Action? onWaiting = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var end = timeout is { } longest ? DateTime.UtcNow + longest : DateTime.MaxValue;
        while (true)
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose);
            }
            // The codes for "in use" on Linux, Windows and macOS.
            catch (IOException error) when ((error.HResult & 0xffff) is 11 or 32 or 35 && DateTime.UtcNow < end)
            {
                onWaiting?.Invoke();
                Thread.Sleep(10);
            }
    }
}
