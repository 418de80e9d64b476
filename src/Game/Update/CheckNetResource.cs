using System.Collections;

namespace Dawnmere.Game;

/// <summary>Requests every file of the server's list, to find those that are missing there. A tool for developers.</summary>
public class CheckNetResource : Behaviour
{
    public static XElement? VersionXml, NetVersionXML, NetIndexXML;
    public static string URL = "";

    /// <summary>URLs of the failed requests, one per line.</summary>
    [NotSerialized] public string FailedFiles = "";
    [NotSerialized] public int CurrLoadedCount, FailCount, TotalCount;

    public IEnumerator CheckResource()
    {
        using var packaged = WebRequest.Get(PathUtils.SteamingAssetsPath_DontUseThis("version.xml"));
        yield return packaged;
        VersionXml = packaged.Error == null ? XElement.Parse(Program.Unwrap([.. packaged.Bytes])) : null;
        if (VersionXml == null)
        {
            OBDebug.LogError(packaged.Error, "安装包中Version.xml错误");
            yield break;
        }
        using var version = WebRequest.GetRemote(UpdateGame.AddTimestamp((UpdateGame.OwnServer
            ?? VersionXml.GetAttributeStr("URL")) + "version.xml"));
        yield return version;
        if (IsMissing(version))
            yield break;
        NetVersionXML = XElement.Parse(Program.Unwrap([.. version.Bytes]));
        if (NetVersionXML == null)
        {
            OBDebug.LogError("没有找到远程的version.xml");
            yield break;
        }
        URL = NetVersionXML.GetAttributeStr("URL");
        using var index = WebRequest.GetRemote($"{URL}{DownloadedFiles.IndexName}?v={Global.GetTimeStamp()}");
        yield return index;
        if (IsMissing(index))
            yield break;
        NetIndexXML = SignedList.Read(index.Bytes, DownloadedFiles.IndexName);
        var files = NetIndexXML?.ElementsList("File") ?? [];
        CurrLoadedCount = 0;
        FailCount = 0;
        TotalCount = files.Count;
        foreach (var file in files)
        {
            var checksum = file.GetAttributeStr(FileList.Crc32) is { Length: > 0 } listed ? listed : Global.GetTimeStamp().ToString();
            using var request = WebRequest.GetRemote(FileFetch.Address(URL, FileList.NameOf(file), checksum));
            yield return request;
            if (request.Error == null)
            {
                CurrLoadedCount++;
                continue;
            }
            FailCount++;
            FailedFiles += request.Url + "\n";
            OBDebug.LogError(request.Error);
        }
        FailedFiles += "\n Over";
    }

    private bool IsMissing(WebRequest request)
    {
        if (request.Error == null)
            return false;
        OBDebug.LogError(request.Error);
        FailedFiles += $"Critical Error：{request.Url}\n";
        return true;
    }
}
