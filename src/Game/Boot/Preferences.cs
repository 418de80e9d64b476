namespace Dawnmere.Game;

/// <summary>The player's settings for this device. Each one takes effect at once and is saved. Quality and names are also saved for each
/// character; a new one begins with the last choice.</summary>
public static class Preferences
{
    private const string LanguageKey = "Language", SoundKey = "SoundVolume", MusicKey = "MusicVolume",
        QualityKey = "Quality", NamesKey = "ShowNames", JoystickKey = "ShowStick", FullScreenKey = "FillScreen";

    private const int DefaultMusicVolume = 60;

    /// <summary>Marks settings that were changed at the login, where there is no character for which to save them.</summary>
    private const string ForNextRoleSuffix = "ForNextRole";

    /// <summary>"en", or "zh" for the source language.</summary>
    public static string Language
    {
        get => SettingsStore.GetString(LanguageKey, "en");
        set
        {
            SettingsStore.SetString(LanguageKey, value);
            Global.Language = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public static float SoundVolume
    {
        get => SettingsStore.GetInt(SoundKey, 80) / 100f;
        set => SetVolume(SoundKey, KyAudioManager.Instance.AudioMixerMaster, value);
    }

    /// <summary>From 0 to 1; 0 while the music is off. A higher value switches it on.</summary>
    public static float MusicVolume
    {
        get => SystemSettingData.CloseLoginBGMusic ? 0 : SettingsStore.GetInt(MusicKey, DefaultMusicVolume) / 100f;
        set
        {
            SetVolume(MusicKey, KyAudioManager.Instance.AudioMixerBGM, value);
            if (value > 0 && SystemSettingData.CloseLoginBGMusic) SwitchMusic(true);
        }
    }

    /// <summary>0 high, 1 middle, 2 low.</summary>
    public static int Quality
    {
        get => Math.Min((int)QdQualityManager.CurrentQuality, (int)KyQualitySetting.Low);
        set
        {
            Store(QualityKey, value);
            QdQualityManager.CommandLineQuality = null;
            QdQualityManager.QualitySetting = (KyQualitySetting)value;
            SystemSettingManager.RestoreEffects();
        }
    }

    /// <summary>Whether monsters have names above their heads.</summary>
    public static bool ShowNames
    {
        get => Global.Data?.SysSetting?.ShowMonsterName ?? LastShowNames;
        set
        {
            Store(NamesKey, value ? 1 : 0);
            if (Global.Data?.SysSetting is { } settings)
                settings.ShowMonsterName = value;
        }
    }

    /// <summary>Whether the joystick is on the screen, for fingers and the mouse.</summary>
    public static bool ShowJoystick
    {
        get => SettingsStore.GetInt(JoystickKey) != 0;
        set => SettingsStore.SetInt(JoystickKey, value ? 1 : 0);
    }

    public static bool IsFullScreen
    {
        get => SettingsStore.GetInt(FullScreenKey) != 0;
        set
        {
            SettingsStore.SetInt(FullScreenKey, value ? 1 : 0);
            if (Window.Current is { } window) window.FillsScreen = value;
        }
    }

    /// <summary>Switches the music. This also applies in the world.</summary>
    public static void SwitchMusic(bool isOn)
    {
        SystemSettingData.CloseLoginBGMusic = !isOn;
        // With volume 0 the player would hear nothing.
        if (isOn && MusicVolume == 0) SettingsStore.SetInt(MusicKey, DefaultMusicVolume);
        KyAudioManager.Instance.AudioMixerBGM.Volume = MusicVolume;
        RoleSceneMgr.Instance.SetAudioMute(!isOn);
        Global.SaveBGMusic();
    }

    private static KyQualitySetting LastQuality =>
        (KyQualitySetting)Math.Clamp(SettingsStore.GetInt(QualityKey, (int)QdQualityManager.DetectedLevel), 0, 2);

    private static bool LastShowNames => SettingsStore.GetInt(NamesKey) != 0;

    /// <summary>Applies the volumes and the quality at the start of the game.</summary>
    public static void Apply()
    {
        SystemSettingData.CloseLoginBGMusic =
            bool.TryParse(LocalStorage.GetString(SystemSettingData.ConstCloseBGMusic), out var isOff) && isOff;
        KyAudioManager.Instance.AudioMixerMaster.Volume = SoundVolume;
        KyAudioManager.Instance.AudioMixerBGM.Volume = MusicVolume;
        QdQualityManager.QualitySetting = LastQuality;
    }

    /// <summary>Sets the defaults of a character without saved settings.</summary>
    internal static void ApplyTo(SystemSettingData settings)
    {
        TakeLoginChoices(settings);
        QdQualityManager.QualitySetting = LastQuality;
        settings.ShowMonsterName = LastShowNames;
    }

    /// <summary>Applies the settings that were changed at the login to the next character, even if he has settings of his own. Returns
    /// false if nothing was changed.</summary>
    internal static bool TakeLoginChoices(SystemSettingData settings)
    {
        var quality = Take(QualityKey);
        var names = Take(NamesKey);
        if (quality) QdQualityManager.QualitySetting = LastQuality;
        if (names) settings.ShowMonsterName = LastShowNames;
        return quality || names;

        static bool Take(string key)
        {
            var isNew = SettingsStore.Has(key + ForNextRoleSuffix);
            SettingsStore.Delete(key + ForNextRoleSuffix);
            return isNew;
        }
    }

    private static void Store(string key, int value)
    {
        SettingsStore.SetInt(key, value);
        if (Global.Data?.roleData == null) SettingsStore.SetInt(key + ForNextRoleSuffix, 1);
    }

    private static void SetVolume(string key, AudioGroup group, float volume)
    {
        SettingsStore.SetInt(key, (int)MathF.Round(volume * 100));
        group.Volume = volume;
    }
}
