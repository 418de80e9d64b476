using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Scripts.Net;
using KyAudio;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Sounds and music of the game's own package.</summary>
public sealed class SoundTests : IDisposable
{
    private static readonly KyAudioManager Sounds = KyAudioManager.Instance;

    public SoundTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        GameHost.Start("en");
        ConfigSounds.PreloadConfig(KyAssetBundleLoader.Open($"GameSite/{Global.Data.GamePingTaiID}/{Consts.GAME_RES_FILE_VO}"));
        Sounds.InitializeConfigSettings();
    }

    public void Dispose()
    {
        (Sounds.AudioMixer.UIWindowOpen, Sounds.AudioMixer.BattleSoundMute) = (false, false);
        GameHost.End();
    }

    [Theory]
    [InlineData("ClickButton1")]
    [InlineData("cleave")]
    [InlineData("wolf_die")]
    [InlineData("PickItem_Gold")]
    [InlineData("death_nv_YX")]
    public void Sound_plays_once_it_is_loaded(string name)
    {
        Sounds.PlaySound(name);
        Assert.True(WaitFor(() => Sounds.IsPlaying(name)), name);
        Assert.True(WaitFor(() => !Sounds.IsPlaying(name)), name + " never ends");
    }

    /// <summary>The file must begin with the hit, because the game already waits for the moment of the impact.</summary>
    [Theory]
    [InlineData("sword_hit_1")]
    [InlineData("body_hit_2")]
    [InlineData("fire_hit")]
    public void Hit_sound_begins_without_silence(string name)
    {
        Sounds.PlaySound(name);
        Assert.True(WaitFor(() => Sounds.IsPlaying(name)), name);
        var clip = Sounds.AudioMixer.GetPlayer("Role")!.PlayStateList
            .Select(static state => state.source.Clip).First(clip => clip?.Name == name)!;
        Assert.InRange(Array.FindIndex(clip.Samples, static sample => MathF.Abs(sample) > 0.3f), 0, clip.Frequency / 100);
    }

    [Fact]
    public void Hit_sound_stays_loaded_between_fights()
    {
        Sounds.PlaySound("sword_hit_1");
        Assert.True(WaitFor(static () => Sounds.IsPlaying("sword_hit_1")));
        for (var i = 0; i < 20; i++)
            GameLoop.Step(3);
        Assert.False(Sounds.IsPlaying("sword_hit_1"));
        Sounds.PlaySound("sword_hit_1");
        Assert.True(Sounds.IsPlaying("sword_hit_1"));
    }

    [Fact]
    public void Error_message_plays_a_sound()
    {
        ServerCommands.ShowError(-1);
        Assert.True(WaitFor(static () => Sounds.IsPlaying("ui_error")));
    }

    [Fact]
    public void Missing_or_inaudible_sound_does_not_affect_others()
    {
        Sounds.PlaySound("no_such_sound");
        Sounds.PlaySound("whirl", volume: 0);
        Sounds.PlaySound("ice");
        Assert.True(WaitFor(() => Sounds.IsPlaying("ice")));
        Assert.False(Sounds.IsPlaying("whirl"));
    }

    [Fact]
    public void Near_sound_plays_beside_the_same_distant_one_but_only_once()
    {
        var player = Sounds.AudioMixer.GetPlayer("Role")!;
        foreach (var (volume, expectedCount) in new[] { (0.2f, 1), (1, 2), (1, 2), (0.2f, 2) })
        {
            GSprite.PlayMonsterSound(["golem_die"], volume);
            Assert.True(WaitFor(() => player.PlayStateList.Count(static state => state.source.Clip?.Name == "golem_die") == expectedCount));
        }
    }

    [Fact]
    public void Identical_sounds_in_one_moment_play_once()
    {
        var player = Sounds.AudioMixer.GetPlayer("Role")!;
        foreach (var isLoaded in new[] { false, true })
        {
            for (var i = 0; i < 10; i++) Sounds.PlaySound("cleave");
            Sounds.PlaySound("cleave", delay: 0.2f);
            Assert.True(WaitFor(static () => Sounds.IsPlaying("cleave")), $"{isLoaded}");
            Assert.Equal(2, player.PlayStateList.Count(static state => state.source.Clip?.Name == "cleave"));
            Assert.True(WaitFor(static () => !Sounds.IsPlaying("cleave")));
        }
    }

    [Fact]
    public void Last_requested_music_plays()
    {
        var music = Sounds.AudioMixer.BackgroundPlayer!;
        Sounds.PlayBackgroundSound("Wild");
        Sounds.PlayBackgroundSound("Town");
        Assert.True(WaitFor(() => music.GetCurrentClip()?.Name == "Town" && music.IsPlaying()));
        Assert.True(WaitFor(() => music.Volume == 0.3f));
        Sounds.AudioMixer.UIWindowOpen = true;
        Assert.True(WaitFor(() => music.Volume == 0.1f));
        Sounds.PlayBackgroundSound("");
        Assert.False(music.IsPlaying());
        Sounds.PlayBackgroundSound("Town");
        Assert.True(WaitFor(music.IsPlaying));
    }

    [Theory]
    [InlineData(1, 0.15f)]
    [InlineData(0, 0.3f)]
    public void Music_is_quieter_while_audible_sounds_play(float sounds, float music)
    {
        Sounds.AudioMixerMaster.Volume = sounds;
        Sounds.AudioMixer.GetPlayer("Role")!.PlayClip(new AudioClip("long", new float[44100 * 60], 1, 44100),
            AudioMixerGroupEnum.SkillEffect, 1, 0);
        Assert.True(WaitFor(() => Sounds.AudioMixer.BackgroundPlayer!.Volume == music));
        Sounds.AudioMixerMaster.Volume = 1;
    }

    [Fact]
    public void Voice_sounds_stay_loaded_after_playing_another_class()
    {
        Sounds.OnLoadingMap(0);
        Sounds.PlaySound("death_nan_ZS");
        Assert.True(WaitFor(static () => Sounds.IsPlaying("death_nan_ZS")));
        Sounds.OnLoadingMap(1);
        Sounds.OnLoadingMap(0);
        for (var i = 0; i < 20; i++)
            GameLoop.Step(3);
        Sounds.PlaySound("death_nan_ZS");
        Assert.True(Sounds.IsPlaying("death_nan_ZS"));
    }

    [Fact]
    public void Footsteps_end_with_the_sounds_of_the_world()
    {
        var steps = Sounds.AudioMixer.FootStepPlayer!;
        var clip = new AudioClip("step", new float[4410], 1, 44100);
        steps.AddLeftClip(clip);
        steps.AddRightClip(clip);
        Sounds.SetFootStepActive(true, 0);
        Assert.True(WaitFor(IsPlaying));
        Sounds.StopWorldSounds();
        GameLoop.Step(1);
        GameLoop.Step(1);
        for (var frame = 0; frame < 100; frame++)
        {
            Assert.False(IsPlaying());
            GameLoop.Step(0.02);
        }

        bool IsPlaying() => steps.PlayStateList.Exists(static state => state.source.IsPlaying);
    }

    [Fact]
    public void Ambient_sound_plays_and_can_be_muted()
    {
        var map = new SceneObject("land");
        map.AddComponent(new AmbientSound { Sound = "ambience_birds" });
        Assert.True(WaitFor(() => map.GetComponent<AudioSource>() is { IsPlaying: true }));
        Sounds.AudioMixer.BattleSoundMute = true;
        Assert.True(WaitFor(() => map.GetComponent<AudioSource>()!.Volume == 0));
    }

    [Fact]
    public void Muted_effect_gets_its_volume_back()
    {
        var effect = new SceneObject("effect");
        var source = effect.AddComponent(new AudioSource { Clip = new AudioClip("blow", new float[44100], 1, 44100), Volume = 0.4f });
        var sound = effect.AddComponent(new FxDelayPlaySound());
        Assert.True(source.IsPlaying);
        sound.SetState(true);
        effect.SetActive(false);
        effect.SetActive(true);
        sound.SetState(true);
        Assert.Equal(0, source.Volume);
        sound.SetState(false);
        Assert.Equal(0.4f, source.Volume);
        source.Enabled = false;
        effect.AddComponent(new DelayPlaySound { SoundSource = source, DelaySeconds = 0.5f });
        GameLoop.Step(0.3);
        Assert.False(source.Enabled);
        GameLoop.Step(0.3);
        Assert.True(source.Enabled);
    }

    [Fact]
    public void Muted_sounds_return_and_a_new_one_replaces_the_oldest()
    {
        var player = Sounds.AudioMixer.GetPlayer("NPCTalk")!;
        Sounds.AudioMixer.BattleSoundMute = true;
        Assert.Equal((0, 0), (player.Volume, Sounds.AudioMixer.GetPlayer("UI")!.Volume));
        Sounds.AudioMixer.BattleSoundMute = false;
        Assert.Equal(1, player.Volume);
        var steps = Sounds.AudioMixer.FootStepPlayer!;
        var before = Sounds.AudioMixer.FootStepPlayer!.Volume;
        Sounds.AudioMixer.UIWindowOpen = true;
        Assert.InRange(steps.Volume, 0.01f, before / 2);
        Sounds.AudioMixer.UIWindowOpen = false;
        Assert.Equal(before, steps.Volume);
        AudioClip first = new("first", new float[44100], 1, 44100), second = new("second", new float[44100], 1, 44100);
        player.PlayClip(first, AudioMixerGroupEnum.Voice, 1, 0);
        player.PlayClip(second, AudioMixerGroupEnum.Voice, 1, 0);
        Assert.Equal((false, true), (player.IsPlayingClip("first"), player.IsPlayingClip("SECOND")));
    }

    [Fact]
    public void Twelve_sounds_can_play_at_once()
    {
        var player = Sounds.AudioMixer.GetPlayer("Role")!;
        AudioClip[] sounds = [.. Enumerable.Range(0, 12).Select(static i => new AudioClip($"cry {i}", new float[44100], 1, 44100))];
        foreach (var sound in sounds) player.PlayClip(sound, AudioMixerGroupEnum.SkillEffect, 1, 0);
        Assert.All(sounds, sound => Assert.True(player.IsPlayingClip(sound.Name), sound.Name));
    }

    /// <summary>Runs frames until the condition is met, and returns false after 1,000 frames. Sounds are loaded by another
    /// thread.</summary>
    private static bool WaitFor(Func<bool> condition)
    {
        for (var i = 0; i < 1000; i++)
        {
            if (condition())
                return true;
            GameLoop.Step(0.02);
            Thread.Sleep(i < 200 ? 1 : 16);
        }
        return false;
    }
}
