namespace Dawnmere.Game;

/// <summary>The kind of update.</summary>
public enum UpdateGameType
{
    None = 0,

    /// <summary>Single files.</summary>
    China = 1,

    /// <summary>Packs of files, for a small package.</summary>
    HaiWai = 2,
}

/// <summary>The screen that shows an update, and the update itself. The static members compare the installed release with the
/// server's.</summary>
public partial class UpdateGame : DefaultPanel
{
    // Set by the template. Both bars show the same value.
    public GImgProgressBar ProgressCenter = null!, ProgressCenter2 = null!;
    public UILabel CurrJinDu = null!, NeedDownloadTotalSizeT = null!;
    public GTextBlockOutLine progressText = null!, HintUser1 = null!, WebErrMsg = null!;
    public ShowNetImage MapPic = null!;

    /// <summary>An image that fades in with the progress.</summary>
    public UITexture? Dawn;

    [NotSerialized] public List<XElement> NeedToUpdateFileList = [], NeedToUpdateZIPFileList = [];
    [NotSerialized] public List<string> NeedToDeleteFileList = [], NeedToDeleteZIPFileList = [];

    /// <summary>Called after the update.</summary>
    [NotSerialized] public NextStepEventHandler? NextStep;

    public int LocalAppVerCode { get; set; }

    public int RemoteAppVerCode { get; set; }

    /// <summary>The address of the files, with a slash at its end.</summary>
    public string URL { get; set; } = "";

    /// <summary>The server's version file as received.</summary>
    public byte[]? RemoteVersionBytes { get; set; }

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        switch (args)
        {
            case [UpdateGameType.China, int packaged, int remote, string url, var version, List<XElement> fetched,
                List<string> deleted, var next]:
                LocalAppVerCode = packaged;
                RemoteAppVerCode = remote;
                URL = url;
                RemoteVersionBytes = version as byte[];
                NeedToUpdateFileList = fetched;
                NeedToDeleteFileList = deleted;
                NextStep = next as NextStepEventHandler;
                ShowUpdateGameInfo();
                break;
            case [UpdateGameType.HaiWai, string url, List<XElement> fetched, List<string> deleted, var next]:
                URL = url;
                NeedToUpdateZIPFileList = fetched;
                NeedToDeleteZIPFileList = deleted;
                NextStep = next as NextStepEventHandler;
                ShowUpdateZIPGameInfo();
                break;
            case [_, ..]:
                ShowUpdateGameInfo();
                break;
        }
    }

    public void ShowUpdateGameInfo() => AskForStorage(() => StartTask(InitUpdate()));

    public void ShowUpdateZIPGameInfo() => AskForStorage(() => StartTask(InitZIPUpdate()));

    public void SetProcessText(string text) => progressText.Text = text;

    public void UpdateProgess(double red, double blue)
    {
        (ProgressCenter.Percent, ProgressCenter2.Percent) = (red, blue);
        CurrJinDu.text = ((int)(red * 100)).ToString();
    }

    private static void AskForStorage(Action goOn)
    {
        if (ZPWXJava.CheckSDCard())
            goOn();
        else
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), Global.GetLang("当前为不读取SD卡模式,进入游戏将下载大量资源,是否确认游戏?"), (button, _) =>
            {
                if (button == MyMessageBoxPart.Ok)
                    goOn();
                else if (button == MyMessageBoxPart.Cancel)
                    Device.Quit();
            });
    }
}
