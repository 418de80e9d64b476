namespace Dawnmere.Game;

/// <summary>What every table has in common that is read from a document in a bundle. All are read on the main thread.</summary>
internal static class XmlTable
{
    private const string DocumentReader = "GetResVOXml";

    /// <summary>Takes the table's text out of its bundle and hands it on. Nothing thrown here reaches the caller.</summary>
    public static void Load(string file, string bundleName, Action<string> parse)
    {
        try
        {
            var name = XmlManager.GetOnlyFileName(file)!;
            if (FindAsset(name, bundleName) is { } asset)
                parse(asset.Text);
        }
        catch (Exception error)
        {
            ReportBroken(bundleName, file);
            OBDebug.LogException(error);
        }
    }

    /// <summary>The table's file, or null with a line in the log, which begins with the name of the reader.</summary>
    public static TextAsset? FindAsset(string name, string bundleName, string reader = DocumentReader)
    {
        if (AssetBundleManager.GetAssetBundle(bundleName) is not { } bundle)
        {
            OBDebug.LogError($"{reader}异常, 缓存中没找到 {bundleName}");
            return null;
        }
        if (bundle.Load<TextAsset>(name) is { } asset)
            return asset;
        ReportBroken(bundleName, name, reader);
        return null;
    }

    /// <summary>Tells that a table was found but cannot be used.</summary>
    public static void ReportBroken(string bundleName, string name, string reader = DocumentReader) =>
        OBDebug.LogError($"{reader}异常, 从缓存获取 {bundleName}后，解析: {name} 失败");
}
