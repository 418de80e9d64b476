namespace Dawnmere.Base;

/// <summary>Replaces files so that one of the two, the old or the new, is whole at any moment: whatever happens to the disk,
/// the program or the power.</summary>
public static class AtomicFile
{
    /// <summary>How long a virus scanner may read a new file before it can take its place.</summary>
    private static readonly TimeSpan RetryTimeout = TimeSpan.FromSeconds(1);

    /// <summary>Writes beside the file and then moves over it. A failure leaves the old file and nothing else.</summary>
    public static void Write(string path, Action<FileStream> write, UnixFileMode? mode = null)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        var fresh = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = mode;
        try
        {
            using (var file = new FileStream(fresh, options))
            {
                write(file);
                file.Flush(flushToDisk: true);
            }
            Move(fresh, path);
        }
        catch
        {
            File.Delete(fresh);
            throw;
        }
    }

    public static void Write(string path, ReadOnlyMemory<byte> bytes) => Write(path, file => file.Write(bytes.Span));

    /// <summary>Puts a file that is whole in the place of another one, if there is one.</summary>
    public static void Move(string fresh, string path) => RetryWhileInUse(() => File.Move(fresh, path, overwrite: true));

    /// <summary>Windows moves nothing that somebody else reads: then it is tried again for a second.</summary>
    public static void RetryWhileInUse(Action move)
    {
        for (var end = DateTime.UtcNow + RetryTimeout; ; Thread.Sleep(20))
            try
            {
                move();
                return;
            }
            catch (Exception problem) when (IsFileInUse(problem) && DateTime.UtcNow < end)
            {
                // Not for long.
            }
    }

    /// <summary>Windows calls it denied, or in use.</summary>
    private static bool IsFileInUse(Exception problem) =>
        OperatingSystem.IsWindows() && problem is UnauthorizedAccessException or IOException && (problem.HResult & 0xffff) is 5 or 32;
}
