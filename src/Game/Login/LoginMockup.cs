namespace Dawnmere.Game;

/// <summary>The look of the login, with nobody behind it yet: all of its controls work, none of them reaches a server.</summary>
public class LoginMockup : DefaultPanel
{
    private const string RememberedName = "userName";

    /// <summary>A server as the list shows it.</summary>
    private sealed record Server(string Name, int Players, bool IsNew);

    private static readonly Server[] Servers =
    [
        new("晨曦湖", 1284, true), new("金色平原", 1902, false), new("雾之森林", 640, true), new("北风山脉", 1733, false),
        new("银月港", 87, false), new("星落峡谷", 1120, false), new("翡翠海岸", 455, true), new("古树之心", 1999, false),
    ];

    private const int Full = 2000;

    public GButton[] Tabs = [];
    public SceneObject[] Pages = [];

    public TextBox Account = null!, Password = null!;
    public GCheckBox Remember = null!, Music = null!;
    public UISlider Volume = null!;
    public AudioSource Tune = null!;
    public ChoiceBox ServerChoice = null!;
    public GImgProgressBar Load = null!;
    public UILabel Players = null!;
    public GButton LoginBtn = null!, OptionsBtn = null!, QuitBtn = null!;

    public GCheckBox AllServers = null!, NewServers = null!;
    public UIGrid List = null!;
    public UIScrollView ListView = null!;

    /// <summary>A row of the list, copied for each server.</summary>
    public SceneObject Row = null!;

    protected override void InitializeComponent()
    {
        for (var i = 0; i < Tabs.Length; i++)
        {
            var page = i;
            Tabs[i].OnClick = _ => ShowPage(page);
        }
        Account.Text = LocalStorage.GetString(RememberedName);
        Remember.Check = Account.Text.Length > 0;
        ServerChoice.Choices = [.. Servers.Select(static server => server.Name)];
        ServerChoice.Changed = _ => ShowServer();
        AllServers.CheckChanged = NewServers.CheckChanged = (_, _) => FillList();
        LoginBtn.OnClick = _ => Enter();
        OptionsBtn.OnClick = _ => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        QuitBtn.OnClick = _ => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("退出游戏"), Global.GetLang("确定要离开晨曦之境吗？"), (answer, _) =>
        {
            if (answer == 0)
                Device.Quit();
        });
        Tune.Group = KyAudioManager.Instance.AudioMixerBGM;
        Tune.Enabled = Music.Check = !SystemSettingData.CloseLoginBGMusic;
        Music.CheckChanged = (_, _) =>
        {
            Tune.Enabled = Music.Check;
            SystemSettingData.CloseLoginBGMusic = !Music.Check;
            Global.SaveBGMusic();
        };
        ShowVolume();
        Volume.onChange.Add((Action)(() => Preferences.MusicVolume = Volume.value));
        Preferences.MusicChanged += ShowVolume;
        Global.LanguageChanged += FillList;
        Host.GetOrAddComponent<UIPanelContain>().AddUIPanel(ListView.panel!);
    }

    public override void OnEnter(object?[] args)
    {
        ShowPage(0);
        ShowServer();
        (Account.Text.Length > 0 ? Password : Account).Focus();
    }

    public override void OnExit()
    {
        Global.LanguageChanged -= FillList;
        Preferences.MusicChanged -= ShowVolume;
        KeepName();
        DeviceStore.Save();
    }

    /// <summary>The window keeps the settings after this; panels are not closed first.</summary>
    protected override void OnQuit() => KeepName();

    private void KeepName() => LocalStorage.SetString(RememberedName, Remember.Check ? Account.Text : "");

    private void ShowVolume() => Volume.value = Preferences.MusicVolume;

    private void Enter()
    {
        var problem = Account.Text.Length == 0 ? "请输入账号" : Password.Text.Length == 0 ? "请输入密码" : "服务器正在维护，请稍后再试";
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang(problem),
            (_, _) => (Account.Text.Length == 0 ? Account : Password).Focus());
    }

    private void ShowPage(int page)
    {
        for (var i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].Pressed = i == page;
            Pages[i].SetActive(i == page);
        }
        FillList();
    }

    private void ShowServer()
    {
        var server = Servers[ServerChoice.Index];
        Players.text = server.Players.ToString("N0");
        Load.Percent = (double)server.Players / Full;
        ((UISprite)Load.foregroundWidget!).spriteName = "progress_" + Crowd(server).Name;
    }

    private static (string Name, Color Lamp) Crowd(Server server) =>
        server.Players > Full * 0.9 ? ("red", UITools.ParseColor("E5533D"))
        : server.Players > Full * 0.5 ? ("gold", UITools.ParseColor("FFB83D"))
        : ("green", UITools.ParseColor("6CCB5F"));

    private void FillList()
    {
        if (!List.Host.ActiveInHierarchy)
            return;
        foreach (var old in List.Host.GetComponentsInChildren<GButton>(includeInactive: true))
            if (old.Host != Row)
                EngineObject.DestroyNow(old.Host);
        for (var i = 0; i < Servers.Length; i++)
        {
            if (NewServers.Check && !Servers[i].IsNew)
                continue;
            var (number, server) = (i, Servers[i]);
            var row = UITools.AddChild(List.Host, Row);
            row.SetActive(true);
            var button = row.GetComponent<GButton>()!;
            button.Text = Global.GetLang(server.Name);
            button.LabelOther!.text = server.Players.ToString("N0");
            button.sprOther1!.color = Crowd(server).Lamp;
            button.objs![0].SetActive(server.IsNew);
            button.OnClick = _ =>
            {
                ServerChoice.Index = number;
                ShowServer();
                ShowPage(0);
            };
        }
        List.Reposition();
        ListView.ResetPosition();
    }
}
