namespace Dawnmere.Game;

/// <summary>Lists of files: one <c>File</c> element for each, with name, size and checksums.</summary>
internal static class FileList
{
    public const string Name = "Name", Size = "FileSize", Crc32 = "CRC32", Sha256 = "SHA256";

    /// <summary>Attribute of files that are downloaded later.</summary>
    public const string Later = "Later";

    /// <summary>Returns a list from the player's folder; an empty one if it is missing or damaged.</summary>
    /// <exception cref="IOException">The file cannot be read at the moment.</exception>
    public static XElement Open(string file) =>
        PathUtils.GetPersistentPath(file) is var path && File.Exists(path) && XElement.Parse(File.ReadAllBytes(path)) is { } list
            ? list : new XElement("Files");

    /// <summary>Waits until no other game on this machine changes the list or its files.</summary>
    public static IDisposable Lock(string file) => FileLock.Acquire(PathUtils.GetPersistentPath(file + ".turn"));

    /// <summary>Changes a list in the player's folder. Other games on this machine may change it at the same time.</summary>
    /// <returns>False if it cannot be written.</returns>
    public static bool Change(string file, Action<XElement> change)
    {
        var path = PathUtils.GetPersistentPath(file);
        try
        {
            using var turn = Lock(file);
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

    /// <summary>Returns the name of an entry with slashes between folders.</summary>
    public static string NameOf(XElement entry, string attribute = Name) => (entry.Attribute(attribute)?.Value ?? "").Replace('\\', '/');

    /// <summary>Returns the entries by name. The last one of a name counts; names that would leave the player's folder are
    /// ignored.</summary>
    public static Dictionary<string, XElement> ByPath(XElement? list)
    {
        var entries = new Dictionary<string, XElement>();
        foreach (var entry in list?.ElementsList("File") ?? [])
            if (SafePath.IsInside(NameOf(entry))) entries[NameOf(entry)] = entry;
            else OBDebug.LogError("refused a file name that leaves its folder: ", NameOf(entry));
        return entries;
    }

    public static bool IsSame(XElement? one, XElement other) => one != null && FileFingerprint.Of(one) == FileFingerprint.Of(other);

    /// <summary>Returns the sum of all sizes in bytes. Missing sizes count as 0.</summary>
    public static double TotalSize(IEnumerable<XElement> entries) =>
        entries.Sum(static entry => (double)Math.Max(0, entry.GetAttributeLong(Size, 0)));

    public static XElement ToEntry(string name, FileFingerprint file)
    {
        var entry = new XElement("File");
        entry.SetAttribute(Name, name);
        entry.SetAttribute(Size, file.Size.ToString());
        entry.SetAttribute(Crc32, file.Crc32);
        if (file.Sha256.Length > 0) entry.SetAttribute(Sha256, file.Sha256);
        return entry;
    }

    /// <summary>Replaces the entries of these names, and adds new ones.</summary>
    public static void Put(this XElement list, IReadOnlyCollection<XElement> entries)
    {
        list.Drop(entries.Select(static entry => NameOf(entry)));
        foreach (var entry in entries) list.Add(entry);
    }

    public static void Drop(this XElement list, IEnumerable<string> names)
    {
        var dropped = names.ToHashSet();
        foreach (var entry in list.ElementsList("File").FindAll(entry => dropped.Contains(NameOf(entry))))
            entry.Remove();
    }
}
