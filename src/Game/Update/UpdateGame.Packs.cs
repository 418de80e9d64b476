using System.Collections;

namespace Dawnmere.Game;

// A small package gets most of its files in packs first.
public partial class UpdateGame
{
    /// <summary>The key of a setting; it is "true" once the packs for the start are installed.</summary>
    internal const string PacksDone = "IsMiniPackZipUpdated";

    public static IEnumerator CheckZipIndex()
    {
        var remote = Global.NetVersionXML;
        var index = new DocumentFetch(PackInstaller.ListName);
        yield return Download(index, AddTimestamp($"{BaseAddressOf(remote, "", "URL")}/{PackInstaller.ListName}"),
            AddTimestamp($"{ServerOf("bakurl")}/{PackInstaller.ListName}"));
        if (index.Document == null)
        {
            ShowMessageAndQuit("[5A260B]勇士,您的网络已断开连接(bakurl),请检查您的网络是否正常！", index.Error);
            yield break;
        }
        Global.NetZIPIndexXML = index.Document;
        Global.PersistentZIPIndexXML = FileList.Open(PackInstaller.ListName);
        var fetched = new List<XElement>();
        var deleted = new List<string>();
        InitUpdateZIPResource(fetched, deleted);
        if (fetched.Count == 0 && deleted.Count == 0)
        {
            // Single files may still be newer than the packs.
            yield return CheckFileIndex();
            yield break;
        }
        Super.DestroyCheckingUpdateGame();
        Super.ShowUpdateGameForZIPUpdate(Global.MainStage, Global.ReadXmlConfigStr(remote, "", "URL"), fetched, deleted);
    }

    public static void InitUpdateZIPResource(List<XElement> needToUpdateZIPList, List<string> needToDeleteZIPList)
    {
        var unpacked = FileList.ByPath(Global.PersistentZIPIndexXML);
        foreach (var (name, pack) in FileList.ByPath(Global.NetZIPIndexXML))
        {
            var isHere = unpacked.TryGetValue(name, out var old);
            if (isHere && FileList.IsSame(old, pack))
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
        Global.PersistentIndexXML = FileList.Open(DownloadedFiles.IndexName);
        // This screen stays until the comparison opens the next one.
        SetProcessText(Global.GetLang("开始对比版本差异"));
        MainGame._current!.StartTask(CheckFileIndex());

        IEnumerator Install(XElement entry)
        {
            var pack = new UpdateIndexVo(entry);
            CurrentDownloadSize = Math.Max(0, pack.FileSize);
            yield return RetryIfHostLeft(Try, () => download!.IsAway);
            download = null;
            CurrentDownloadSize = 0;
            if (last!.Error == null)
                DownloadedSize += Math.Max(0, pack.FileSize);
            else
                OBDebug.LogError(last.Error);

            IEnumerator Try()
            {
                using (last = PackInstaller.Start(pack, URL.TrimEnd('/') + "/ZIP/"))
                {
                    download = last.Download;
                    yield return last;
                }
            }
        }
    }

    /// <summary>Unpacks a pack in the player's folder and deletes it. Only files that the game lacks and that the list of files names are
    /// taken.</summary>
    /// <param name="zipName">The pack's path in the player's folder.</param>
    /// <returns>False if the pack is damaged or the disk is full. With a full disk the pack stays.</returns>
    public static bool UnZipAndDeleteZIP(string zipName, out bool isDiskFull)
    {
        var pack = PathUtils.GetPersistentPath(zipName);
        var folder = Path.ChangeExtension(pack, null);
        var unpacked = new List<string>();
        var unpacker = new UnZipFloClass();
        var isWhole = unpacker.unZipFile(pack, folder, static (name, _) => IsMissing(name), false, unpacked);
        isDiskFull = unpacker.IsDiskFull;
        if (isWhole)
        {
            var installed = new List<XElement>();
            foreach (var name in unpacked.Distinct())
            {
                var fingerprint = DownloadedFiles.FingerprintOf(name)!.Value;
                using (var file = File.OpenRead($"{folder}/{name}"))
                    if (!fingerprint.Fits(file))
                    {
                        OBDebug.LogError(zipName, " has another version than the list of files: ", name);
                        continue;
                    }
                Directory.CreateDirectory(Path.GetDirectoryName(PathUtils.GetPersistentPath(name))!);
                AtomicFile.Move($"{folder}/{name}", PathUtils.GetPersistentPath(name));
                installed.Add(FileList.ToEntry(name, fingerprint));
            }
            isDiskFull = !DownloadedFiles.Add(installed);
        }
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        if (!isDiskFull)
            DownLoadUtils.TryDeleteFile(pack);
        return isWhole && !isDiskFull;
    }

    private static bool IsMissing(string name) => DownloadedFiles.FingerprintOf(name) != null && DownloadedFiles.Find(name) == null;

    public void InitDeleteZIPItem()
    {
        if (NeedToDeleteZIPFileList.Count == 0)
            return;
        HintUser1.Text = Global.GetLang("提示：正在清理冗余资源");
        FileList.Change(PackInstaller.ListName, packs => packs.Drop(NeedToDeleteZIPFileList));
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
