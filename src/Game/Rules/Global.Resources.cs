namespace ZaVidaRideva.GameEngine.Logic;

// Paths of images and documents, and short forms for reading them.
public static partial class Global
{
    public static string GetBigImageTexture(string id) => $"NetImages/Image/{id}.png";

    public static string GetGoodsIconString(string name) => $"NetImages/GameRes/Images/Goods/{name}.png";

    public static string GetGoodsIconString(int iconID) => GetGoodsIconString(iconID.ToString());

    public static string GetPrefabString(string score, bool isHasFlag) =>
        "Prefabs/Atlas/" + score + (isHasFlag && !score.EndsWith("_atlas", StringComparison.Ordinal) ? "_atlas" : "");

    public static string WebPath(string uri) => PathUtils.WebPath(uri);

    public static string GetZhuanShengXmlFilePath() => string.Format(GAME_CONFIG_ZHUANSHENG_FILE, ViceOccUtils.GetRoleOcc());

    public static XElement? GetGameResXml(string xmlName) => XmlManager.GetGameResXml(xmlName);

    public static XElement? GetIsolateResXml(string xmlName) => XmlManager.GetIsolateResXml(xmlName);

    public static XElement? GetLangResXml(string xmlName) => XmlManager.GetLangResXml(xmlName);

    public static XElement? GetGameMapXml(int mapPicCode, string xmlName) =>
        XmlManager.GetGameMapXml(mapPicCode, xmlName, CurrentMapLoader);

    public static XElement? GetGameMapSettingsXml(int mapCode, string xmlName) => XmlManager.GetGameMapSettingsXml(mapCode, xmlName);

    public static string? GetGameResTxt(string textName) => TextManager.GetGameResTxt(textName);

    /// <summary>Reads a document that is built into the program. Null if it is missing or invalid.</summary>
    public static XElement? GetXmlFromResource(string xmlName)
    {
        try
        {
            return Resources.Load<TextAsset>(xmlName[..xmlName.LastIndexOf('.')]) is { } asset ? XElement.Parse(asset.Text) : null;
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
            return null;
        }
    }

    public static XElement? GetXElement(XElement? element, string newroot) => XmlManager.GetXElement(element, newroot);

    public static XElement? GetXElement(XElement? element, string newroot, string attribute, string value) =>
        XmlManager.GetXElement(element, newroot, attribute, value);

    public static XElement? GetXElement(XElement? element, string newroot, string attribute1, string value1, string attribute2,
        string value2) =>
        XmlManager.GetXElement(element, newroot, attribute1, value1, attribute2, value2);

    public static List<XElement> GetXElementList(XElement? element, string newroot) => XmlManager.GetXElementList(element, newroot);

    public static List<XElement>? GetXElementList(XElement? element, string newroot, string attribute, string value) =>
        element == null ? null : GetXElementList(element, newroot).FindAll(found => found.Attribute(attribute)?.Value == value);

    public static string GetXElementAttributeStr(XElement? element, string attributeName) =>
        XmlManager.GetXElementAttributeStr(element, attributeName);

    public static int GetXElementAttributeInt(XElement? element, string attributeName) =>
        XmlManager.GetXElementAttributeInt(element, attributeName);

    public static long GetXElementAttributeLong(XElement? element, string attributeName) =>
        XmlManager.GetXElementAttributeLong(element, attributeName);

    public static double GetXElementAttributeDouble(XElement? element, string attributeName) =>
        XmlManager.GetXElementAttributeDouble(element, attributeName);

    public static float GetXElementAttributeFloat(XElement? element, string attributeName) =>
        XmlManager.GetXElementAttributeFloat(element, attributeName);

    public static string ReadXmlConfigStr(XElement? xml, string root, string attrribName) =>
        FindSection(xml, root)?.GetAttributeStr(attrribName) ?? "";

    public static int ReadXmlConfigInt(XElement? xml, string root, string attrribName) =>
        FindSection(xml, root)?.GetAttributeInt(attrribName, -1) ?? -1;

    public static bool EnableZipDownLoad() => ReadXmlConfigInt(NetVersionXML, "Info", "isZip") > 0;

    /// <summary>Writes a file atomically: after a crash the old or the new version is complete. Returns false if writing fails.</summary>
    public static bool SaveBytesToFile(string path, byte[]? bytes)
    {
        if (bytes == null)
            return false;
        try
        {
            if (path.Replace('\\', '/').Split('/').Contains(".."))
                throw new IOException($"cannot use the file \"{path}\": the path leaves its folder");
            AtomicFile.Write(path, bytes);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            OBDebug.LogException(error);
            return false;
        }
    }

    private static XElement? FindSection(XElement? xml, string root) => root.Length == 0 ? xml : xml?.ElementEx(root);
}
