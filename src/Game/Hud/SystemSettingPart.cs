namespace Dawnmere.Game;

/// <summary>The options. Each takes effect at once. What belongs to a role is there only while one is played.</summary>
public sealed partial class SystemSettingPart : DefaultPanel
{
    /// <summary>The last choice is the first quality.</summary>
    private const int MaxQualityIndex = (int)KyQualitySetting.Low;

    private static readonly string[] Languages = ["en", "zh"];

    public GButton[] Tabs = [];
    public SceneObject[] Pages = [];

    public UISlider Sound = null!, Music = null!;
    public UILabel SoundValue = null!, MusicValue = null!;
    public OptionPicker Quality = null!, LanguagePicker = null!;
    public GCheckBox ShowNames = null!, ShowStick = null!, FillScreen = null!;
    public GButton CloseBtn = null!, DoneBtn = null!, LogOutBtn = null!, QuitBtn = null!;

    private static bool IsPlaying => Global.Data.GameScene != null;

    /// <summary>The arguments may name the page to begin with.</summary>
    public override void OnEnter(object?[] args)
    {
        ShowPage(IsPlaying && args is [int page, ..] && (uint)page < (uint)Pages.Length ? page : 0);
        ReopenAfterMapChange(() => [Array.FindIndex(Tabs, static tab => tab.Pressed)]);
    }

    public override void OnExit()
    {
        Global.SaveSystemSettings();
        if (IsPlaying)
        {
            Global.SVSaveAutoFightSettings();
            // What lies on the ground already counts as it was chosen now.
            Global.Data.GameScene!.Goods.Refresh();
        }
        SettingsStore.Save();
    }

    /// <summary>A key changes it, too.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (FillScreen.Check != Preferences.IsFullScreen) FillScreen.Check = Preferences.IsFullScreen;
    }

    protected override void InitializeComponent()
    {
        Sound.value = Preferences.SoundVolume;
        Music.value = Preferences.MusicVolume;
        Quality.Index = MaxQualityIndex - Preferences.Quality;
        LanguagePicker.Index = Math.Max(0, Array.IndexOf(Languages, Global.Language));
        ShowNames.Check = Preferences.ShowNames;
        ShowStick.Check = Preferences.ShowJoystick;
        FillScreen.Check = Preferences.IsFullScreen;

        Bind(Sound, SoundValue, static value => Preferences.SoundVolume = value);
        Bind(Music, MusicValue, static value => Preferences.MusicVolume = value);
        // Lets the player hear how loud it has become.
        UIEventListener.Get(Sound.Host).onPress = static (_, pressed) =>
        {
            if (!pressed)
                KyAudioManager.Instance.PlaySound(KyAudioConst.ClickButton1);
        };
        Quality.Changed = static choice => Preferences.Quality = MaxQualityIndex - choice;
        LanguagePicker.Changed = static choice => Preferences.Language = Languages[choice];
        ShowNames.CheckChanged = (_, _) => Preferences.ShowNames = ShowNames.Check;
        ShowStick.CheckChanged = (_, _) => Preferences.ShowJoystick = ShowStick.Check;
        FillScreen.CheckChanged = (_, _) => Preferences.IsFullScreen = FillScreen.Check;
        CloseBtn.OnClick = DoneBtn.OnClick = _ => Close();
        LogOutBtn.OnClick = static _ =>
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("退出登录"), Global.GetLang("确定要回到登录界面吗？"), static (answer, _) =>
        {
            if (answer == MyMessageBoxPart.Ok) PlayZone.ReLoadGame_Proxy(ReConnectType.LoginWindow, GameTypes.None);
        });
        QuitBtn.OnClick = static _ => UserLogin.AskToQuit();

        for (var i = 0; i < Tabs.Length; i++)
        {
            var page = i;
            Tabs[i].OnClick = _ => ShowPage(page);
            Tabs[i].Host.SetActive(IsPlaying || i == 0);
        }
        LogOutBtn.Host.SetActive(IsPlaying);
        QuitBtn.Host.SetActive(IsPlaying);
        if (IsPlaying) BindRole();
    }

    /// <summary>Tells every change, and writes the value beside the slider.</summary>
    private static void Bind(UISlider slider, UILabel label, Action<float> set)
    {
        slider.onChange.Add((Action)(() => set(slider.value)));
        slider.onChange.Add((Action)Show);
        Show();

        void Show() => label.text = (int)MathF.Round(slider.value * 100) + "%";
    }

    private void ShowPage(int page)
    {
        for (var i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].Pressed = i == page;
            Pages[i].SetActive(i == page);
        }
    }
}
