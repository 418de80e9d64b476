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
    private bool _isDirty;

    public static DownloadedAssetManifest Instance { get; } = new();

    /// <summary>Reads the records of former runs. A damaged file counts as none and is written anew next time.</summary>
    public void LoadCrcRecords(string dir, string name)
    {
        lock (_lock)
        {
            _file = $"{dir}/{name}.awb";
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
                _isDirty = true;
            }
        }
    }

    /// <summary>Whether the bundle was downloaded in exactly this form, and is still there: damaged files are deleted.</summary>
    public bool VerifyFile(string name, uint crc)
    {
        lock (_lock)
            if (!_records.TryGetValue(name, out var record) || record.Crc32 != crc)
                return false;
        return SafePath.Join(PathUtils.persistentDataPath + "/UI", name) is { } file && File.Exists(file);
    }

    /// <summary>Whether the package carries the bundle.</summary>
    public bool IsContainFile(string assetBundle) => File.Exists($"{PathUtils.streamingAssetsPath}/UI/{assetBundle}");

    /// <summary>Notes bundles that were downloaded; they count from the next writing on.</summary>
    public void AddBundleObject(IEnumerable<BundleObject> bundles)
    {
        lock (_lock)
            foreach (var bundle in bundles)
            {
                _isDirty |= _records.ContainsKey(bundle.Name);
                _added.Add(bundle);
            }
    }

    public void AddZipAssetBundle(string name, uint crc)
    {
        lock (_lock)
            _addedByZip.Add(new BundleObject(name, crc));
    }

    public void WriteDownloadRecords() => Write(_added, ref _isDirty);

    public void WriteZipDownloadRecords()
    {
        var never = false;
        Write(_addedByZip, ref never);
    }

    /// <summary>Forgets all; whoever calls it deletes the files.</summary>
    public void ClearAllDownloadFile()
    {
        lock (_lock)
        {
            _records.Clear();
            _isDirty = true;
        }
    }

    /// <summary>Adds the new records to the file, or writes the whole file when it holds outdated ones.</summary>
    private void Write(List<BundleObject> added, ref bool isDirty)
    {
        lock (_lock)
        {
            if (!isDirty && added.Count == 0)
                return;
            foreach (var bundle in added)
                Keep(bundle);
            Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
            // A whole file is written beside the old one: whatever happens meanwhile, one of them is complete.
            var target = isDirty ? _file + ".new" : _file;
            using (var writer = new BinaryWriter(File.Open(target, isDirty ? FileMode.Create : FileMode.Append), Encoding.UTF8))
                foreach (var bundle in isDirty ? (IEnumerable<BundleObject>)_records.Values : added)
                {
                    writer.Write(bundle.Name);
                    writer.Write(bundle.Crc32);
                }
            if (isDirty)
                File.Move(target, _file, overwrite: true);
            added.Clear();
            isDirty = false;
        }
    }

    private void Keep(BundleObject bundle) => _records[bundle.Name] = bundle;
}
