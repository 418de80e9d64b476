using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.IO.Hashing;

namespace Dawnmere.Engine;

/// <summary>An archive of assets. Names are case-insensitive and may be the full path, the file name, or the name without extension.
/// Opening a file twice gives two bundles with their own assets.</summary>
public sealed class Bundle : EngineObject
{
    /// <summary>Limit for the unpacked size relative to the file, against zip bombs.</summary>
    private const long MaxUnpackRatio = 50;

    /// <summary>Bundles may always unpack to this size in bytes.</summary>
    private const long MinUnpackLimit = 16 << 20;

    private static readonly List<Bundle> OpenBundles = [];

    private readonly Dictionary<string, List<ZipArchiveEntry>> _entries = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<(string Path, AssetImporters.Reader Read), EngineObject?> _loaded = [];
    private readonly Lock _archiveLock = new();
    private readonly ZipArchive _archive;
    private readonly List<string> _names = [];

    private Bundle(Stream file, string name)
    {
        Name = name;
        _archive = new ZipArchive(file, ZipArchiveMode.Read);
        if (_archive.Entries.Sum(static entry => entry.Length) is var size && size > Math.Max(MinUnpackLimit, file.Length * MaxUnpackRatio))
            throw new InvalidDataException($"its uncompressed size is given as {size} bytes");
        foreach (var entry in _archive.Entries)
        {
            _names.Add(entry.FullName);
            AddName(entry.FullName, entry);
            if (entry.FullName.Contains('/'))
                AddName(entry.Name, entry);
            AddName(Path.GetFileNameWithoutExtension(entry.Name), entry);
            AddName(Path.ChangeExtension(entry.FullName, null), entry);
        }
    }

    /// <summary>All open bundles, the latest last. References between bundles are resolved among them.</summary>
    public static IReadOnlyList<Bundle> AllOpen => OpenBundles;

    /// <summary>Full paths of all entries.</summary>
    public IReadOnlyList<string> AssetNames => _names;

    /// <summary>Returns null, and logs an error, if the file is missing or no valid bundle.</summary>
    /// <param name="path">Path of the file.</param>
    /// <param name="verify">Checks the checksum of every entry. Use it for downloads.</param>
    public static Bundle? Open(string path, bool verify = false) =>
        Read(path) is { } file ? Register(TryOpen(file, Path.GetFileName(path), verify)) : null;

    public static Bundle? Open(byte[] bytes, string name) => Register(TryOpen(bytes, name));

    public static LoadTask<Bundle> OpenAsync(string path, bool verify = false) =>
        OpenAsync(() => Read(path), Path.GetFileName(path), verify);

    public static LoadTask<Bundle> OpenAsync(byte[] bytes, string name) => OpenAsync(() => bytes, name, verify: false);

    /// <summary>Whether the bytes begin with the signature of a bundle.</summary>
    public static bool LooksLikeBundle(ReadOnlySpan<byte> bytes) => bytes.StartsWith("PK"u8);

    /// <summary>Whether the file is readable but damaged. Returns false if it is locked, or too large for the memory.</summary>
    public static bool IsDamaged(string path)
    {
        if (!File.Exists(path) || Read(path) is not { } bytes)
            return false;
        try
        {
            new Bundle(new MemoryStream(bytes, writable: false), path).Verify();
            return false;
        }
        catch (Exception error) when (error is InvalidDataException or IOException or OverflowException)
        {
            return true;
        }
        catch (OutOfMemoryException)
        {
            return false;
        }
    }

    public bool Contains(string name) => !IsDestroyed && _entries.ContainsKey(NormalizePath(name));

    /// <summary>Returns the asset with this name and type, or null. A template is returned as a prototype to be instantiated.</summary>
    public T? Load<T>(string name) where T : EngineObject => (T?)Load(name, typeof(T));

    public EngineObject? Load(string name, Type kind)
    {
        if (IsDestroyed || !_entries.TryGetValue(NormalizePath(name), out var entries))
            return null;
        foreach (var entry in entries)
        {
            if (AssetImporters.Find(entry.FullName, kind) is not { } read)
                continue;
            var key = (entry.FullName, read);
            if (_loaded.TryGetValue(key, out var known) && (known == null || known.Exists()))
                return known;
            EngineObject? asset = null;
            // A template that contains itself finds null here, which ends the recursion.
            _loaded[key] = null;
            try
            {
                asset = read(ReadEntry(entry), entry.FullName, this);
            }
            catch (Exception error)
            {
                EngineLog.Error($"{Name}/{entry.FullName} cannot be read: {error.Message}");
            }
            asset ??= AssetImporters.CreatePlaceholder(kind, entry.FullName);
            if (asset is { Name: "" })
                asset.Name = Path.GetFileNameWithoutExtension(entry.Name);
            return _loaded[key] = asset;
        }
        return null;
    }

    /// <summary>Reads all models or sounds of the bundle on another thread, so that later calls of <see cref="Load{T}"/> return at
    /// once.</summary>
    /// <param name="progress">Called on that thread with the fraction that has been read.</param>
    public LoadTask<Bundle> ReadAsync<T>(Action<float>? progress = null) where T : EngineObject
    {
        var files = _archive.Entries.Select(static entry => (Entry: entry, Read: AssetImporters.Find(entry.FullName, typeof(T))!))
            .Where(file => file.Read != null && !_loaded.ContainsKey((file.Entry.FullName, file.Read))).ToList();
        if (files.Count == 0)
            return LoadTask<Bundle>.Done(this);
        var reading = LoadTask<EngineObject?[]>.Run(() =>
        {
            try
            {
                var assets = new EngineObject?[files.Count];
                for (var i = 0; i < assets.Length; i++)
                {
                    assets[i] = files[i].Read(ReadEntry(files[i].Entry), files[i].Entry.FullName, this);
                    progress?.Invoke((i + 1f) / assets.Length);
                }
                return assets;
            }
            catch (ObjectDisposedException)
            {
                // The bundle was closed in the meantime, so its assets are no longer needed.
                return null;
            }
        });
        var task = new LoadTask<Bundle>();
        reading.Then(assets =>
        {
            for (var i = 0; i < assets?.Length; i++)
                if (IsDestroyed) DestroyNow(assets[i]);
                else _loaded.TryAdd((files[i].Entry.FullName, files[i].Read), assets[i]);
            task.Complete(this);
        });
        return task;
    }

    /// <summary>Returns the unpacked file, or null if there is none.</summary>
    public byte[]? LoadBytes(string name) =>
        !IsDestroyed && _entries.TryGetValue(NormalizePath(name), out var entries) ? ReadEntry(entries[0]) : null;

    /// <summary>Same as <see cref="Load{T}"/>, as a task to wait for. It is already complete, because the file is in memory.</summary>
    public LoadTask<T> LoadAsync<T>(string name) where T : EngineObject => LoadTask<T>.Done(Load<T>(name));

    public List<T> LoadAll<T>() where T : EngineObject
    {
        var all = new List<T>();
        foreach (var name in _names)
            if (AssetImporters.Find(name, typeof(T)) != null && Load<T>(name) is { } asset)
                all.Add(asset);
        return all;
    }

    /// <summary>Closes the bundle. Its loaded assets are destroyed, or stay alive without it.</summary>
    public void Unload(bool withLoadedAssets)
    {
        if (IsDestroyed)
            return;
        OpenBundles.Remove(this);
        if (withLoadedAssets)
            foreach (var asset in _loaded.Values)
                if (asset != Texture2D.Missing)
                    DestroyNow(asset);
        _loaded.Clear();
        DestroyNow(this);
    }

    protected internal override void FreeAsset()
    {
        OpenBundles.Remove(this);
        lock (_archiveLock)
            _archive.Dispose();
    }

    /// <summary>Looks for an asset in this bundle, then in the other open ones, the latest first.</summary>
    internal EngineObject? Resolve(string name, Type kind)
    {
        if (Load(name, kind) is { } own)
            return own;
        for (var i = OpenBundles.Count - 1; i >= 0; i--)
            if (OpenBundles[i] != this && OpenBundles[i].Load(name, kind) is { } other)
                return other;
        return null;
    }

    private static LoadTask<Bundle> OpenAsync(Func<byte[]?> read, string name, bool verify)
    {
        var task = LoadTask<Bundle>.Run(() => read() is { } file ? TryOpen(file, name, verify) : null);
        task.Then(static bundle => Register(bundle));
        return task;
    }

    [return: NotNullIfNotNull(nameof(bundle))]
    private static Bundle? Register(Bundle? bundle)
    {
        if (bundle != null)
            OpenBundles.Add(bundle);
        return bundle;
    }

    private static Bundle? TryOpen(byte[] bytes, string name, bool verify = false)
    {
        try
        {
            var bundle = new Bundle(new MemoryStream(bytes, writable: false), name);
            if (verify)
                bundle.Verify();
            return bundle;
        }
        catch (Exception error) when (error is InvalidDataException or IOException or OverflowException or OutOfMemoryException)
        {
            EngineLog.Error($"{name} is no bundle or is damaged: {error.Message}");
            return null;
        }
    }

    private static byte[]? Read(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            EngineLog.Error($"bundle {path} cannot be opened: {error.Message}");
            return null;
        }
    }

    private static string NormalizePath(string name) => name.Replace('\\', '/').TrimStart('/');

    private void AddName(string name, ZipArchiveEntry entry)
    {
        if (!_entries.TryGetValue(name, out var entries))
            _entries[name] = entries = [];
        // AddName is called several times in a row for an entry. Different entries may also share a name.
        if (entries.Count == 0 || entries[^1] != entry)
            entries.Add(entry);
    }

    private void Verify()
    {
        foreach (var entry in _archive.Entries)
            if (Crc32.HashToUInt32(ReadEntry(entry)) != entry.Crc32)
                throw new InvalidDataException($"{entry.FullName} was changed");
    }

    private byte[] ReadEntry(ZipArchiveEntry entry)
    {
        lock (_archiveLock)
        {
            using var stream = entry.Open();
            var bytes = new byte[entry.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
    }
}
