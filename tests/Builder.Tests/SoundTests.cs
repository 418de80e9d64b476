using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Scripts.Net;
using KyAudio;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The sounds of the real package, as the game asks for them.</summary>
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
    public void ASoundIsHeardOnceItIsThere(string name)
    {
        Sounds.PlaySound(name);
        Assert.True(WaitFor(() => Sounds.IsPlaying(name)), name);
        Assert.True(WaitFor(() => !Sounds.IsPlaying(name)), name + " never ends");
    }

    /// <summary>Its file begins with it: the game has already waited for the moment at which it lands.</summary>
    [Theory]
    [InlineData("sword_hit_1")]
    [InlineData("body_hit_2")]
    [InlineData("fire_hit")]
    public void ABlowIsNotHeardAfterItsMoment(string name)
    {
        Sounds.PlaySound(name);
        Assert.True(WaitFor(() => Sounds.IsPlaying(name)), name);
        var clip = Sounds.AudioMixer.GetPlayer("Role")!.PlayStateList.Select(static state => state.source.Clip).First(clip => clip?.Name == name)!;
        Assert.InRange(Array.FindIndex(clip.Samples, static sample => MathF.Abs(sample) > 0.3f), 0, clip.Frequency / 100);
    }

    [Fact]
    public void TheFirstBlowIsHeardAtOnceHoweverLongAgoTheLastFightWas()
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
    public void ARefusalIsHeard()
    {
        Commands.ShowError(-1);
        Assert.True(WaitFor(static () => Sounds.IsPlaying("ui_error")));
    }

    [Fact]
    public void ASoundThatIsNowhereOrTooFarAwayDisturbsNothing()
    {
        Sounds.PlaySound("no_such_sound");
        Sounds.PlaySound("whirl", volume: 0);
        Sounds.PlaySound("ice");
        Assert.True(WaitFor(() => Sounds.IsPlaying("ice")));
        Assert.False(Sounds.IsPlaying("whirl"));
    }

    [Fact]
    public void WhatFallsHereIsHeardOverTheSameFarAwayAndOnlyOnce()
    {
        var player = Sounds.AudioMixer.GetPlayer("Role")!;
        foreach (var (volume, heard) in new[] { (0.2f, 1), (1, 2), (1, 2), (0.2f, 2) })
        {
            GSprite.PlayMonsterSound(["golem_die"], volume);
            Assert.True(WaitFor(() => player.PlayStateList.Count(static state => state.source.Clip?.Name == "golem_die") == heard));
        }
    }

    [Fact]
    public void WhatSoundsManyTimesInOneMomentIsHeardOnce()
    {
        var player = Sounds.AudioMixer.GetPlayer("Role")!;
        foreach (var isFetched in new[] { false, true })
        {
            for (var i = 0; i < 10; i++) Sounds.PlaySound("cleave");
            Sounds.PlaySound("cleave", delay: 0.2f);
            Assert.True(WaitFor(static () => Sounds.IsPlaying("cleave")), $"{isFetched}");
            Assert.Equal(2, player.PlayStateList.Count(static state => state.source.Clip?.Name == "cleave"));
            Assert.True(WaitFor(static () => !Sounds.IsPlaying("cleave")));
        }
    }

    [Fact]
    public void TheLastPieceOfMusicThatWasAskedForPlays()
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
    public void MusicMakesRoomForSoundsThatAreHeard(float sounds, float music)
    {
        Sounds.AudioMixerMaster.Volume = sounds;
        Sounds.AudioMixer.GetPlayer("Role")!.PlayClip(new AudioClip("long", new float[44100 * 60], 1, 44100), AudioMixerGroupEnum.SkillEffect, 1, 0);
        Assert.True(WaitFor(() => Sounds.AudioMixer.BackgroundPlayer!.Volume == music));
        Sounds.AudioMixerMaster.Volume = 1;
    }

    [Fact]
    public void ACallingThatIsTakenUpAgainKeepsItsCries()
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
    public void NobodyWalksWhereNobodyIs()
    {
        var steps = Sounds.AudioMixer.FootStepPlayer!;
        var clip = new AudioClip("step", new float[4410], 1, 44100);
        steps.AddLeftClip(clip);
        steps.AddRightClip(clip);
        Sounds.SetFootStepActive(true, 0);
        Assert.True(WaitFor(IsHeard));
        Sounds.StopWorldSounds();
        GameLoop.Step(1);
        GameLoop.Step(1);
        Assert.False(WaitFor(IsHeard));

        bool IsHeard() => steps.PlayStateList.Exists(static state => state.source.IsPlaying);
    }

    [Fact]
    public void ALandHasItsAirAsLongAsItIsThere()
    {
        var land = new SceneObject("land");
        land.AddComponent(new AmbientSound { Sound = "ambience_birds" });
        Assert.True(WaitFor(() => land.GetComponent<AudioSource>() is { IsPlaying: true }));
        Sounds.AudioMixer.BattleSoundMute = true;
        Assert.True(WaitFor(() => land.GetComponent<AudioSource>()!.Volume == 0));
    }

    [Fact]
    public void AnEffectIsSilentWhileSoundsAreOffAndThenAsLoudAsBefore()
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
    public void SilencedSoundsComeBackAndTheOldestGivesWay()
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
    public void ADozenSoundsOfACrowdAreAllHeard()
    {
        var player = Sounds.AudioMixer.GetPlayer("Role")!;
        AudioClip[] cries = [.. Enumerable.Range(0, 12).Select(static i => new AudioClip($"cry {i}", new float[44100], 1, 44100))];
        foreach (var cry in cries) player.PlayClip(cry, AudioMixerGroupEnum.SkillEffect, 1, 0);
        Assert.All(cries, cry => Assert.True(player.IsPlayingClip(cry.Name), cry.Name));
    }

    /// <summary>Bundles are read on another thread.</summary>
    private static bool WaitFor(Func<bool> isSo)
    {
        for (var i = 0; i < 1000; i++)
        {
            if (isSo())
                return true;
            GameLoop.Step(0.02);
            Thread.Sleep(1);
        }
        return false;
    }
}
