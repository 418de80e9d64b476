using System.Collections;

namespace Dawnmere.Game;

// Downloads of files and packs, and their progress on the screen.
public partial class UpdateGame
{
    /// <summary>Seconds between two updates of the progress bars.</summary>
    public const float RepeatRateForProcess = 0.1f;

    private const double Megabyte = 1 << 20;

    /// <summary>In bytes: the usual size of a unit, for which the progress bars fill once.</summary>
    private const int DefaultUnitSize = 10 << 20;

    /// <summary>The running download.</summary>
    [NotSerialized] public FileFetch? download;

    /// <summary>Sizes in bytes: of the running download, of all that are finished, and of the whole update.</summary>
    [NotSerialized] public double CurrentDownloadSize, DownloadedSize, NeedDownloadTotalSize;

    /// <summary>Number of units and their size in bytes. The bars fill once for each unit, so that they also move in a large
    /// update.</summary>
    [NotSerialized] public int TotalFileCount, UnitSize;

    public void UpdateFileProgress()
    {
        var done = DownloadedSize + CurrentDownloadSize * (download?.Progress ?? 0);
        // The bar stays full while the last pack is unpacked.
        var rest = done < NeedDownloadTotalSize ? done % UnitSize : UnitSize;
        var unit = (int)(done / UnitSize) + (rest > 1 ? 1 : 0);
        SetProcessText(StrExt.Format(Global.GetLang("正在下载更新文件({0}/{1})"), Math.Min(unit, TotalFileCount), TotalFileCount));
        UpdateProgess(rest / UnitSize, rest / UnitSize);
        if (Dawn.Exists() && NeedDownloadTotalSize > 0)
            Dawn.alpha = (float)Math.Min(1, done / NeedDownloadTotalSize);
    }

    private void BeginUpdate()
    {
        WebErrMsg.Text = "";
        UpdateProgess(1, 1);
        DownloadedSize = 0;
        SetProcessText(Global.GetLang("开始对比版本差异"));
    }

    private void BeginDownload(List<XElement> files)
    {
        CallRepeating(UpdateFileProgress, RepeatRateForProcess, RepeatRateForProcess);
        if (files.Count == 0)
            return;
        var free = Device.FreeStorageMegabytes;
        HintUser1.Text = free >= 0 && NeedDownloadTotalSize > free * Megabyte
            ? StrExt.Format(Global.GetLang("本次更新至少需{0}的可用{1}空间"), Red($"{(int)(NeedDownloadTotalSize / Megabyte) + 1}MB"),
            Red(Global.GetLang("内部机身存储")))
            : Global.GetLang("提示：建议您在WIFI网络环境下载更新文件");

        static string Red(string text) => Colors.Bracket("ff0000", text);
    }

    private void EndDownload()
    {
        CancelCall(UpdateFileProgress);
        UpdateProgess(1, 1);
    }

    private void DivideIntoUnits(double total)
    {
        UpdateProgess(0, 0);
        NeedDownloadTotalSize = total;
        var rest = NeedDownloadTotalSize % DefaultUnitSize > DefaultUnitSize / 2 ? 1 : 0;
        TotalFileCount = Math.Max(1, (int)(NeedDownloadTotalSize / DefaultUnitSize) + rest);
        UnitSize = Math.Max(1, (int)(NeedDownloadTotalSize / TotalFileCount));
    }

    /// <summary>Fetches one file of the update. The file is stored beside the installed ones until all downloads are complete.</summary>
    /// <param name="ended">Gets the download with its result.</param>
    private IEnumerator Fetch(XElement entry, Action<FileFetch> ended)
    {
        var name = FileList.NameOf(entry);
        var fingerprint = FileFingerprint.Of(entry);
        CurrentDownloadSize = Math.Max(0, fingerprint.Size);
        yield return RetryIfHostLeft(Try, () => download!.IsAway);
        if (download!.Error == null)
            DownloadedSize += CurrentDownloadSize;
        else
            OBDebug.LogError(download.Error);
        ended(download);
        download = null;
        CurrentDownloadSize = 0;

        IEnumerator Try()
        {
            var address = FileFetch.Address(URL, name, fingerprint.Crc32);
            using (download = FileFetch.Start(address, PathOfNew(entry), fingerprint))
                yield return download;
        }
    }

    /// <summary>Runs a download. If a friend's server is not available, waits until it is back and tries once more.</summary>
    private static IEnumerator RetryIfHostLeft(Func<IEnumerator> fetch, Func<bool> isAway)
    {
        // The state before the download counts, because this window may become the host before the download fails.
        var isHost = HostStatus.Now == HostStatus.State.Own;
        yield return fetch();
        if (isHost || !isAway())
            yield break;
        var isBack = false;
        HostStatus.RunWhenAvailable(Continue, Continue);
        yield return new WaitUntil(() => isBack);
        yield return fetch();

        void Continue() => isBack = true;
    }

    private static IEnumerator Download(DocumentFetch document, params string[] addresses) =>
        RetryIfHostLeft(() => document.Download(addresses), () => document.IsAway);

    /// <summary>Says why the update has failed. If nothing is changed and his game has the server's world, the player goes on.</summary>
    private void Fail(string error, bool isDiskFull, string text)
    {
        CancelCall(UpdateFileProgress);
        WebErrMsg.Text = error;
        var isPartlyInstalled = IsPartlyInstalled();
        var reason = isDiskFull ? Global.GetLang("[5A260B]存储空间不足,请清理后重新进入游戏！")
            : isPartlyInstalled ? Global.GetLang(PartlyInstalledText)
            : DownloadedFiles.CanWrite() ? Global.GetLang(text)
            : Global.GetLang("[5A260B]游戏不能在它的文件夹里保存文件。请检查谁可以写入:") + $"\n{PathUtils.persistentDataPath}";
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), reason, (_, _) =>
        {
            if (!isPartlyInstalled && UseInstalled(HasServersWorld)) NextStep?.Invoke(this, new NextStepEventArgs());
            else Device.Quit();
        });
    }
}
