using System.Collections;
using System.Text;

namespace Dawnmere.Game;

// Downloads the files of an update, and replaces the old ones when all downloads are complete.
public partial class UpdateGame
{
    /// <summary>Folder for the files of an update until all of them are downloaded, so that the game never uses files of two releases. An
    /// interrupted update continues with them.</summary>
    private const string NewFiles = "temp/update/";

    /// <summary>Names of the downloads that a complete update deletes, one per line.</summary>
    private const string ObsoleteName = "obsolete.txt";

    /// <summary>If only images are missing, the update is installed anyway.</summary>
    private static readonly string[] ImageExtensions = [".png", ".PNG", ".JPG", ".jpg"];

    public IEnumerator InitUpdate()
    {
        if (NextStep == null)
            yield return null;
        BeginUpdate();
        DivideIntoUnits(GetTotalNeedDownloadSize());
        if (NeedDownloadTotalSize > 0)
        {
            var isWanted = false;
            AskForDownload(() => isWanted = true);
            yield return new WaitUntil(() => isWanted);
        }
        BeginDownload(NeedToUpdateFileList);

        var fetched = NeedToUpdateFileList.FindAll(IsFetchedNow);
        var failed = new List<XElement>();
        FileFetch? last = null;
        foreach (var entry in fetched)
        {
            yield return Fetch(entry, fetch => last = fetch);
            if (last!.Error == null)
                ShowDownloadedSize();
            else
                failed.Add(entry);
        }
        foreach (var entry in failed)
        {
            yield return Fetch(entry, fetch => last = fetch);
            if (last!.Error == null)
                continue;
            if (Array.Exists(ImageExtensions, FileList.NameOf(entry).Contains) && !last.IsDiskFull)
            {
                fetched.Remove(entry);
                continue;
            }
            // The server may have got a new release meanwhile: then the update starts again with that one.
            var hasChanged = false;
            if (!last.IsDiskFull && !last.IsAway)
                yield return LookForChange("VerCode", () => hasChanged = true);
            if (hasChanged)
                StartAgain();
            else
                Fail(last.Error, last.IsDiskFull, "[5A260B]勇士,您的网络已断开连接(file),请检查CDN资源或index是否正常！");
            yield break;
        }

        EndDownload();
        if (!TryInstall(fetched, out var error))
        {
            if (error == null)
                StartAgain();
            else
                Fail(error.Message, FileFetch.IsNoRoom(error), "[5A260B]勇士,您的网络已断开连接(file),请检查CDN资源或index是否正常！");
            yield break;
        }
        yield return LoadPanelList();
        UpdateOver(fetched.Count == NeedToUpdateFileList.Count(IsFetchedNow));
        NextStep?.Invoke(this, new NextStepEventArgs());
    }

    /// <summary>Deletes downloads that no new file replaces.</summary>
    public void InitDeleteItem()
    {
        if (NeedToDeleteFileList.Count == 0)
            return;
        HintUser1.Text = Global.GetLang("提示：正在清理冗余资源");
        foreach (var name in NeedToDeleteFileList)
        {
            SetProcessText(StrExt.Format(Global.GetLang("正在移除本地文件{0} "), PathUtils.GetPersistentPath(name)));
            DownloadedFiles.Delete(name);
        }
    }

    public double GetTotalNeedDownloadSize() => FileList.TotalSize(NeedToUpdateFileList.Where(IsFetchedNow));

    public void UpdateOver(bool isAllOk)
    {
        if (isAllOk)
        {
            Global.IsMiniPackUpdated = Global.IsMiniPackage;
            Global.IsFullPackUpdated = !Global.IsMiniPackage;
        }
        NeedToUpdateFileList = [];
        NeedToDeleteFileList = [];
        remoteVersionBytesLocal = null;
        Global.StreamingAssetsIndexXML = Global.PersistentIndexXML = Global.PersistentVersionXML = Global.NetIndexXML = null;
        XmlManager.RemoveXElement("index");
    }

    /// <summary>Called when everything of the server's release is installed. Saves its version file and uses its files.</summary>
    internal static void SaveInstalledVersion(byte[]? version)
    {
        if (version != null)
            Global.SaveBytesToFile(PathUtils.GetPersistentPath(VersionName), version);
        DownloadedFiles.Use(Global.StreamingAssetsIndexXML, Global.PersistentIndexXML);
    }

    /// <summary>Replaces the installed files by the downloaded ones. Writes the lists and the version first: if the disk is full, nothing
    /// has changed.</summary>
    /// <returns>False after an error. Also false, without an error, if another game on this machine has installed an update since the
    /// comparison.</returns>
    private bool TryInstall(List<XElement> fetched, out Exception? error)
    {
        error = null;
        try
        {
            using var turn = FileList.Lock(DownloadedFiles.IndexName);
            MoveNewFiles();
            if (ResourceCode(ReadVersion(PathUtils.GetPersistentPath(VersionName))) != _downloadedCode
                || !fetched.TrueForAll(static entry => File.Exists(PathOfNew(entry))))
                return false;
            var index = FileList.Open(DownloadedFiles.IndexName);
            index.Drop(NeedToDeleteFileList);
            foreach (var entry in NeedToUpdateFileList)
            {
                if (!IsFetchedNow(entry)) entry.SetAttribute(FileList.Later, "1");
                index.Add(entry);
            }
            NeedToDeleteFileList = [.. NeedToDeleteFileList.Except(fetched.Select(static entry => FileList.NameOf(entry)))];
            WriteNew(ObsoleteName, string.Join('\n', NeedToDeleteFileList));
            WriteNew(DownloadedFiles.IndexName, index.ToString());
            AtomicFile.Write(PathUtils.GetPersistentPath(NewFiles + VersionName), RemoteVersionBytes);
            InitDeleteItem();
            MoveNewFiles();
            DownloadedFiles.RecordPanels(NeedToUpdateFileList);
            DownloadedFiles.Use(Global.StreamingAssetsIndexXML, index);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            OBDebug.LogException(problem);
            error = problem;
            return false;
        }

        static void WriteNew(string name, string text) =>
            AtomicFile.Write(PathUtils.GetPersistentPath(NewFiles + name), Encoding.UTF8.GetBytes(text));
    }

    /// <summary>Moves the files of a complete update to their places. The version file is written when all downloads are complete, and
    /// moved last. If the game is killed in between, its next start does the rest.</summary>
    private static void MoveNewFiles()
    {
        if (!IsPartlyInstalled())
            return;
        foreach (var name in File.ReadAllLines(PathUtils.GetPersistentPath(NewFiles + ObsoleteName)))
            DownloadedFiles.Delete(name);
        foreach (var (name, entry) in FileList.ByPath(FileList.Open(NewFiles + DownloadedFiles.IndexName)))
            Move(PathOfNew(entry), name);
        Move(PathUtils.GetPersistentPath(NewFiles + DownloadedFiles.IndexName), DownloadedFiles.IndexName);
        Move(PathUtils.GetPersistentPath(NewFiles + VersionName), VersionName);
        // Only files of other releases are left, which were never completed.
        foreach (var file in Directory.GetFiles(PathUtils.GetPersistentPath(NewFiles), "*", SearchOption.AllDirectories))
            DownLoadUtils.TryDeleteFile(file);

        static void Move(string file, string name)
        {
            var path = PathUtils.GetPersistentPath(name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(file))
                AtomicFile.Move(file, path);
        }
    }

    /// <summary>Cancels an update that an older version of this program has begun to install, because that did not save which files are
    /// obsolete. Its files can belong to either release. Without their list the game ignores them, and the next update downloads what it
    /// needs.</summary>
    private static void CancelOldUpdate()
    {
        if (!IsPartlyInstalled() || File.Exists(PathUtils.GetPersistentPath(NewFiles + ObsoleteName)))
            return;
        foreach (var name in new[] { DownloadedFiles.IndexName, VersionName, NewFiles + VersionName })
            File.Delete(PathUtils.GetPersistentPath(name));
    }

    /// <summary>Whether an update is complete, but not all of its files are in their places.</summary>
    private static bool IsPartlyInstalled() => File.Exists(PathUtils.GetPersistentPath(NewFiles + VersionName));

    /// <summary>Returns where an update keeps a new file. Its name ends with the checksum, so that a file of a withdrawn release is never
    /// installed with another one.</summary>
    private static string PathOfNew(XElement entry) =>
        PathUtils.GetPersistentPath($"{NewFiles}{FileList.NameOf(entry)}.{FileFingerprint.Of(entry).Sha256}");

    /// <summary>Compares the releases again, because the server or another game on this machine has got a new one.</summary>
    private void StartAgain()
    {
        CancelCall(UpdateFileProgress);
        MainGame._current!.StartTask(InitConfigVersion());
    }

    /// <summary>Asks the player before the download. If he refuses but does not quit either, asks again.</summary>
    private void AskForDownload(Action goOn)
    {
        var text = StrExt.Format(Global.GetLang("[5A260B]游戏资源包更新，本次需要下载大约{0}MB数据，请更新后进入游戏，"), $"{NeedDownloadTotalSize / Megabyte:0.00}");
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), text + "\n" + Global.GetLang("建议您在wifi的环境下进行更新！"),
            (button, _) =>
            {
                if (button == MyMessageBoxPart.Ok) goOn();
                else if (this.Exists()) UserLogin.AskToQuit(() => AskForDownload(goOn));
            }, "", Global.GetLang("退出"), Global.GetLang("更新"));
    }

    /// <summary>Shows the downloaded size and the total. The total is rounded up to whole megabytes, because many updates are smaller than
    /// one.</summary>
    public void ShowDownloadedSize() => NeedDownloadTotalSizeT.text =
        $"{Global.GetLang("本次下载更新:")}{Math.Round(DownloadedSize / Megabyte, 2)}M/{Math.Ceiling(NeedDownloadTotalSize / Megabyte)}M" +
        Global.GetLang(Device.Reachability == Reachability.Other ? " 网络:wi-fi" : " 网络:非wifi");
}
