using System.Collections;
using System.Text;

namespace Dawnmere.Game;

/// <summary>A bundle of the interface, as a manifest lists it.</summary>
public sealed class AssetBundleInfo
{
    /// <summary>Returned for every name that a manifest does not contain.</summary>
    public static readonly AssetBundleInfo Default = new();

    public string Name = "";
    public uint Crc;

    /// <summary>Whether the package contains the bundle.</summary>
    public bool IsLocal;

    /// <summary>Bundles that the assets of this one need.</summary>
    public AssetBundleInfo[] Deps = [];
}

/// <summary>List of the interface's bundles. The package has one, and the server has one.</summary>
public sealed class UIAssetManifest
{
    internal const string FileName = "main.txt";

    /// <summary>In bytes: an empty name, a checksum, a flag and a count.</summary>
    private const int MinEntrySize = 8;

    private static UIAssetManifest? _local;

    private readonly Dictionary<string, AssetBundleInfo> _bundles = [];

    public static UIAssetManifest RemoteInstance { get; internal set; } = new();

    /// <summary>The package's list. It is read at its first use.</summary>
    public static UIAssetManifest LocalInstance
    {
        get
        {
            if (_local != null)
                return _local;
            _local = new UIAssetManifest();
            var file = PathUtils.SteamingAssetsBundlePath(FileName);
            if (File.Exists(file))
                _local.Read(File.ReadAllBytes(file));
            return _local;
        }
        internal set => _local = value;
    }

    /// <summary>Whether a list was read.</summary>
    public bool IsRead => _bundles.Count > 0;

    /// <summary>Reads the package's list again. The action runs in any case.</summary>
    public IEnumerator LoadLocalAssetsConfig(Action? action) => Fetch(WebRequest.Get(PathUtils.SteamingAssetsPath(FileName)), action);

    /// <summary>Downloads the server's list. It is ignored if it differs from the signed list of files. The action runs in any
    /// case.</summary>
    public IEnumerator LoadRemoteAssetsConfig(Action? action) =>
        Fetch(WebRequest.GetDocument($"{DownloadManager.HOST}{FileName}?v={Uri.EscapeDataString(DateTime.Now.ToString())}"),
            action, DownloadedFiles.FingerprintOf(FileName));

    public static bool IsXml(byte[] bytes) => bytes.AsSpan().StartsWith("<?xml"u8);

    public bool ParseMainConfig(string textContent)
    {
        if (string.IsNullOrEmpty(textContent))
        {
            OBDebug.LogError("Main.txt 为 null");
            return false;
        }
        XElement root;
        try
        {
            root = XElement.Parse(textContent);
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException or ArgumentException)
        {
            OBDebug.LogError("UIAssetBundle 出现错误! Main : " + error.Message);
            return false;
        }
        var count = root.Element("UIAssetBundleTotalCount")?.GetAttributeInt("Count", -1) ?? -1;
        var items = root.ElementsList("UIAssetBundleItem");
        if (items.Count != count)
        {
            OBDebug.LogError($"UIAssetMainFest -- 总数量和生成UIAssetBundle节点数量不符 list:{items.Count}--UIAssetBundleTotalCount:{count}");
            return false;
        }
        var entries = CreateEntries(count);
        for (var i = 0; i < count; i++)
        {
            var item = items[i];
            var needs = item.GetAttributeInt("DepNum", -1);
            entries[i].Name = item.GetAttributeStr("Name");
            var numbers = needs == 0
                ? [] : Array.ConvertAll(item.GetAttributeStr("DepIndex").Split(','), static part => LibExt.SafeToInt32(part, -1));
            if (numbers.Length != needs || Array.Exists(numbers, number => (uint)number >= (uint)count))
            {
                OBDebug.LogError($"Main -- UI打包错误!依赖数量不相等depNum :{needs}--DepIndex : {numbers.Length}"
                    + $"-- name : {item.GetAttributeStr("Name")}");
                continue;
            }
            SetEntry(entries[i], item.GetAttributeStr("Name"), (uint)item.GetAttributeInt("Crc", -1),
                item.GetAttributeStr("IsLocal").Equals("true", StringComparison.OrdinalIgnoreCase),
                Array.ConvertAll(numbers, number => entries[number]));
        }
        return true;
    }

    public bool ParseMainConfig(byte[] textAsset)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(textAsset), Encoding.UTF8);
            var count = reader.ReadInt32();
            if (count > textAsset.Length / MinEntrySize)
                throw new InvalidDataException($"{FileName} is damaged: {count} bundles do not fit into {textAsset.Length} bytes");
            var entries = CreateEntries(count);
            foreach (var entry in entries)
            {
                var name = reader.ReadString();
                var crc = reader.ReadUInt32();
                var isLocal = reader.ReadByte() != 0;
                var needs = new AssetBundleInfo[reader.ReadUInt16()];
                for (var i = 0; i < needs.Length; i++)
                    needs[i] = entries[reader.ReadInt16()];
                SetEntry(entry, name, crc, isLocal, needs);
            }
            return true;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or IndexOutOfRangeException or FormatException)
        {
            OBDebug.LogException(error);
            return false;
        }
    }

    /// <summary>Returns the bundles on which a bundle depends. Null, with an error in the log, if the bundle is not listed.</summary>
    public AssetBundleInfo[]? GetDirectDependencies(string name)
    {
        if (_bundles.TryGetValue(name, out var info))
            return info.Deps;
        OBDebug.LogError(name + " isn't existed in asset manifest");
        return null;
    }

    public AssetBundleInfo GetAssetBundleInfo(string name) => _bundles.GetValueOrDefault(name, AssetBundleInfo.Default);

    public uint GetAssetBundleCRC(string name)
    {
        if (_bundles.TryGetValue(name, out var info))
            return info.Crc;
        OBDebug.LogError("Get AssetBundle CRC error:" + name);
        return 0;
    }

    private IEnumerator Fetch(WebRequest file, Action? action, FileFingerprint? listed = null)
    {
        OBDebug.Log(file.Url);
        using var request = file;
        yield return request;
        if (request.Error != null)
            OBDebug.LogError(request.Error);
        else if (listed != null && listed != FileFingerprint.Of(request.Bytes))
            OBDebug.LogError($"cannot use {file.Url}: its size or checksum differs from the list");
        else
            Read(request.Bytes);
        action?.Invoke();
    }

    private void Read(byte[] file)
    {
        var isXml = IsXml(file);
        var size = file.Length;
        if (isXml ? ParseMainConfig(Encoding.UTF8.GetString(file)) : ParseMainConfig(file))
            OBDebug.Log($"Main.txt 是 {(isXml ? "Xml格式" : "二进制格式")} {size}");
    }

    private void SetEntry(AssetBundleInfo entry, string name, uint crc, bool isLocal, AssetBundleInfo[] needs)
    {
        entry.Name = name;
        entry.Crc = crc;
        entry.IsLocal = isLocal;
        entry.Deps = needs;
        _bundles[name] = entry;
    }

    private static AssetBundleInfo[] CreateEntries(int count)
    {
        var entries = new AssetBundleInfo[Math.Max(0, count)];
        for (var i = 0; i < entries.Length; i++)
            entries[i] = new AssetBundleInfo();
        return entries;
    }
}
