using System.Collections;

namespace Dawnmere.Game;

// An installation that brought few files gets the rest in packs first.
public partial class UpdateGame
{
    private const string PacksName = "ZIPIndex.xml", PacksDone = "IsMiniPackZipUpdated";

    public static IEnumerator CheckZipIndex()
    {
        var (packaged, remote) = (Global.StreamingAssetsVersionXml, Global.NetVersionXML);
        var index = new DocumentFetch("File");
        yield return index.Ask(Stamped($"{Base(remote, "", "URL")}/{PacksName}"), Stamped($"{ServerOf("bakurl")}/{PacksName}"));
        if (index.Document == null)
        {
            EndWith("[5A260B]勇士,您的网络已断开连接(bakurl),请检查您的网络是否正常！", index.Error);
            yield break;
        }
        // What the packs hold has to agree with the list of files.
        var files = new DocumentFetch("File");
        yield return files.Ask(Stamped($"{Base(remote, "", "URL")}/{DownloadedFiles.IndexName}"), Stamped($"{ServerOf("bakurl")}/{DownloadedFiles.IndexName}"));
        if (files.Document == null)
        {
            EndWith("[5A260B]勇士,您的网络已断开连接(bakurl),请检查您的网络是否正常！", files.Error);
            yield break;
        }
        (Global.NetZIPIndexXML, Global.NetIndexXML) = (index.Document, files.Document);
        if (!OpenOwnIndexes())
        {
            EndWith(Damaged);
            yield break;
        }
        var (fetched, deleted) = (new List<XElement>(), new List<string>());
        InitUpdateZIPResource(fetched, deleted);
        if (fetched.Count == 0 && deleted.Count == 0)
        {
            // All packs are here: the single files may still be newer.
            yield return CheckFileIndex();
            yield break;
        }
        Super.DestroyCheckingUpdateGame();
        Super.ShowUpdateGameForZIPUpdate(Global.MainStage, Global.ReadXmlConfigStr(remote, "", "URL"), fetched, deleted);
    }

    public static void InitUpdateZIPResource(List<XElement> needToUpdateZIPList, List<string> needToDeleteZIPList)
    {
        var unpacked = FileList.ByPath(Global.PersistentZIPIndexXML);
        foreach (var pack in Global.NetZIPIndexXML?.ElementsList("File") ?? [])
        {
            if (FileList.PathOf(pack) is not { } name)
                continue;
            var isHere = unpacked.TryGetValue(name, out var old);
            if (isHere && FileList.IsSame(old!, pack))
                continue;
            if (isHere)
                needToDeleteZIPList.Add(name);
            needToUpdateZIPList.Add(pack);
        }
    }

    public IEnumerator InitZIPUpdate()
    {
        if (NextStep == null)
            yield return null;
        BeginUpdate();
        var index = Global.PersistentZIPIndexXML ??= FileList.Open(PacksName);
        InitDeleteZIPItem();
        DivideIntoUnits(GetTotalNeedDownloadZIPSize());
        BeginDownload(NeedToUpdateZIPFileList);

        var (failed, isInstalled, isFull) = (new List<XElement>(), false, false);
        FileFetch? last = null;
        foreach (var pack in NeedToUpdateZIPFileList)
        {
            yield return Install(pack);
            if (!isInstalled)
                failed.Add(pack);
        }
        if (failed.Count > 0)
            OBDebug.Log("再次尝试下载失败的资源");
        foreach (var pack in failed)
        {
            yield return Install(pack);
            if (isInstalled)
                continue;
            Fail(last!, isFull ? NoRoom : "[5A260B]勇士,您的网络已断开连接(更新2),请检查您的网络是否正常！");
            yield break;
        }
        EndDownload();
        UpdateZIPOver(true);
        // This screen closes, or opens again for the files.
        Super.ShowCheckingUpdateGame(Global.MainStage);
        MainGame._current!.StartTask(CheckFileIndex());

        // A pack counts only when all of it lies in its place.
        IEnumerator Install(XElement pack)
        {
            isInstalled = false;
            yield return Fetch(pack, URL + "/ZIP/", fetch => last = fetch);
            if (last!.Error != null)
                yield break;
            var unpacking = LoadTask<object>.Run(() => UnZipAndDeleteZIP(FileList.PathOf(pack)!, out isFull) ? pack : null);
            yield return unpacking;
            isInstalled = unpacking.Result != null && DownloadedFiles.List(index, pack, PacksName);
        }
    }

    public void InitDeleteZIPItem()
    {
        if (NeedToDeleteZIPFileList.Count == 0 || Global.PersistentZIPIndexXML is not { } index)
            return;
        HintUser1.Text = Global.GetLang("提示：正在清理冗余资源");
        foreach (var name in NeedToDeleteZIPFileList)
        {
            DownloadedFiles.DeleteCopy(name);
            index.Drop(name);
        }
        index.Keep(PacksName);
    }

    public double GetTotalNeedDownloadZIPSize() => FileList.TotalSize(NeedToUpdateZIPFileList);

    /// <summary>Unpacks a pack that was fetched into the folder of downloads, and lists its files, so that the comparison of
    /// the single files finds them.</summary>
    public static bool UnZipAndDeleteZIP(string zipName) => UnZipAndDeleteZIP(zipName, out _);

    private static bool UnZipAndDeleteZIP(string zipName, out bool isDiskFull)
    {
        var (path, files, listed) = (PathUtils.GetPersistentPath(zipName), new List<string>(), FileList.ByPath(Global.NetIndexXML));
        var unpacker = new UnZipFloClass();
        var isWhole = unpacker.unZipFile(path, PathUtils.persistentDataPath + "/", static (name, _) => !DownloadedFiles.IsRecord(name) && !IsRefused(name), false, files,
            name => listed.TryGetValue(name, out var entry) ? FileList.Form(entry).Size : -1);
        DownLoadUtils.TryDeleteFile(path);
        isDiskFull = unpacker.IsDiskFull;
        return isWhole && DownloadedFiles.List(files);
    }

    public void UpdateZIPOver(bool isAllOk)
    {
        Global.IsMiniPackZipUpdated |= isAllOk;
        LocalStorage.SetString(PacksDone, isAllOk ? "true" : "false");
        DeviceStore.Save();
        (NeedToUpdateZIPFileList, NeedToDeleteZIPFileList) = ([], []);
        Global.PersistentZIPIndexXML = Global.NetZIPIndexXML = null;
    }
}
