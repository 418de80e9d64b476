namespace Dawnmere.Game;

/// <summary>What every table has in common that is read from a document in a bundle. All are read on the main thread.</summary>
internal static class XmlTable
{
    private const string DocumentReader = "GetResVOXml";

    /// <summary>Takes the table's text out of its bundle and hands it on with both names. Nothing thrown here reaches the caller.</summary>
    public static void Load(string file, string bundleName, Action<string, string, string> parse)
    {
        try
        {
            var name = XmlManager.GetOnlyFileName(file)!;
            if (FindAsset(name, bundleName) is { } asset)
                parse(asset.Text, name, bundleName);
        }
        catch (Exception error)
        {
            ReportBroken(DocumentReader, bundleName, file);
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
        ReportBroken(reader, bundleName, name);
        return null;
    }

    /// <summary>Every row element of a document, in order; none is an error of the table.</summary>
    public static List<XElement> Rows(string text, string element, string xmlName, string resName)
    {
        var rows = XElement.Parse(text).ElementsList(element);
        if (rows.Count == 0)
            ReportBroken(DocumentReader, resName, xmlName);
        return rows;
    }

    /// <summary>Makes a row of each element and hands it on.</summary>
    /// <param name="forget">Empties a cache that is filled anew; without rows it stays as it was.</param>
    public static void Fill<T>(string text, string element, string xmlName, string resName, Action<T> store, Action? forget = null)
        where T : XmlRow, new()
    {
        var elements = Rows(text, element, xmlName, resName);
        if (elements.Count > 0)
            forget?.Invoke();
        foreach (var found in elements)
            store(XmlRow.From<T>(found));
    }

    private static void ReportBroken(string reader, string bundleName, string name) =>
        OBDebug.LogError($"{reader}异常, 从缓存获取 {bundleName}后，解析: {name} 失败");
}
