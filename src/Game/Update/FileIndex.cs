using System.IO.Hashing;

namespace Dawnmere.Game;

/// <summary>What the content network says of its files, so that damaged ones are not taken for good.</summary>
internal sealed class FileIndex
{
    public const string FileName = "index.xml";

    private readonly Dictionary<string, (long Size, string Checksum)> _files = [];

    public FileIndex()
    {
    }

    public FileIndex(XElement list)
    {
        foreach (var file in list.ElementsList("File"))
            _files[file.GetAttributeStr("Name").Replace('\\', '/')] = (file.GetAttributeLong("FileSize", -1), file.GetAttributeStr("CRC32"));
    }

    /// <summary>What is wrong with a file that was just fetched; "" when it is as listed, or not listed at all.</summary>
    public string FindFault(string name, string path)
    {
        if (!_files.TryGetValue(name, out var listed))
            return "";
        using var file = File.OpenRead(path);
        if (listed.Size >= 0 && file.Length != listed.Size)
            return $"{name} has {file.Length} bytes instead of {listed.Size}";
        if (listed.Checksum.Length == 0)
            return "";
        var checksum = new Crc32();
        checksum.Append(file);
        return FileChecksum.Text(checksum.GetCurrentHashAsUInt32()) == listed.Checksum ? "" : $"{name} was altered on its way";
    }
}
