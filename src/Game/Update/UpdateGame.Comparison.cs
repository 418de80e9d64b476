using System.Collections;

namespace Dawnmere.Game;

// Compares the server's list of files with those of the package and of the player's folder.
public partial class UpdateGame
{
    /// <summary>Names of files in packs that are downloaded later: while the player plays, or when the game needs them.</summary>
    private static readonly HashSet<string> LaterFiles = [];

    /// <summary>The comparison of the editions for other countries.</summary>
    public static IEnumerator CheckFileIndex()
    {
        Context.IsAPPVerify = Global.ReadXmlConfigInt(Global.NetVersionXML, "Info", "IsAppVerify") == 1;
        yield return CompareFiles();
    }

    /// <summary>The comparison of the domestic edition.</summary>
    public static IEnumerator CheckFileIndexEX()
    {
        // A package with a newer program contains all files.
        var before = ProgramCode(Global.PersistentVersionXML);
        if (Global.NetIndexXML != null && before != -1 && before < ProgramCode(Global.StreamingAssetsVersionXml))
        {
            OBDebug.Log("覆盖安装！！！！");
            DownloadedFiles.DeleteAll();
            Global.PersistentIndexXML = null;
            _downloadedCode = -1;
        }
        LogicResDownload.ForceDownloadRes.Clear();
        if (Global.NetIndexXML != null)
        {
            // Without this list all files are fetched at once.
            var forced = new DocumentFetch("ForceUpdateRes.xml");
            yield return forced.Download(AddTimestamp(BaseAddressOf(Global.NetVersionXML, "", "URL") + "/ForceUpdateRes.xml"));
            LogicResDownload.ForceDownloadRes.AddRange((forced.Document?.ElementsList("File") ?? [])
                .Select(static file => FileList.NameOf(file)));
            if (LogicResDownload.ForceDownloadRes.Count > 0)
                yield return DownLoadAssestManager.Instance.InitPackageFile();
        }
        yield return CompareFiles();
    }

    public static bool IsNeedShowUpdateGameForRes(int persistentResCode, int remoteResCode) => persistentResCode < remoteResCode;

    /// <summary>Fills both lists: files to fetch, and downloads that are replaced or no longer needed.</summary>
    public static void InitUpdateResource(List<XElement> needToUpdateList, List<string> needToDeleteList)
    {
        var packaged = FileList.ByPath(Global.StreamingAssetsIndexXML);
        var downloaded = FileList.ByPath(Global.PersistentIndexXML);
        var remote = FileList.ByPath(Global.NetIndexXML);
        foreach (var (name, entry) in remote)
        {
            if (name.Contains("version.xml") || name.Contains("index.xml") || name.Contains("indexAll.xml"))
                continue;
            if (FileList.IsSame(downloaded.GetValueOrDefault(name), entry) && File.Exists(PathUtils.GetPersistentPath(name)))
                continue;
            if (Global.IsMiniPackage || !FileList.IsSame(packaged.GetValueOrDefault(name), entry))
                AddToUpdateList(entry, needToUpdateList, name, needToDeleteList);
            else if (downloaded.ContainsKey(name))
                AddToDeleteList(name, needToDeleteList); // the package has the right one
        }
        foreach (var name in downloaded.Keys.Where(name => !remote.ContainsKey(name)))
            AddToDeleteList(name, needToDeleteList);
    }

    public static void AddToUpdateList(XElement item, List<XElement> needToUpdateList, string name, List<string> needToDeleteList)
    {
        needToUpdateList.Add(item);
        AddToDeleteList(name, needToDeleteList);
    }

    /// <summary>Marks a file for deletion. It is deleted only when the whole update is downloaded, or an interrupted update would leave a
    /// game with missing files.</summary>
    public static void AddToDeleteList(string name, List<string> needToDeleteList) => needToDeleteList.Add(name);

    private static IEnumerator CompareFiles()
    {
        var packaged = Global.StreamingAssetsVersionXml;
        var remote = Global.NetVersionXML;
        OBDebug.Log($"persistentResCode={ResourceCode(Global.PersistentVersionXML)}, " +
            $"persistentAppVerCode={ProgramCode(Global.PersistentVersionXML)}, " +
            $"assetsStreamingResCode={ResourceCode(packaged)}, assetsStreamingAppCode={ProgramCode(packaged)}, " +
            $"remoteResCode={ResourceCode(remote)}, remoteAppVerCode={ProgramCode(remote)}");
        if (Global.ReadXmlConfigStr(remote, "Info", "updateclientname") is { Length: > 0 } installer)
            UpdatePackageName = installer;
        Context.MainExeVer = ProgramCode(packaged).ToString();
        Context.ResSwfVer = ResourceCode(remote).ToString();
        if (Global.NetIndexXML == null)
        {
            Super.DestroyCheckingUpdateGame();
            Super.ShowLoadingGame(Global.MainStage);
        }
        else
        {
            var fetched = new List<XElement>();
            var deleted = new List<string>();
            InitUpdateResource(fetched, deleted);
            yield return FindLaterFiles();
            if (fetched.Count == 0 && deleted.Count == 0)
                yield return LoadPanelList();
            Super.DestroyCheckingUpdateGame();
            Super.ShowUpdateGameForUpdate(Global.MainStage, ProgramCode(packaged), ProgramCode(remote),
                Global.ReadXmlConfigStr(remote, "", "URL"),
                remoteVersionBytesLocal, fetched, deleted);
        }
        if (Global.VersionCode <= 0)
            PlatSDKMgr.MiniApkUpdateEvent();
        UpdateNextStep?.Invoke(null, new NextStepEventArgs());
    }

    private static IEnumerator FindLaterFiles()
    {
        LaterFiles.Clear();
        if (!Global.IsMiniPackage || !Global.EnableZipDownLoad())
            yield break;
        var contents = new DocumentFetch("ZIPFilesIndex.xml");
        yield return Download(contents, AddTimestamp($"{BaseAddressOf(Global.NetVersionXML, "", "URL")}/ZIP/ZIPFilesIndex.xml"));
        LaterFiles.UnionWith((contents.Document?.Elements() ?? []).Select(static file => FileList.NameOf(file, "FileName")));
    }

    /// <summary>Whether the update downloads the file at once instead of later.</summary>
    private static bool IsFetchedNow(XElement entry) => FileList.NameOf(entry) is var name && !LaterFiles.Contains(name) &&
        (LogicResDownload.IsInForceUpdateList(name) || LogicResDownload.IsInPackage(name));
}
