/*
 * Checks that values set through Preferences reach the quality manager and the audio mixers and
 * come back from the settings store. The tests work on static state, so Dispose releases the
 * folders, applies the preferences again and clears the language after each test.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Settings of the player remain after a restart.</summary>
public sealed class PreferencesTests : IDisposable
{
    private readonly GameFolders _folders = new();

    public void Dispose()
    {
        _folders.Dispose();
        Preferences.Apply();
        Global.Language = "";
    }

    [Fact]
    public void Preferences_survive_a_restart()
    {
        Assert.Equal(("en", false), (Preferences.Language, Preferences.ShowNames));
        Preferences.Language = "zh";
        Preferences.ShowNames = true;
        Preferences.Quality = 2;
        Preferences.SoundVolume = 0.25f;
        Preferences.MusicVolume = 0;
        SettingsStore.Save();

        // Assigning the path to itself stands for the restart. The next statement sets quality and
        // volume to other values, so the assertion can pass only if Apply brings back the saved
        // ones.
        SettingsStore.FilePath = SettingsStore.FilePath;
        (QdQualityManager.QualitySetting, KyAudioManager.Instance.AudioMixerMaster.Volume) = (KyQualitySetting.High, 1);
        Preferences.Apply();
        Assert.Equal(("zh", true, 2, 0.25f),
            (Preferences.Language, Preferences.ShowNames, Preferences.Quality, KyAudioManager.Instance.AudioMixerMaster.Volume));
    }

    /// <summary>Regression: music that the player had turned off played again after he entered the world.</summary>
    [Fact]
    public void Music_stays_off_until_the_player_switches_it_on_or_raises_its_volume()
    {
        Preferences.MusicVolume = 0.35f;
        // Switching off makes the volume read 0 but keeps 0.35 aside, as switching on below
        // returns exactly that.
        Preferences.SwitchMusic(false);
        Preferences.Apply();
        Assert.Equal((0, 0), (Preferences.MusicVolume, KyAudioManager.Instance.AudioMixerBGM.Volume));
        Preferences.SwitchMusic(true);
        Assert.Equal((0.35f, 0.35f), (Preferences.MusicVolume, KyAudioManager.Instance.AudioMixerBGM.Volume));
        Preferences.SwitchMusic(false);
        // A volume above 0 also ends the switched-off state, so CloseLoginBGMusic becomes false
        // without a call of SwitchMusic.
        Preferences.MusicVolume = 0.5f;
        Assert.Equal((false, 0.5f), (SystemSettingData.CloseLoginBGMusic, KyAudioManager.Instance.AudioMixerBGM.Volume));
        // With volume 0 the player would hear nothing.
        Preferences.MusicVolume = 0;
        Preferences.SwitchMusic(true);
        Assert.True(KyAudioManager.Instance.AudioMixerBGM.Volume > 0);
    }
}
