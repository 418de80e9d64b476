using System.Globalization;
using System.Text;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Finds XML documents in the configuration bundles, caches the small ones, and reads their attributes.</summary>
public static class XmlManager
{
    /// <summary>Parsed documents by file name without path, from all bundles. They are shared, so callers must not change them.</summary>
    public static readonly Dictionary<string, XElement> XmlInfo = [];

    /// <summary>The largest tables. They are converted to rows once, so their documents are not cached.</summary>
    public static readonly Dictionary<string, byte> NotCacheXMLDict = [];

    /// <summary>Returns the file name without folder and extension: "Goods" for "Config/Goods.Xml". Null for an empty name.</summary>
    public static string? GetOnlyFileName(string? fileName)
    {
        if (string.IsNullOrEmpty(fileName))
            return null;
        var slash = fileName.LastIndexOf('/');
        var dot = fileName.LastIndexOf('.');
        return fileName[(slash + 1)..(dot > slash ? dot : fileName.Length)];
    }

    public static void Init()
    {
        if (NotCacheXMLDict.Count > 0)
            return;
        var monsters = Global.VersionCode > 0 && Context.IsAPPVerify ? "MonstersIosVerify" : "Monsters";
        foreach (var name in new[]
        {
            "Goods", monsters, "npcs", "SystemTasks", "ChengJiu", "SV_FuMo", "Decorations", "BundleDependencies", "FuBen",
            "FuBenPingFen", "LevelUp", "Magics", "Settings", "NvShenTap", "NvShenUp", "SystemOpen",
        })
            NotCacheXMLDict[name] = 0;
    }

    public static XElement? GetResXml(string bundleName, string fileName)
    {
        Init();
        var key = GetOnlyFileName(fileName);
        if (key == null)
            return null;
        if (XmlInfo.TryGetValue(key, out var known))
            return known;
        return TextManager.GetResTxt(bundleName, key) is { } text ? Parse(text, NotCacheXMLDict.ContainsKey(key) ? null : key) : null;
    }

    public static XElement? GetGameResXml(string fileName) =>
        GetResXml(Consts.GAME_RES_NAME, fileName) ?? GetResXml(Consts.GAME_RES_NAME_VO, fileName);

    public static XElement? GetIsolateResXml(string fileName) =>
        GetResXml(Consts.ISOLATE_RES_NAME, fileName) ?? GetResXml(Consts.ISOLATE_RES_NAME_VO, fileName);

    public static XElement? GetLangResXml(string fileName) => GetResXml(Consts.ISOLATE_RES_NAME, fileName);

    public static XElement? GetLoginResXml(string fileName) => GetResXml(Consts.LOGIN_RES_NAME, fileName);

    /// <summary>Returns a document from the map's own bundle, such as "Mask.xml".</summary>
    public static XElement? GetGameMapXml(int mapPicCode, string fileName, Bundle? bundle)
    {
        var key = "MapConfig" + mapPicCode;
        if (XmlInfo.TryGetValue(key, out var known))
            return known;
        if (!bundle.Exists())
        {
            OBDebug.LogError("CurrentMapLoader Assetbundle 未缓存 | " + key);
            return null;
        }
        var name = GetOnlyFileName(fileName) ?? "";
        if (bundle.Load<TextAsset>(name) is { } asset)
            return Parse(asset.Text, key);
        OBDebug.LogError("CurrentMapLoader assetbundle中不存在该资源 : " + name);
        return null;
    }

    /// <summary>Returns a document with the objects of a map: "npcs.xml", "Monsters.xml", "MapConfig.xml", "teleports.xml" or
    /// "guangmu.xml".</summary>
    public static XElement? GetGameMapSettingsXml(int mapCode, string fileName)
    {
        var name = GetOnlyFileName(fileName);
        var key = "Map" + mapCode + name;
        if (XmlInfo.TryGetValue(key, out var known))
            return known;
        if (AssetBundleManager.CurrentMapSettingsLoader.OrNull() is { } bundle)
            return bundle.Load<TextAsset>(mapCode + name) is { } asset ? Parse(asset.Text, key) : null;
        OBDebug.LogError("CurrentMapLoader Assetbundle 未缓存");
        return null;
    }

    public static XElement? GetXElement(string key) => XmlInfo.GetValueOrDefault(key);

    public static void AddXElement(string key, XElement root) => XmlInfo.TryAdd(key, root);

    public static void RemoveXElement(string key) => XmlInfo.Remove(key);

    public static void ClearPartXml() => XmlInfo.Clear();

    public static void SaveXElementToFile(string path, XElement root) => File.WriteAllText(path, root.ToString(), new UTF8Encoding(false));

    public static XElement? GetXElement(XElement? element, string name) => element?.ElementEx(name);

    public static List<XElement> GetXElementList(XElement? element, string name) =>
        element == null ? [] : name == "*" ? [.. element.Elements()] : element.ElementsList(name);

    public static XElement? GetXElement(XElement? element, string name, string attribute, string value) =>
        element?.DescendantsAndSelf(name).FirstOrDefault(found => found.Attribute(attribute)?.Value == value);

    public static XElement? GetXElement(XElement? element, string name, string attribute1, string value1, string attribute2,
        string value2) =>
        element?.DescendantsAndSelf(name).FirstOrDefault(
            found => found.Attribute(attribute1)?.Value == value1 && found.Attribute(attribute2)?.Value == value2);

    public static string? GetXElementNodePath(XElement? element)
    {
        if (element == null)
            return null;
        var path = element.Name;
        for (var above = element.Parent; above != null; above = above.Parent)
            path = above.Name + "/" + path;
        return path;
    }

    public static XAttribute? GetAttribute(XElement? element, string attribute)
    {
        if (element == null)
            return null;
        var found = element.Attribute(attribute);
        if (found == null && attribute != "HotExtended")
            OBDebug.LogError(GetXElementNodePath(element) + " Xml节点下属性不存在 : " + attribute);
        return found;
    }

    public static string GetXElementAttributeStr(XElement? element, string attribute) => GetAttribute(element, attribute)?.Value ?? "";

    public static int GetXElementAttributeInt(XElement? element, string attribute) =>
        int.TryParse(GetAttribute(element, attribute)?.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)
            ? value
            : -1;

    public static long GetXElementAttributeLong(XElement? element, string attribute) =>
        Read<long>(element, attribute, NumberStyles.Integer);

    public static double GetXElementAttributeDouble(XElement? element, string attribute) =>
        Read<double>(element, attribute, NumberStyles.Float);

    public static float GetXElementAttributeFloat(XElement? element, string attribute) =>
        Read<float>(element, attribute, NumberStyles.Float);

    private static T Read<T>(XElement? element, string attribute, NumberStyles style) where T : System.Numerics.INumber<T>
    {
        var text = GetAttribute(element, attribute)?.Value;
        if (string.IsNullOrEmpty(text))
            return -T.One;
        if (T.TryParse(text, style, CultureInfo.InvariantCulture, out var value))
            return value;
        OBDebug.Log(string.Format("读取属性: {0} 失败, xml节点名: {1}", attribute, GetXElementNodePath(element)));
        return -T.One;
    }

    /// <summary>Parses a document and, if a key is given, caches it. Returns null for invalid XML, which is not cached.</summary>
    private static XElement? Parse(string text, string? key)
    {
        try
        {
            var root = XElement.Parse(text);
            if (key != null)
                XmlInfo.TryAdd(key, root);
            return root;
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
            return null;
        }
    }
}
