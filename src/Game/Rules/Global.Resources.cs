using System.Text;

namespace ZaVidaRideva.GameEngine.Logic;

// Where pictures and documents of the game are, and reading numbers out of texts.
public static partial class Global
{
    public static string GetBigImageTexture(string id) => $"NetImages/Image/{id}.png";

    public static string GetGoodsIconString(string name) => $"NetImages/GameRes/Images/Goods/{name}.png";

    public static string GetGoodsIconString(int iconID) => GetGoodsIconString(iconID.ToString());

    public static string GetPrefabString(string score, bool isHasFlag) =>
        "Prefabs/Atlas/" + score + (isHasFlag && !score.EndsWith("_atlas", StringComparison.Ordinal) ? "_atlas" : "");

    public static string GetGameResImageURL(string uri) => PathUtils.WebPath("NetImages/GameRes/" + uri);

    /// <summary>A picture that fills itself once it has been fetched.</summary>
    public static BitmapData GetGameResImage(string uri)
    {
        var picture = new BitmapData(null);
        new Downloader(picture).GetResourceByVer(GetGameResImageURL(uri), SafeConvertToInt32(ResSwfVer));
        return picture;
    }

    public static string WebPath(string uri) => PathUtils.WebPath(uri);

    public static string GetZhuanShengXmlFilePath() => string.Format(GAME_CONFIG_ZHUANSHENG_FILE, ViceOccUtils.GetRoleOcc());

    public static XElement? GetGameResXml(string xmlName) => XmlManager.GetGameResXml(xmlName);

    public static XElement? GetIsolateResXml(string xmlName) => XmlManager.GetIsolateResXml(xmlName);

    public static XElement? GetLangResXml(string xmlName) => XmlManager.GetLangResXml(xmlName);

    public static XElement? GetGameMapXml(int mapPicCode, string xmlName) => XmlManager.GetGameMapXml(mapPicCode, xmlName, CurrentMapLoader);

    public static XElement? GetGameMapSettingsXml(int mapCode, string xmlName) => XmlManager.GetGameMapSettingsXml(mapCode, xmlName);

    public static string? GetGameResTxt(string textName) => TextManager.GetGameResTxt(textName);

    /// <summary>A document that is built into the program.</summary>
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

    public static List<XElement> GetJingGao() => GetXElementList(GetIsolateResXml(GAME_CONFIG_JINGGAO_FILE), "JingGao");

    public static XElement? GetXElement(XElement? element, string newroot) => XmlManager.GetXElement(element, newroot);

    public static XElement? GetXElement(XElement? element, string newroot, string attribute, string value) =>
        XmlManager.GetXElement(element, newroot, attribute, value);

    public static XElement? GetXElement(XElement? element, string newroot, string attribute1, string value1, string attribute2, string value2) =>
        XmlManager.GetXElement(element, newroot, attribute1, value1, attribute2, value2);

    public static List<XElement> GetXElementList(XElement? element, string newroot) => XmlManager.GetXElementList(element, newroot);

    public static List<XElement>? GetXElementList(XElement? element, string newroot, string attribute, string value) =>
        element == null ? null : GetXElementList(element, newroot).FindAll(found => found.Attribute(attribute)?.Value == value);

    public static string GetXElementAttributeStr(XElement? element, string attributeName) => XmlManager.GetXElementAttributeStr(element, attributeName);

    public static int GetXElementAttributeInt(XElement? element, string attributeName) => XmlManager.GetXElementAttributeInt(element, attributeName);

    public static long GetXElementAttributeLong(XElement? element, string attributeName) => XmlManager.GetXElementAttributeLong(element, attributeName);

    public static double GetXElementAttributeDouble(XElement? element, string attributeName) =>
        XmlManager.GetXElementAttributeDouble(element, attributeName);

    public static float GetXElementAttributeFloat(XElement? element, string attributeName) => XmlManager.GetXElementAttributeFloat(element, attributeName);

    public static string[] GetXElementAttributeStrArray(XElement? element, string attributeName, string newroot, char spliteChar) =>
        GetXElementAttributeStr(element, attributeName) is { Length: > 0 } text ? text.Split(spliteChar) : [];

    public static int[] GetXElementAttributeIntArray(XElement? element, string attributeName, string newroot) =>
        ConvertExt.String2IntArray(GetXElementAttributeStr(element, attributeName), ',') ?? [];

    public static string ReadXmlConfigStr(XElement? xml, string root, string attrribName) => Section(xml, root)?.GetAttributeStr(attrribName) ?? "";

    public static int ReadXmlConfigInt(XElement? xml, string root, string attrribName) => Section(xml, root)?.GetAttributeInt(attrribName, -1) ?? -1;

    public static bool EnableZipDownLoad() => ReadXmlConfigInt(NetVersionXML, "Info", "isZip") > 0;

    public static int SafeConvertToInt32(string? text) => ConvertExt.SafeConvertToInt32(text ?? "");

    public static long SafeConvertToInt64(string? text) => ConvertExt.SafeConvertToInt64(text ?? "");

    public static double SafeConvertToDouble(string? text) => ConvertExt.SafeConvertToDouble(text ?? "");

    public static float SafeConvertToFloat(string? text) => ConvertExt.SafeConvertToFloat(text ?? "", 0);

    public static bool SafeConvertToBoolean(string? text) => bool.TryParse(text, out var value) && value;

    public static long SafeConvertToTicks(string? strDateTime) => ConvertExt.SafeConvertToTicks(strDateTime);

    /// <summary>The numbers of a text, each leading to itself.</summary>
    public static Dictionary<int, int> SafeConvertToDic(string? value)
    {
        var found = new Dictionary<int, int>();
        foreach (var number in string.IsNullOrEmpty(value) ? [] : ConvertExt.String2IntArray(value, ',') ?? [])
            found[number] = number;
        return found;
    }

    public static int[]? String2IntArray(string str, char ch) => ConvertExt.String2IntArray(str, ch);

    public static double[]? String2DoubleArray(string str, char ch) => ConvertExt.String2DoubleArray(str, ch);

    public static int GMax(int l, int r) => Math.Max(l, r);

    public static string StringTrim(string? source) => source?.Trim() ?? "";

    public static int GetRandomNumber(int minVal, int maxVal) => GlobalRandom.Next(minVal, maxVal);

    public static int CalcOriginalOccupationID(int Occupation) => Occupation;

    /// <summary>The text behind leading bytes that are no plain letters, such as a byte-order mark.</summary>
    public static string GetUTF8StringFromBytes(byte[] bytes)
    {
        var start = Array.FindIndex(bytes, static value => value < 0x80);
        return start < 0 ? "" : Encoding.UTF8.GetString(bytes, start, bytes.Length - start);
    }

    /// <summary>Writes a file beside the old one and then puts it in its place, so that one of the two is always whole.</summary>
    public static bool SaveBytesToFile(string path, byte[] bytes)
    {
        var temporary = path + ".new";
        try
        {
            if (path.Replace('\\', '/').Split('/').Contains(".."))
                throw new IOException($"\"{path}\" leads out of its folder");
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
                Directory.CreateDirectory(folder);
            using (var file = File.Create(temporary))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(temporary, path, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            if (File.Exists(temporary))
                File.Delete(temporary);
            OBDebug.LogException(error);
            return false;
        }
    }

    private static XElement? Section(XElement? xml, string root) => root.Length == 0 ? xml : xml?.ElementEx(root);
}
