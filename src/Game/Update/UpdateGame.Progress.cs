using System.Collections;

namespace Dawnmere.Game;

// What files and packs have in common on their way here, and how it is shown.
public partial class UpdateGame
{
    /// <summary>Seconds between two looks at the download.</summary>
    public const float RepeatRateForProcess = 0.1f;

    private const double Megabyte = 1 << 20;

    private const int UsualUnit = 10 << 20;

    /// <summary>What runs now.</summary>
    [NotSerialized] public FileFetch? download;

    /// <summary>By the list of files, in bytes: of the running file, of all that have come, and of all there are.</summary>
    [NotSerialized] public double CurrentDownloadSize, DownloadedSize, NeedDownloadTotalSize;

    /// <summary>The bars fill once for each unit, so that the player sees them move in a large update too.</summary>
    [NotSerialized] public int TotalFileCount, UnitSize;

    public void UpdateFileProgress()
    {
        var done = DownloadedSize + CurrentDownloadSize * (download?.Progress ?? 0);
        // When all has come the last pack is still unpacked: the bar stays full.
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
            ? StrExt.Format(Global.GetLang("本次更新至少需{0}的可用{1}空间"), Red($"{(int)(NeedDownloadTotalSize / Megabyte) + 1}MB"), Red(Global.GetLang("内部机身存储")))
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
        TotalFileCount = Math.Max(1, (int)(NeedDownloadTotalSize / UsualUnit) + (NeedDownloadTotalSize % UsualUnit > UsualUnit / 2 ? 1 : 0));
        UnitSize = Math.Max(1, (int)(NeedDownloadTotalSize / TotalFileCount));
    }

    /// <summary>Fetches one file to its place. What has come of it stays for the next attempt.</summary>
    private IEnumerator Fetch(XElement entry, Action<FileFetch> ended)
    {
        var name = FileList.NameOf(entry);
        // Not by the entry: whoever lists a name twice would have one file kept under the sum of the other.
        var place = DownloadedFiles.PlaceOf(name)!;
        var form = DownloadedFiles.World.Find(name)!.Value;
        CurrentDownloadSize = Math.Max(0, form.Size);
        yield return Persist(Try, () => download!.IsAway);
        if (download!.Error == null)
            DownloadedSize += CurrentDownloadSize;
        else
            OBDebug.LogError(download.Error);
        ended(download);
        download = null;
        CurrentDownloadSize = 0;

        IEnumerator Try()
        {
            using (download = FileFetch.Start(FileFetch.Address(URL, name, form.Checksum), place, form))
                yield return download;
        }
    }

    /// <summary>Whoever fetches from a friend's world that has gone waits for it, and has read so; then he goes on where he was.</summary>
    private static IEnumerator Persist(Func<IEnumerator> fetch, Func<bool> isAway)
    {
        yield return fetch();
        if (!isAway() || HostStatus.Now == HostStatus.State.Own)
            yield break;
        var isBack = false;
        HostStatus.RunWhenAvailable(GoOn, GoOn);
        yield return new WaitUntil(() => isBack);
        yield return fetch();

        void GoOn() => isBack = true;
    }

    private static IEnumerator Ask(DocumentFetch document, params string[] addresses) => Persist(() => document.Ask(addresses), () => document.IsAway);

    /// <summary>Ends the update with what the player can do about it.</summary>
    private void Fail(string error, bool isDiskFull, string text)
    {
        CancelCall(UpdateFileProgress);
        WebErrMsg.Text = error;
        if (isDiskFull) EndWith("[5A260B]存储空间不足,请清理后重新进入游戏！");
        else if (DownloadedFiles.HasPlace()) EndWith(text);
        else EndWith("[5A260B]游戏不能在它的文件夹里保存文件。请检查谁可以写入:", $"\n{DownloadedFiles.Folder}");
    }
}
