namespace Dawnmere.Game;

/// <summary>The options. Each takes effect at once.</summary>
public sealed class SystemSettingPart : DefaultPanel
{
    private static readonly string[] Languages = ["en", "zh"];

    public UISlider Sound = null!, Music = null!;
    public UILabel SoundValue = null!, MusicValue = null!;
    public ChoiceBox Quality = null!, Tongue = null!;
    public GCheckBox Names = null!;
    public GButton CloseBtn = null!, DoneBtn = null!;

    protected override void InitializeComponent()
    {
        Sound.value = Preferences.SoundVolume;
        Music.value = Preferences.MusicVolume;
        Quality.Index = Preferences.Quality;
        Tongue.Index = Math.Max(0, Array.IndexOf(Languages, Global.Language));
        Names.Check = Preferences.ShowNames;

        Sound.onChange.Add((Action)(() => Preferences.SoundVolume = Sound.value));
        Sound.onChange.Add((Action)ShowVolumes);
        Music.onChange.Add((Action)(() => Preferences.MusicVolume = Music.value));
        Music.onChange.Add((Action)ShowVolumes);
        // Lets the player hear how loud it has become.
        UIEventListener.Get(Sound.Host).onPress = static (_, pressed) =>
        {
            if (!pressed)
                KyAudioManager.Instance.PlaySound("ClickButton1");
        };
        Quality.Changed = static choice => Preferences.Quality = choice;
        Tongue.Changed = static choice => Preferences.Language = Languages[choice];
        Names.CheckChanged = (_, _) => Preferences.ShowNames = Names.Check;
        CloseBtn.OnClick = DoneBtn.OnClick = _ => Close();
        ShowVolumes();
    }

    public override void OnExit()
    {
        Global.SaveSystemSettings();
        DeviceStore.Save();
    }

    private void ShowVolumes()
    {
        SoundValue.text = Percent(Sound.value);
        MusicValue.text = Percent(Music.value);

        static string Percent(float part) => (int)MathF.Round(part * 100) + "%";
    }
}
