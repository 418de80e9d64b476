using System.Text;

namespace Dawnmere.Game;

/// <summary>A bundle of the interface and the checksum of one form of it.</summary>
public sealed record BundleObject(string Name, uint Crc32);

/// <summary>Remembers in which form each bundle of the interface was downloaded. Downloads on other threads write here too.</summary>
public sealed class DownloadedAssetManifest
{
    private readonly Dictionary<string, BundleObject> _records = [];
    private readonly List<BundleObject> _added = [], _addedByZip = [];
    private readonly Lock _lock = new();
    private string _file = "";

    public static DownloadedAssetManifest Instance { get; } = new();

    /// <summary>Reads the records of former runs. A damaged file counts as none and is written anew next time.</summary>
    public void LoadCrcRecords(string dir, string name)
    {
        lock (_lock)
        {
            _file = $"{dir}/{name}.awb";
            Read();
        }
    }

    /// <summary>Whether the bundle was downloaded in exactly this form, and is still there: damaged files are deleted.</summary>
    public bool VerifyFile(string name, uint crc)
    {
        lock (_lock)
            if (!_records.TryGetValue(name, out var record) || record.Crc32 != crc)
                return false;
        return DownloadedFiles.Find("UI/" + name) != null;
    }

    /// <summary>The checksum of the bundle that was downloaded last, 0 when none was.</summary>
    public uint FormOf(string name)
    {
        lock (_lock)
            return _records.TryGetValue(name, out var record) ? record.Crc32 : 0;
    }

    /// <summary>Whether the package carries the bundle.</summary>
    public bool IsContainFile(string assetBundle) => File.Exists($"{PathUtils.streamingAssetsPath}/UI/{assetBundle}");

    /// <summary>Notes bundles that were downloaded; they count from the next writing on.</summary>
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

    /// <summary>Forgets all; whoever calls it deletes the files.</summary>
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

    /// <summary>The file is always written whole: one that broke off in the middle would count for nothing. Another game on this machine keeps its records there, too.</summary>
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
                // The bundles are there all the same: their records are written with the next ones.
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
