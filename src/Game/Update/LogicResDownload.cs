namespace Dawnmere.Game;

/// <summary>Decides which files an update fetches at once. The others come when the game needs them.</summary>
public static class LogicResDownload
{
    /// <summary>Beginnings of the names of files that are always fetched at once. While it is empty, all files are.</summary>
    public static readonly List<string> ForceDownloadRes = [];

    /// <summary>Not used, because downloads are checked by the signed list. Scripts may set it.</summary>
    public static XElement? NetIndexXML;

    public static string ReadXmlConfigStr(XElement? xml, string root, string attrribName) =>
        Global.ReadXmlConfigStr(xml, root, attrribName);

    public static bool IsInPackage(string fileName) => DownLoadAssestManager.Instance.IsContainsInStreamAssest(fileName);

    public static bool IsInForceUpdateList(string tagFile) =>
        ForceDownloadRes.Count == 0 || ForceDownloadRes.Exists(start => tagFile.StartsWith(start, StringComparison.Ordinal));
}
