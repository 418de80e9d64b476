namespace Dawnmere.Game;

/// <summary>Which files an update fetches itself, and which it leaves until they are asked for.</summary>
public static class LogicResDownload
{
    /// <summary>How the names of the files begin that are fetched in any case; while it is empty, that is all of them.</summary>
    public static readonly List<string> ForceDownloadRes = [];

    /// <summary>The content network's list of files, for the packs that are fetched while the player plays.</summary>
    public static XElement? NetIndexXML;

    public static string ReadXmlConfigStr(XElement? xml, string root, string attrribName) => Global.ReadXmlConfigStr(xml, root, attrribName);

    public static bool IsInPackage(string fileName) => DownloadedFiles.Package.Find(fileName) != null;

    public static bool IsInForceUpdateList(string tagFile) =>
        ForceDownloadRes.Count == 0 || ForceDownloadRes.Exists(start => tagFile.StartsWith(start, StringComparison.Ordinal));
}
