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

    /// <summary>Keeps what the server says in order, and of two beginnings that lead to the same files the shorter one.</summary>
    public static void Force(IEnumerable<string> starts)
    {
        ForceDownloadRes.Clear();
        foreach (var start in starts.Order(StringComparer.Ordinal))
            if (ForceDownloadRes.Count == 0 || !start.StartsWith(ForceDownloadRes[^1], StringComparison.Ordinal))
                ForceDownloadRes.Add(start);
    }

    /// <summary>Only the last one before the name can be its beginning: both lists are as long as the server likes.</summary>
    public static bool IsInForceUpdateList(string tagFile) => ForceDownloadRes.Count == 0 || ForceDownloadRes.BinarySearch(tagFile, StringComparer.Ordinal) is var at &&
        (at >= 0 || ~at > 0 && tagFile.StartsWith(ForceDownloadRes[~at - 1], StringComparison.Ordinal));
}
