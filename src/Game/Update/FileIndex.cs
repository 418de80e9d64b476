namespace Dawnmere.Game;

/// <summary>The files of one world, as the list of its server names them.</summary>
public sealed class FileIndex
{
    /// <summary>No file is longer, and no world larger: a list without an end would fill the disk.</summary>
    public const long LargestFile = 256 << 20, LargestWorld = 1 << 30;

    private readonly Dictionary<string, (FileFingerprint Form, string Key)> _files = [];
    private readonly string _server;

    /// <summary>Of a world that has not said yet what it is made of.</summary>
    public FileIndex() => _server = "";

    /// <summary>Of the package, which nobody but the player changes.</summary>
    public FileIndex(XElement package) : this(package, "", ContentPolicy.ClaimedTimeOf(package))
    {
    }

    /// <param name="server">Whom the game has asked for it, whatever that one calls himself.</param>
    public FileIndex(XElement list, string server) : this(list, server, null) =>
        Signed = ContentPolicy.TimeOf(list, _files.Select(static file => (file.Key, file.Value.Form.Sum)));

    private FileIndex(XElement list, string server, DateTime? signed)
    {
        _server = server;
        IsRead = true;
        Signed = signed;
        foreach (var file in list.ElementsList("File"))
            if (FileFingerprint.Of(file) is { IsKnown: true, Size: >= 0 and <= LargestFile } form && FileList.PathOf(file) is { } name)
                _files[name] = (form, form.Key(server));
    }

    private FileIndex(FileIndex other, string name, FileFingerprint form)
    {
        _server = other._server;
        IsRead = true;
        Signed = other.Signed;
        _files = new(other._files) { [name] = (form, form.Key(_server)) };
    }

    public bool IsRead { get; }

    /// <summary>When the makers of this game have signed what of it belongs to the program; null when they have not.</summary>
    public DateTime? Signed { get; init; }

    public bool IsTooLarge => _files.Values.Sum(static file => file.Form.Size) > LargestWorld;

    /// <summary>The names under which all its files are kept.</summary>
    public IEnumerable<string> Keys => _files.Values.Select(static file => file.Key);

    /// <summary>Null for a file that is not listed.</summary>
    public FileFingerprint? Find(string name) => _files.TryGetValue(name, out var file) ? file.Form : null;

    /// <summary>The name under which a file is kept; null for one that is not listed.</summary>
    public string? KeyOf(string name) => _files.TryGetValue(name, out var file) ? file.Key : null;

    /// <summary>The same with another form of one file.</summary>
    public FileIndex With(string name, FileFingerprint form) => new(this, name, form);
}
