namespace Dawnmere.Base;

/// <summary>Replaces files so that one of the two, the old or the new, is whole at any moment: whatever happens to the disk,
/// the program or the power.</summary>
public static class SafeFile
{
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
            File.Move(fresh, path, overwrite: true);
        }
        catch
        {
            File.Delete(fresh);
            throw;
        }
    }

    public static void Write(string path, ReadOnlyMemory<byte> bytes) => Write(path, file => file.Write(bytes.Span));
}
