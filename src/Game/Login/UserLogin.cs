namespace Dawnmere.Game;

/// <summary>The first page: the player types a name and a password, and the login server says whether they fit. A name that
/// nobody has yet makes a new account.</summary>
public partial class UserLogin : DefaultPanel
{
    private const string RememberedName = "userName", FirstServer = "晨曦湖";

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

    protected override void InitializeComponent()
    {
        for (var i = 0; i < Tabs.Length; i++)
        {
            var page = i;
            Tabs[i].OnClick = _ => ShowPage(page);
        }
        Account.Text = LocalStorage.GetString(RememberedName);
        Remember.Check = Account.Text.Length > 0;
        ServerChoice.Choices = [FirstServer];
        LoginBtn.OnClick = _ => EnterGame();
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
        Global.LanguageChanged += ShowServer;
    }

    public override void OnEnter(object?[] args)
    {
        ShowPage(0);
        ShowServer();
        (Account.Text.Length > 0 ? Password : Account).Focus();
    }

    public override void OnExit()
    {
        Global.LanguageChanged -= ShowServer;
        Preferences.MusicChanged -= ShowVolume;
        HangUp();
        KeepName();
        DeviceStore.Save();
    }

    /// <summary>The window keeps the settings after this; panels are not closed first.</summary>
    protected override void OnQuit() => KeepName();

    private void KeepName() => LocalStorage.SetString(RememberedName, Remember.Check ? Account.Text : "");

    private void ShowVolume() => Volume.value = Preferences.MusicVolume;

    private void ShowPage(int page)
    {
        for (var i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].Pressed = i == page;
            Pages[i].SetActive(i == page);
        }
    }

    private void ShowServer()
    {
        Players.text = Global.GetLang("畅通");
        Load.Percent = 0.15;
        ((UISprite)Load.foregroundWidget!).spriteName = "progress_green";
    }
}
