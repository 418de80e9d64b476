using System.Text;

namespace Dawnmere.Game;

/// <summary>A bundle of panels, and the checksum of one version of it.</summary>
public sealed record BundleObject(string Name, uint Crc32);

/// <summary>Records which version of each panel bundle was downloaded. Safe to use from several threads.</summary>
public sealed class DownloadedAssetManifest
{
    private readonly Dictionary<string, BundleObject> _records = [];
    private readonly List<BundleObject> _added = [], _addedByZip = [];
    private readonly Lock _lock = new();
    private string _file = "";

    public static DownloadedAssetManifest Instance { get; } = new();

    /// <summary>Reads the records. A damaged file is ignored, and replaced with the next record.</summary>
    public void LoadCrcRecords(string dir, string name)
    {
        lock (_lock)
        {
            _file = $"{dir}/{name}.awb";
            Read();
        }
    }

    /// <summary>Whether this version of the bundle was downloaded and still exists. Damaged files are deleted elsewhere.</summary>
    public bool VerifyFile(string name, uint crc)
    {
        lock (_lock)
            if (!_records.TryGetValue(name, out var record) || record.Crc32 != crc)
                return false;
        return DownloadedFiles.Find("UI/" + name) != null;
    }

    /// <summary>Returns the checksum of the downloaded version, or 0 if there is none.</summary>
    public uint ChecksumOf(string name)
    {
        lock (_lock)
            return _records.TryGetValue(name, out var record) ? record.Crc32 : 0;
    }

    /// <summary>Whether the package has the bundle.</summary>
    public bool IsContainFile(string assetBundle) => File.Exists($"{PathUtils.streamingAssetsPath}/UI/{assetBundle}");

    /// <summary>Adds downloaded bundles. They count once the records are written.</summary>
    public void AddBundleObject(IEnumerable<BundleObject> bundles)
    {
        lock (_lock)
            _added.AddRange(bundles);
    }

    public void AddZipAssetBundle(string name, uint crc)
    {
        lock (_lock)
            _addedByZip.Add(new BundleObject(name, crc));
    }

    public void WriteDownloadRecords() => Write(_added);

    public void WriteZipDownloadRecords() => Write(_addedByZip);

    /// <summary>Clears the records. The caller deletes the files.</summary>
    public void ClearAllDownloadFile()
    {
        lock (_lock)
            _records.Clear();
    }

    private void Read()
    {
        if (!File.Exists(_file))
            return;
        try
        {
            using var reader = new BinaryReader(File.OpenRead(_file), Encoding.UTF8);
            while (reader.BaseStream.Position < reader.BaseStream.Length)
                Keep(new BundleObject(reader.ReadString(), reader.ReadUInt32()));
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            _records.Clear();
        }
    }

    /// <summary>Merges the new records with those of other games on this machine, and writes the whole file.</summary>
    private void Write(List<BundleObject> added)
    {
        lock (_lock)
        {
            if (added.Count == 0)
                return;
            try
            {
                using var turn = FileLock.Acquire(_file + ".turn");
                Read();
                added.ForEach(Keep);
                AtomicFile.Write(_file, file => Write(file, _records.Values));
                added.Clear();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // These records are written with the next ones.
                OBDebug.LogError(error.Message);
            }
        }
    }

    private static void Write(Stream file, IEnumerable<BundleObject> bundles)
    {
        using var writer = new BinaryWriter(file, Encoding.UTF8, leaveOpen: true);
        foreach (var bundle in bundles)
        {
            writer.Write(bundle.Name);
            writer.Write(bundle.Crc32);
        }
    }

    private void Keep(BundleObject bundle) => _records[bundle.Name] = bundle;
}
