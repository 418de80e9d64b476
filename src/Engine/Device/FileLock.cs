namespace Dawnmere.Engine;

/// <summary>A lock between processes, by a lock file.</summary>
public static class FileLock
{
    /// <summary>How long access may be denied after the lock was last in use.</summary>
    private static readonly TimeSpan DenialTimeout = TimeSpan.FromSeconds(1);

    /// <summary>Whether the system denies access to a lock file that another process is just deleting. Tests set it.</summary>
    internal static bool IsDeniedDuringDeletion { get; set; } = OperatingSystem.IsWindows();

    /// <summary>Waits until no other process holds the lock. Disposing of the result releases it and deletes the file. The end of the
    /// process releases it, too.</summary>
    /// <param name="timeout">Throws after this time.</param>
    /// <param name="onWaiting">Called repeatedly while waiting. May throw to give up.</param>
    public static IDisposable Acquire(string path, TimeSpan? timeout = null, Action? onWaiting = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var end = timeout is { } longest ? DateTime.UtcNow + longest : DateTime.MaxValue;
        var endOfDenial = DateTime.UtcNow + DenialTimeout;
        while (true)
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose);
            }
            catch (Exception error) when (DateTime.UtcNow < end && (IsInUse(error) || IsDeniedDuringDeletion &&
                error is UnauthorizedAccessException && DateTime.UtcNow < endOfDenial))
            {
                if (IsInUse(error)) endOfDenial = DateTime.UtcNow + DenialTimeout;
                onWaiting?.Invoke();
                Thread.Sleep(10);
            }
    }

    /// <summary>Whether another process holds the lock. The codes are those of Linux, Windows and macOS.</summary>
    private static bool IsInUse(Exception error) => error is IOException && (error.HResult & 0xffff) is 11 or 32 or 35;
}
