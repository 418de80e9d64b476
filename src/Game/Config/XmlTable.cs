namespace Dawnmere.Game;

/// <summary>Loads tables that are packaged as XML. Only for the main thread.</summary>
internal static class XmlTable
{
    private const string DocumentReader = "GetResVOXml";

    /// <summary>Passes the text of a table to <paramref name="parse"/>. Logs all exceptions instead of throwing them.</summary>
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

    /// <summary>Returns the table's file, or logs an error and returns null.</summary>
    /// <param name="reader">Name at the start of the log line.</param>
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

    /// <summary>Logs that a table exists but cannot be used.</summary>
    public static void ReportBroken(string bundleName, string name, string reader = DocumentReader) =>
        OBDebug.LogError($"{reader}异常, 从缓存获取 {bundleName}后，解析: {name} 失败");
}
