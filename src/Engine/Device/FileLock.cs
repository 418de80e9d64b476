namespace Dawnmere.Engine;

/// <summary>Programs that share files work on them one after the other.</summary>
public static class FileLock
{
    /// <summary>Waits until nobody else has the turn. It ends when the answer is disposed of, and the file with it, or with the program.</summary>
    /// <param name="patience">Fails after so long.</param>
    /// <param name="meanwhile">Called again and again as long as somebody else has it; may end the wait with an exception.</param>
    public static IDisposable Acquire(string path, TimeSpan? patience = null, Action? meanwhile = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var end = patience is { } longest ? DateTime.UtcNow + longest : DateTime.MaxValue;
        while (true)
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose);
            }
            catch (IOException error) when ((error.HResult & 0xffff) is 11 or 32 or 35 && DateTime.UtcNow < end) // in use, as Linux, Windows and macOS say it
            {
                meanwhile?.Invoke();
                Thread.Sleep(10);
            }
    }
}
