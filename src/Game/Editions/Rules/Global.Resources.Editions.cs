namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static string GetGameResImageURL(string uri) => PathUtils.WebPath("NetImages/GameRes/" + uri);

    /// <summary>Returns an image that is filled when its download has finished.</summary>
    public static BitmapData GetGameResImage(string uri)
    {
        var picture = new BitmapData(null);
        new Downloader(picture).GetResourceByVer(GetGameResImageURL(uri), SafeConvertToInt32(ResSwfVer));
        return picture;
    }

    public static List<XElement> GetJingGao() => GetXElementList(GetIsolateResXml(GAME_CONFIG_JINGGAO_FILE), "JingGao");

    public static string[] GetXElementAttributeStrArray(XElement? element, string attributeName, string newroot, char spliteChar) =>
        GetXElementAttributeStr(element, attributeName) is { Length: > 0 } text ? text.Split(spliteChar) : [];

    public static int[] GetXElementAttributeIntArray(XElement? element, string attributeName, string newroot) =>
        ConvertExt.String2IntArray(GetXElementAttributeStr(element, attributeName), ',') ?? [];
}
