namespace Dawnmere.Game;

/// <summary>What the content network says of its files, so that damaged ones are not taken for good.</summary>
internal sealed class FileIndex
{
    private readonly Dictionary<string, (long Size, string Checksum)> _files = [];

    public FileIndex()
    {
    }

    public FileIndex(XElement list)
    {
        foreach (var file in list.ElementsList("File"))
            _files[FileList.NameOf(file)] = FileList.Form(file);
    }

    /// <summary>Null for a file that is not listed.</summary>
    public (long Size, string Checksum)? Find(string name) => _files.TryGetValue(name, out var listed) ? listed : null;
}
