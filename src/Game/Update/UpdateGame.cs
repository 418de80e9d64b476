namespace Dawnmere.Game;

/// <summary>What an update consists of.</summary>
public enum UpdateGameType
{
    None = 0,

    /// <summary>Single files.</summary>
    China = 1,

    /// <summary>Packs of files, for an installation that brought few of them.</summary>
    HaiWai = 2,
}

/// <summary>Brings the game up to date while the player watches. The class also decides, before there is anything to see,
/// whether and what there is to fetch.</summary>
public partial class UpdateGame : DefaultPanel
{
    // Filled by the template. Both bars show the same.
    public GImgProgressBar ProgressCenter = null!, ProgressCenter2 = null!;
    public UILabel CurrJinDu = null!, NeedDownloadTotalSizeT = null!;
    public GTextBlockOutLine progressText = null!, HintUser1 = null!, WebErrMsg = null!;
    public ShowNetImage MapPic = null!;

    /// <summary>A picture that grows clearer with all that has come.</summary>
    public UITexture? Dawn;

    [NotSerialized] public List<XElement> NeedToUpdateFileList = [], NeedToUpdateZIPFileList = [];
    [NotSerialized] public List<string> NeedToDeleteZIPFileList = [];

    /// <summary>What follows when all is done.</summary>
    [NotSerialized] public NextStepEventHandler? NextStep;

    public int LocalAppVerCode { get; set; }

    public int RemoteAppVerCode { get; set; }

    /// <summary>The files lie below it.</summary>
    public string URL { get; set; } = "";

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        switch (args)
        {
            case [UpdateGameType.China, int packaged, int remote, string url, List<XElement> fetched, var next]:
                LocalAppVerCode = packaged;
                RemoteAppVerCode = remote;
                URL = url;
                NeedToUpdateFileList = fetched;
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
