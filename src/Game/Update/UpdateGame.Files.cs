using System.Collections;

namespace Dawnmere.Game;

// Fetches file by file. Whenever it breaks off, what has come is kept, and the next start fetches the rest.
public partial class UpdateGame
{
    /// <summary>The game can do without these for a while.</summary>
    private static readonly string[] Pictures = [".png", ".PNG", ".JPG", ".jpg"];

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

        var isComplete = true;
        var failed = new List<XElement>();
        FileFetch? last = null;
        foreach (var entry in NeedToUpdateFileList)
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
            if (Array.Exists(Pictures, entry.GetAttributeStr(FileList.Name).Contains) && !last.IsDiskFull)
                isComplete = false;
            else
            {
                // The world may have been renewed meanwhile: then it begins anew with that one's list.
                var hasChanged = false;
                if (!last.IsDiskFull && !last.IsAway) yield return LookForNewer(() => hasChanged = true);
                if (hasChanged)
                {
                    CancelCall(UpdateFileProgress);
                    MainGame._current!.StartTask(InitConfigVersion());
                }
                else Fail(last.Error, last.IsDiskFull, "[5A260B]勇士,您的网络已断开连接(file),请检查CDN资源或index是否正常！");
                yield break;
            }
        }

        EndDownload();
        UpdateOver(isComplete);
        NextStep?.Invoke(this, new NextStepEventArgs());
    }

    public double GetTotalNeedDownloadSize() => FileList.TotalSize(NeedToUpdateFileList);

    public void UpdateOver(bool isAllOk)
    {
        if (isAllOk)
            (Global.IsMiniPackUpdated, Global.IsFullPackUpdated) = (Global.IsMiniPackage, !Global.IsMiniPackage);
        NeedToUpdateFileList = [];
        Global.NetIndexXML = null;
        XmlManager.RemoveXElement("index");
    }

    /// <summary>A click beside the box ends it, but not the game: who stays is asked once more.</summary>
    private void AskForDownload(Action goOn)
    {
        var reason = ContentPolicy.IsOwn ? "[5A260B]游戏资源包更新，本次需要下载大约{0}MB数据，请更新后进入游戏，" : "[5A260B]你朋友的世界和你的不一样，需要先下载大约{0}MB数据，";
        var text = StrExt.Format(Global.GetLang(reason), $"{NeedDownloadTotalSize / Megabyte:0.00}");
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), text + "\n" + Global.GetLang("建议您在wifi的环境下进行更新！"),
            (button, _) =>
            {
                if (button == MyMessageBoxPart.Ok) goOn();
                else if (this.Exists()) UserLogin.AskToQuit(() => AskForDownload(goOn));
            }, "", Global.GetLang("退出"), Global.GetLang("更新"));
    }

    /// <summary>In whole megabytes, the last one begun: many an update is smaller than one.</summary>
    public void ShowDownloadedSize() => NeedDownloadTotalSizeT.text =
        $"{Global.GetLang("本次下载更新:")}{Math.Round(DownloadedSize / Megabyte, 2)}M/{Math.Ceiling(NeedDownloadTotalSize / Megabyte)}M" +
        Global.GetLang(Device.Reachability == Reachability.Other ? " 网络:wi-fi" : " 网络:非wifi");
}
