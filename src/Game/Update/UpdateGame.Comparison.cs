using System.Collections;

namespace Dawnmere.Game;

// Finds out which files have to be fetched and which are not needed any more.
public partial class UpdateGame
{
    /// <summary>What this setting is called: the package's list of files, as it was when they were compared last.</summary>
    private const string ComparedFiles = "comparedFiles";

    private static string OwnFiles => Global.ReadXmlConfigStr(Global.StreamingAssetsVersionXml, "Resource", "Index");

    /// <summary>The comparison of the editions for other countries.</summary>
    public static IEnumerator CheckFileIndex()
    {
        Context.IsAPPVerify = Global.ReadXmlConfigInt(Global.NetVersionXML, "Info", "IsAppVerify") == 1;
        yield return CompareFiles(HasOtherFiles(),
            "[5A260B]勇士,您的网络已断开连接(bakurl),请检查您的网络是否正常！", ServerOf("bakurl"));
    }

    /// <summary>The comparison at home. A package that was installed over an older one brings everything itself: what was
    /// downloaded before goes.</summary>
    public static IEnumerator CheckFileIndexEX()
    {
        var before = ProgramCode(Global.PersistentVersionXML);
        var isInstalledOver = before != -1 && before < ProgramCode(Global.StreamingAssetsVersionXml);
        if (isInstalledOver)
        {
            OBDebug.Log("覆盖安装！！！！");
            DownloadedFiles.DeleteAll();
        }
        var needsFiles = isInstalledOver || HasOtherFiles();
        LogicResDownload.ForceDownloadRes.Clear();
        if (needsFiles)
        {
            // Without this list, every file is fetched at once.
            using var request = WebRequest.GetRemote(Stamped(Base(Global.NetVersionXML, "", "URL") + "/ForceUpdateRes.xml"));
            yield return request;
            if (request.Error != null)
                OBDebug.Log(request.Error);
            else if (XElement.Parse(request.Bytes) is { } forced)
                LogicResDownload.ForceDownloadRes.AddRange(forced.ElementsList("File").Select(static file => FileList.NameOf(file)));
        }
        yield return CompareFiles(needsFiles, "[5A260B]勇士,您的网络已断开连接(index.xml),请检查CDN资源或index是否正常！");
    }

    public static bool IsNeedShowUpdateGameForRes(int persistentResCode, int remoteResCode) => persistentResCode < remoteResCode;

    /// <summary>Servers count their versions each for themselves, so one may also name its list of files: another list than that of the last start is looked at,
    /// whatever its number. So is the same one when the game itself has been renewed: its package may no longer have what a friend's world is made of.</summary>
    private static bool HasOtherFiles() =>
        IsNeedShowUpdateGameForRes(ResourceCode(Global.PersistentVersionXML), ResourceCode(Global.NetVersionXML)) || IsOfOtherFiles(Global.NetVersionXML, Global.PersistentVersionXML)
        || OwnFiles != LocalStorage.GetString(ComparedFiles);

    /// <summary>All that the server's version stands for is here. Without this the next start compares everything again.</summary>
    internal static void KeepVersion(byte[]? version)
    {
        if (version == null)
            return;
        Global.SaveBytesToFile(PathUtils.GetPersistentPath(VersionName), version);
        LocalStorage.SetString(ComparedFiles, OwnFiles);
    }

    private static bool IsOfOtherFiles(XElement? version, XElement? before) =>
        Global.ReadXmlConfigStr(version, "Resource", "Index") is { Length: > 0 } list && list != Global.ReadXmlConfigStr(before, "Resource", "Index");

    /// <summary>Fills both lists: entries that have to be fetched, and names whose downloaded copy is of no use any more.</summary>
    public static void InitUpdateResource(List<XElement> needToUpdateList, List<string> needToDeleteList)
    {
        var (packaged, downloaded) = (FileList.ByPath(Global.StreamingAssetsIndexXML), FileList.ByPath(Global.PersistentIndexXML));
        foreach (var entry in Global.NetIndexXML?.ElementsList("File") ?? [])
        {
            var listed = FileList.NameOf(entry);
            if (listed.Contains("version.xml") || listed.Contains("index.xml") || listed.Contains("indexAll.xml") || FileList.PathOf(entry) is not { } name || DownloadedFiles.IsRecord(name))
                continue;
            if (!Release.Takes(name))
                continue;
            var isHere = downloaded.TryGetValue(name, out var old);
            if (isHere && FileList.IsSame(old!, entry))
                continue;
            var isInPackage = !Global.IsMiniPackage && packaged.TryGetValue(name, out var own) && FileList.IsSame(own, entry);
            if (!isInPackage)
                AddToUpdateList(entry, needToUpdateList, name, needToDeleteList);
            else if (isHere || File.Exists(PathUtils.GetPersistentPath(name)))
                AddToDeleteList(name, needToDeleteList); // it would stand before the package's copy
        }
    }

    public static void AddToUpdateList(XElement item, List<XElement> needToUpdateList, string name, List<string> needToDeleteList)
    {
        needToUpdateList.Add(item);
        AddToDeleteList(name, needToDeleteList);
    }

    /// <summary>Nothing is deleted here: a file that will be replaced stays until the new one is whole.</summary>
    public static void AddToDeleteList(string name, List<string> needToDeleteList) => needToDeleteList.Add(name);

    private static IEnumerator CompareFiles(bool needsFiles, string noIndex, params string[] backups)
    {
        var (packaged, remote) = (Global.StreamingAssetsVersionXml, Global.NetVersionXML);
        OBDebug.Log($"persistentResCode={ResourceCode(Global.PersistentVersionXML)}, persistentAppVerCode={ProgramCode(Global.PersistentVersionXML)}, " +
            $"assetsStreamingResCode={ResourceCode(packaged)}, assetsStreamingAppCode={ProgramCode(packaged)}, " +
            $"remoteResCode={ResourceCode(remote)}, remoteAppVerCode={ProgramCode(remote)}");
        if (Global.ReadXmlConfigStr(remote, "Info", "updateclientname") is { Length: > 0 } installer)
            UpdatePackageName = installer;
        (Context.MainExeVer, Context.ResSwfVer) = (ProgramCode(packaged).ToString(), ResourceCode(remote).ToString());
        if (!needsFiles && ProgramCode(packaged) >= ProgramCode(remote))
        {
            Super.DestroyCheckingUpdateGame();
            Super.ShowLoadingGame(Global.MainStage);
        }
        else
        {
            var address = Global.ReadXmlConfigStr(remote, "", "URL");
            var index = new DocumentFetch("File");
            yield return Ask(index, [.. backups.Prepend(Base(remote, "", "URL")).Select(static home => Stamped($"{home}/{DownloadedFiles.IndexName}"))]);
            if (index.Document == null)
            {
                EndWith(noIndex, backups.Length > 0 ? index.Error : null);
                yield break;
            }
            Global.NetIndexXML = index.Document;
            if (!OpenOwnIndexes())
            {
                EndWith(Damaged);
                yield break;
            }
            var (fetched, deleted) = (new List<XElement>(), new List<string>());
            InitUpdateResource(fetched, deleted);
            if (Global.IsMiniPackage && Global.EnableZipDownLoad())
                yield return LeaveForLater(fetched, deleted);
            Super.DestroyCheckingUpdateGame();
            Super.ShowUpdateGameForUpdate(Global.MainStage, ProgramCode(packaged), ProgramCode(remote), address, remoteVersionBytesLocal, fetched, deleted);
        }
        if (Global.VersionCode <= 0)
            PlatSDKMgr.MiniApkUpdateEvent();
        UpdateNextStep?.Invoke(null, new NextStepEventArgs());
    }

    /// <summary>False, with a line in the log, when one of them cannot be read.</summary>
    private static bool OpenOwnIndexes()
    {
        try
        {
            (Global.PersistentIndexXML, Global.PersistentZIPIndexXML) = (FileList.Open(DownloadedFiles.IndexName), FileList.Open(PackInstaller.ListName));
            Global.StreamingAssetsIndexXML = XElement.Load(PathUtils.SteamingAssetsBundlePath(DownloadedFiles.IndexName));
            if (Global.StreamingAssetsIndexXML == null)
                OBDebug.LogError("安装包中index.xml错误");
            return Global.StreamingAssetsIndexXML != null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            OBDebug.LogException(error);
            return false;
        }
    }
}
