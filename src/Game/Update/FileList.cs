namespace Dawnmere.Game;

/// <summary>The lists of files by which an update goes: one <c>File</c> for each, with name, size and checksum. Those kept
/// beside the downloads tell what lies there.</summary>
internal static class FileList
{
    public const string Name = "Name", Size = "FileSize", Checksum = "CRC32", Sum = "SHA256";

    /// <summary>The list kept on this device; an empty one when there is none yet or it is damaged.</summary>
    /// <exception cref="IOException">It cannot be read at the moment.</exception>
    public static XElement Open(string file) =>
        PathUtils.GetPersistentPath(file) is var path && File.Exists(path) && XElement.Parse(File.ReadAllBytes(path)) is { } list ? list : new XElement("Files");

    /// <summary>Changes the list beside the downloads; false when there is no room for it. What has been noted meanwhile stays, also by another game on this machine.</summary>
    public static bool Change(string file, Action<XElement> change)
    {
        var path = PathUtils.GetPersistentPath(file);
        try
        {
            using var turn = FileLock.Acquire(path + ".turn");
            var list = Open(file);
            change(list);
            return list.Save(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.LogException(error);
            return false;
        }
    }

    /// <summary>The file as a list names it. Both slashes part folders, so no "\n" in it is a line's end.</summary>
    public static string NameOf(XElement entry, string attribute = Name) => (entry.Attribute(attribute)?.Value ?? "").Replace('\\', '/');

    /// <summary>The path of an entry; null, with a line in the log, for one that would leave the folder of downloads.</summary>
    public static string? PathOf(XElement entry)
    {
        var path = NameOf(entry);
        if (SafePath.IsInside(path))
            return path;
        OBDebug.LogError("refused a file name that leaves its folder: ", path);
        return null;
    }

    /// <summary>By path; the last one of a name counts.</summary>
    public static Dictionary<string, XElement> ByPath(XElement? list)
    {
        var entries = new Dictionary<string, XElement>();
        foreach (var entry in list?.ElementsList("File") ?? [])
            entries[NameOf(entry)] = entry;
        return entries;
    }

    public static bool IsSame(XElement one, XElement other) => FileFingerprint.Of(one).IsSame(FileFingerprint.Of(other));

    /// <summary>Sizes that are missing add nothing.</summary>
    public static double TotalSize(IEnumerable<XElement> entries) => entries.Sum(static entry => (double)Math.Max(0, entry.GetAttributeLong(Size, 0)));

    /// <summary>Puts the entry in the place of the one with its name.</summary>
    public static void Put(this XElement list, XElement entry)
    {
        list.Drop(NameOf(entry));
        var copy = new XElement("File");
        foreach (var attribute in entry.Attributes())
            copy.SetAttribute(attribute.Name, attribute.Value);
        list.Add(copy);
    }

    public static void Drop(this XElement list, string path)
    {
        foreach (var entry in list.ElementsList("File").FindAll(entry => NameOf(entry) == path))
            entry.Remove();
    }
}
