using System.Collections;

namespace Dawnmere.Game;

// An installation that brought few files gets the rest in packs first.
public partial class UpdateGame
{
    /// <summary>What this setting is called; it is "true" once the packs before the first login are here.</summary>
    internal const string PacksDone = "IsMiniPackZipUpdated";

    public static IEnumerator CheckZipIndex()
    {
        var remote = Global.NetVersionXML;
        var index = new DocumentFetch("File");
        yield return Ask(index, Stamped($"{Base(remote, "", "URL")}/{PackInstaller.ListName}"), Stamped($"{ServerOf("bakurl")}/{PackInstaller.ListName}"));
        if (index.Document == null)
        {
            EndWith("[5A260B]勇士,您的网络已断开连接(bakurl),请检查您的网络是否正常！", index.Error);
            yield break;
        }
        (Global.NetZIPIndexXML, Global.PersistentZIPIndexXML) = (index.Document, FileList.Open(PackInstaller.ListName));
        var fetched = new List<XElement>();
        var deleted = new List<string>();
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
            var name = FileList.NameOf(pack);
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
        InitDeleteZIPItem();
        DivideIntoUnits(GetTotalNeedDownloadZIPSize());
        BeginDownload(NeedToUpdateZIPFileList);

        var failed = new List<XElement>();
        PackInstaller? last = null;
        foreach (var pack in NeedToUpdateZIPFileList)
        {
            yield return Install(pack);
            if (last!.Error != null)
                failed.Add(pack);
        }
        if (failed.Count > 0)
            OBDebug.Log("再次尝试下载失败的资源");
        foreach (var pack in failed)
        {
            yield return Install(pack);
            if (last!.Error == null)
                continue;
            Fail(last.Error, last.IsDiskFull, "[5A260B]勇士,您的网络已断开连接(更新2),请检查您的网络是否正常！");
            yield break;
        }
        EndDownload();
        UpdateZIPOver(true);
        // The morning stays over the lake until this screen closes, or opens again for the files.
        SetProcessText(Global.GetLang("开始对比版本差异"));
        MainGame._current!.StartTask(CheckFileIndex());

        IEnumerator Install(XElement entry)
        {
            var pack = new UpdateIndexVo(entry);
            CurrentDownloadSize = Math.Max(0, pack.FileSize);
            yield return Persist(Try, () => download!.IsAway);
            download = null;
            CurrentDownloadSize = 0;
            if (last!.Error == null)
                DownloadedSize += Math.Max(0, pack.FileSize);
            else
                OBDebug.LogError(last.Error);

            IEnumerator Try()
            {
                using (last = PackInstaller.Start(pack, URL.TrimEnd('/') + "/ZIP/", ContentPolicy.Takes))
                {
                    download = last.Download;
                    yield return last;
                }
            }
        }
    }

    /// <summary>What lies in the packs that come while the player plays waits for them, or for whoever needs it sooner.</summary>
    private static IEnumerator LeaveForLater(List<XElement> fetched)
    {
        var contents = new DocumentFetch("File");
        yield return Ask(contents, Stamped($"{Base(Global.NetVersionXML, "", "URL")}/ZIP/ZIPFilesIndex.xml"));
        var later = (contents.Document?.Elements() ?? []).Select(static file => FileList.NameOf(file, "FileName")).ToHashSet();
        fetched.RemoveAll(entry => later.Contains(FileList.NameOf(entry)));
    }

    public void InitDeleteZIPItem()
    {
        if (NeedToDeleteZIPFileList.Count == 0)
            return;
        HintUser1.Text = Global.GetLang("提示：正在清理冗余资源");
        FileList.Change(PackInstaller.ListName, packs => NeedToDeleteZIPFileList.ForEach(packs.Drop));
    }

    public double GetTotalNeedDownloadZIPSize() => FileList.TotalSize(NeedToUpdateZIPFileList);

    public void UpdateZIPOver(bool isAllOk)
    {
        Global.IsMiniPackZipUpdated |= isAllOk;
        LocalStorage.SetString(PacksDone, isAllOk ? "true" : "false");
        SettingsStore.Save();
        NeedToUpdateZIPFileList = [];
        NeedToDeleteZIPFileList = [];
        Global.PersistentZIPIndexXML = Global.NetZIPIndexXML = null;
    }
}
