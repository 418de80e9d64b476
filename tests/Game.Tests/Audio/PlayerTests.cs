using System.Text;
using Dawnmere.Game.Tests.Net;
using KyAudio;
using Xunit;

namespace Dawnmere.Game.Tests.Audio;

/// <summary>Who gives way when too much sounds at once, sounds that the package lacks, and speech.</summary>
public sealed class PlayerTests : IDisposable
{
    private readonly GameFolders _folders = new();
    private readonly LocalSite _site = new();

    public void Dispose()
    {
        GameHost.End();
        _site.Dispose();
        Global.NetVersionXML = null;
        Global.ChatVoiceServerURL = "";
        _folders.Dispose();
    }

    private static AudioClip Clip(string name) => new(name, new float[44100], 1, 44100);

    [Theory]
    [InlineData(MultiSoundPlayerMode.Override, "a b c", "c b")]
    [InlineData(MultiSoundPlayerMode.Override, "a b a", "a b")]
    [InlineData(MultiSoundPlayerMode.Exclusive, "a b c", "a b")]
    [InlineData(MultiSoundPlayerMode.NoDuplicate, "a b a", "a a")]
    [InlineData(MultiSoundPlayerMode.NoDuplicate, "a a a b", "b a")]
    public void When_all_sources_are_busy_one_sound_gives_way(MultiSoundPlayerMode mode, string asked, string heard)
    {
        var host = new SceneObject("sound");
        var player = new MultiSoundAudioPlayer(new AudioPlayerVO { SourceCount = 1, PlayerVolume = 1, VolRange = (1, 1),
            PitchRange = (1, 1) }, host) { PlayMode = mode };
        player.AddSource(host.AddComponent<AudioSource>());
        player.AddSource(host.AddComponent<AudioSource>());
        player.RemoveSource();
        var clips = asked.Split(' ').Distinct().ToDictionary(static name => name, Clip);
        foreach (var name in asked.Split(' '))
        {
            player.PlayClip(clips[name], AudioMixerGroupEnum.SkillEffect, 1, 0);
            GameLoop.Step(0.1);
        }
        Assert.Equal(heard, string.Join(' ', host.Components.OfType<AudioSource>().Select(static source => source.Clip!.Name)));
    }

    [Fact]
    public void A_sound_that_the_package_lacks_comes_from_the_network_once()
    {
        _site.Answers["/Audio/Battle/howl.awb"] = Howl();
        Connect();
        for (var i = 0; i < 2; i++)
        {
            KyAudioManager.Instance.InitializeConfigSettings();
            Assert.Equal(1000, Fetch()?.Samples.Length);
        }
        Assert.Single(_site.Requests, static request => request.Contains("howl"));
    }

    [Fact]
    public void A_sound_that_could_not_come_is_asked_for_again_in_the_next_land()
    {
        Connect();
        KyAudioManager.Instance.InitializeConfigSettings();
        Assert.Null(Fetch(frames: 50));
        _site.Answers["/Audio/Battle/howl.awb"] = Howl();
        Assert.Null(Fetch(frames: 50));
        KyAudioManager.Instance.OnLoadingMap(0);
        Assert.NotNull(Fetch());
    }

    private void Connect()
    {
        Global.NetVersionXML = XElement.Parse($"""<Version URL="{_site.Address}"/>""");
        DownLoadAssestManager.Instance.Init();
        GameFolders.Expect(("Audio/Battle/howl.awb", Howl()));
    }

    private static AudioClip? Fetch(int frames = 500)
    {
        AudioClip? heard = null;
        KyAudioManager.Instance.Load("howl", "Battle", NetClipLoadType.Dynamic, clip => heard = clip);
        for (var wait = 0; wait < frames && heard == null; wait++)
        {
            GameLoop.Step(0.02);
            Thread.Sleep(2);
        }
        return heard;
    }

    private static byte[] Howl()
    {
        var samples = new byte[2000];
        var wav = new MemoryStream();
        using (var writer = new BinaryWriter(wav, Encoding.ASCII, leaveOpen: true))
        {
            writer.Write("RIFF"u8);
            writer.Write(36 + samples.Length);
            writer.Write("WAVEfmt "u8);
            writer.Write(16);
            writer.Write((short)1);
            writer.Write((short)1);
            writer.Write(8000);
            writer.Write(16000);
            writer.Write((short)2);
            writer.Write((short)16);
            writer.Write("data"u8);
            writer.Write(samples.Length);
            writer.Write(samples);
        }
        return BundleWriter.Write([("howl.wav", wav.ToArray())]);
    }

    [Fact]
    public void One_broken_row_does_not_silence_the_game()
    {
        var clips = new Dictionary<string, AudioClipVO>();
        var players = new Dictionary<string, AudioPlayerVO>();
        ConfigSounds.Read(XElement.Parse("""
            <Sounds><Clip Name="a" ZuoQiGood="6001,6002"/><Clip Name="b" ZuoQiGood="6001;6002"/><Clip Name="d" ZuoQiGood="60010000000"/><Clip Name="a"/><Clip Name="c"/><Player Name="Role"/><Player Name="Role"/><Player Name="UI"/></Sounds>
            """), clips, players);
        Assert.Equal(("a c", "Role UI", 2),
            (string.Join(' ', clips.Keys), string.Join(' ', players.Keys), clips["a"].ZuoQiGoodsList!.Count));
    }

    [Fact]
    public void Who_begins_another_sentence_before_the_last_one_was_there_lets_go_of_it()
    {
        var speaker = new SceneObject("speaker").AddComponent<NetAudioSource>();
        var cached = QdResourceManager.CachedResources;
        GameLoop.Step(0.02);
        speaker.PlayAudio("first", loop: false, force: false);
        speaker.PlayAudio("second", loop: false, force: false);
        foreach (var name in new[] { "first.mp3", "second.mp3" })
            cached[name] = new CachedRes(Clip(name), name, CacheType.CacheAutoRelease);
        for (var i = 0; i < 3; i++) GameLoop.Step(0.02);
        Assert.True(speaker.IsPlaying("second.mp3"));
        Assert.Equal((0, 1), (cached["first.mp3"].refCount, cached["second.mp3"].refCount));
        EngineObject.DestroyNow(speaker.Host);
        cached.Clear();
    }

    [Fact]
    public void Pieces_of_speech_become_one_and_the_loudest_moment_counts()
    {
        var pieces = new List<AudioClip> { new("a", new float[8000], 1, 8000), new("b", new float[4000], 1, 8000) };
        Assert.Equal((12000, 1.5f, 0), (VoiceSpeakerOut.GetClipDataLength(pieces, 8000, out var length).Count, length, pieces.Count));
        Assert.Equal(0, MicVoiceSize.LevelOf(new float[128]));
        Assert.Equal(0.25f, MicVoiceSize.LevelOf([.. new float[200], -0.5f, 0.1f]));
        Assert.Equal(0, MicVoiceSize.LevelOf([1, .. new float[128]]));
    }

    [Fact]
    public void The_server_of_speech_is_asked_for_its_place_with_a_signature()
    {
        Global.ChatVoiceServerURL = _site.Address.TrimEnd('/');
        _site.Answers["/AudioURL.aspx"] = DataHelper.ObjectToBytes(new Server.Data.ServerAudioURLData { strAudioURL = "https://voice.example" });
        var scene = new GScene();
        for (var wait = 0; wait < 500 && !Global.ChatVoiceServerURL.Contains("voice.example"); wait++)
        {
            GameLoop.Step(0.02);
            Thread.Sleep(2);
        }
        Assert.Equal("https://voice.example", Global.ChatVoiceServerURL);
        Assert.Matches("POST /AudioURL.aspx .*platform.*[0-9A-F]{32}", _site.Requests.Single().Replace('\n', ' ').Replace('\r', ' '));
        scene.Close();
    }
}
