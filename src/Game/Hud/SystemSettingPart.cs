namespace Dawnmere.Game;

/// <summary>Settings panel. Changes take effect at once. Character settings are only available in the game world.</summary>
public sealed partial class SystemSettingPart : DefaultPanel
{
    /// <summary>The options are listed from low to high, but the quality values run the other way.</summary>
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

    /// <summary>Optional argument: index of the first page.</summary>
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
            // Apply the new loot filter to items that are already on the ground.
            Global.Data.GameScene!.Goods.Refresh();
        }
        SettingsStore.Save();
    }

    // Full screen can also be toggled by a key.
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
        // Play a sound as a sample of the new volume.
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
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("切换角色"), Global.GetLang("确定要回到标题画面吗？"), static (answer, _) =>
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

    /// <summary>Calls the setter for every change, and shows the value in percent.</summary>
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
