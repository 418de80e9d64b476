using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Queue for a full server: how many players are ahead, how long it may take, and which servers have room.</summary>
public sealed class WaitingQueue : DefaultPanel
{
    private const string Dark = "3A1D12", Red = "960500";

    /// <summary>Texts for the waiting time in minutes. Each is used up to this number of seconds.</summary>
    private static readonly (int Seconds, string Text)[] WaitTimeTexts = [(60, "<1"), (180, "<3"), (300, "<5"), (600, "<10"),
        (1200, "<20"), (1800, "<30"), (int.MaxValue, ">30")];

    public UILabel textField_1 = null!, textField_2 = null!, textField_3 = null!;
    public GButton okBtn = null!, closeBtn = null!, NewBtn = null!, RecommandBtn = null!;
    public UISprite NewWarn = null!, RecommandWarn = null!;
    public SceneObject SeverItem0_TuiJian = null!, SeverItem0_New = null!, SeverItem1_TuiJian = null!, SeverItem1_New = null!,
        severinfu = null!;

    /// <summary>The three lines of text. They are centred if no other server is offered.</summary>
    public SceneObject text = null!;

    [NotSerialized] public EventHandler? buttonClick;
    [NotSerialized] public List<BuffServerInfo> ServerData = [];

    /// <summary>How long the player may have to wait, in seconds.</summary>
    public long longTicks { get; private set; }

    public string? TextFiled_1 { set => textField_1.text = value ?? ""; }

    public string? TextFiled_2 { set => textField_2.text = string.IsNullOrEmpty(value) ? "" : " " + value; }

    public string? TextFiled_3 { set => textField_3.text = value ?? ""; }

    public int WaitingSeconds_Fixed
    {
        set
        {
            longTicks = value;
            Tick();
        }
    }

    public void RefreshWaitingQueue(int toWaitFor, int leftSeconds)
    {
        TextFiled_1 = Global.GetLang("服务器人数已满,请耐心等待");
        TextFiled_2 = Global.GetColorStringForUIText(Dark, Global.GetLang("排队人数:  "), Red, $"{toWaitFor}");
        WaitingSeconds_Fixed = leftSeconds;
    }

    public void Tick() => TextFiled_3 = Colors.Bracket(Dark, Global.GetLang("预计排队时间:  ")) + GetTimeField((int)longTicks);

    public static string GetTimeField(int seconds) =>
        Colors.Bracket(Red, WaitTimeTexts.First(span => seconds <= span.Seconds).Text) + Colors.Bracket(Red, Global.GetLang("分钟"));

    public static void SetServerStatus(UISprite statusLamp, BuffServerInfo server, SceneObject recommended, SceneObject isNew)
    {
        recommended.SetActive(server is { suggeststatus: "1", nStatus: not 8 });
        isNew.SetActive(server is { newstatus: "1", nStatus: not 8 });
        PlatformUserLogin.ShowStatusLamp(statusLamp, server.nStatus);
    }

    /// <summary>Loads two servers with room for a player who does not want to wait.</summary>
    public IEnumerator RequestRecommendAndLastServerData()
    {
        ShowOffers();
        if (PlatformUserLogin.AccountId is "" or PlatSDKMgr.NoAccount || Global.ServerListURL.Length == 0)
        {
            Super.HideNetWaiting();
            yield break;
        }
        using var request = PlatformUserLogin.RequestServerList("queueMyServerList");
        yield return request;
        if (request.Error != null)
        {
            Super.HideNetWaiting();
            OBDebug.LogError("服务器 列表加载错误 | " + Global.ServerListURL);
            yield break;
        }
        if (PlatformUserLogin.ParseServerList<BuffServerListDataEx>(request.Text) is not { } answer)
            yield break;
        ServerData = answer.RecommendListServerData ?? [];
        ShowOffers();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        okBtn.Text = Global.GetLang("取消");
        okBtn.OnClick = closeBtn.OnClick = _ => buttonClick?.Invoke(this, EventArgs.Empty);
        TextFiled_1 = Global.GetLang("正在刷新排队信息");
        TextFiled_2 = "";
        TextFiled_3 = "";
        StartTask(RequestRecommendAndLastServerData());
    }

    private void ShowOffers()
    {
        severinfu.SetActive(ServerData.Count > 0);
        text.Transform.LocalPosition = new Vector3(0, ServerData.Count > 0 ? 0 : -52, 0);
        RecommandBtn.Host.SetActive(ServerData.Count > 1);
        if (ServerData.Count > 0) ShowOffer(NewBtn, NewWarn, ServerData[0], SeverItem0_TuiJian, SeverItem0_New);
        if (ServerData.Count > 1) ShowOffer(RecommandBtn, RecommandWarn, ServerData[1], SeverItem1_TuiJian, SeverItem1_New);
    }

    private static void ShowOffer(GButton button, UISprite statusLamp, BuffServerInfo server, SceneObject recommended, SceneObject isNew)
    {
        button.Text = PlatformUserLogin.GetPlainName(server);
        SetServerStatus(statusLamp, server, recommended, isNew);
        button.OnClick = _ =>
        {
            // Leaving the queue also closes this panel.
            RoleManager.ClosedByWaitingQueue();
            UIManager.Instance.Execute<PlatformUserLogin>(panel => panel?.UpdateSelectedServerInfo(server));
        };
    }
}
