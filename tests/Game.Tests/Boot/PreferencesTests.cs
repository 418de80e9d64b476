using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What the player sets is there again the next day.</summary>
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
        (Preferences.Language, Preferences.ShowNames, Preferences.Quality) = ("zh", true, 2);
        (Preferences.SoundVolume, Preferences.MusicVolume) = (0.25f, 0);
        DeviceStore.Save();

        DeviceStore.FilePath = DeviceStore.FilePath;
        (QdQualityManager.QualitySetting, KyAudioManager.Instance.AudioMixerMaster.Volume) = (KyQualitySetting.High, 1);
        Preferences.Apply();
        Assert.Equal(("zh", true, 2, 0.25f), (Preferences.Language, Preferences.ShowNames, Preferences.Quality, KyAudioManager.Instance.AudioMixerMaster.Volume));
    }
}
