using System.Text;
using Dawnmere.Game.Tests.Net;
using KyAudio;
using Xunit;

namespace Dawnmere.Game.Tests.Audio;

/// <summary>Limits for simultaneous sounds, downloaded sounds, and voice messages.</summary>
public sealed class AudioPlayerTests : IDisposable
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

    private static AudioClip CreateClip(string name) => new(name, new float[44100], 1, 44100);

    [Theory]
    [InlineData(MultiSoundPlayerMode.Override, "a b c", "c b")]
    [InlineData(MultiSoundPlayerMode.Override, "a b a", "a b")]
    [InlineData(MultiSoundPlayerMode.Exclusive, "a b c", "a b")]
    [InlineData(MultiSoundPlayerMode.NoDuplicate, "a b a", "a a")]
    [InlineData(MultiSoundPlayerMode.NoDuplicate, "a a a b", "b a")]
    public void Play_mode_decides_which_sound_is_dropped_when_all_sources_are_busy(MultiSoundPlayerMode mode, string requested,
        string playing)
    {
        var host = new SceneObject("sound");
        var player = new MultiSoundAudioPlayer(new AudioPlayerVO
        {
            SourceCount = 1,
            PlayerVolume = 1,
            VolRange = (1, 1),
            PitchRange = (1, 1)
        }, host)
        { PlayMode = mode };
        player.AddSource(host.AddComponent<AudioSource>());
        player.AddSource(host.AddComponent<AudioSource>());
        player.RemoveSource();
        var clips = requested.Split(' ').Distinct().ToDictionary(static name => name, CreateClip);
        foreach (var name in requested.Split(' '))
        {
            player.PlayClip(clips[name], AudioMixerGroupEnum.SkillEffect, 1, 0);
            GameLoop.Step(0.1);
        }
        Assert.Equal(playing, string.Join(' ', host.Components.OfType<AudioSource>().Select(static source => source.Clip!.Name)));
    }

    [Fact]
    public void Missing_sound_is_downloaded_once()
    {
        _site.Answers["/Audio/Battle/howl.awb"] = CreateHowl();
        Connect();
        for (var i = 0; i < 2; i++)
        {
            KyAudioManager.Instance.InitializeConfigSettings();
            Assert.Equal(1000, Fetch()?.Samples.Length);
        }
        Assert.Single(_site.Requests, static request => request.Contains("howl"));
    }

    [Fact]
    public void Failed_download_is_repeated_on_the_next_map()
    {
        Connect();
        KyAudioManager.Instance.InitializeConfigSettings();
        Assert.Null(Fetch(frames: 50));
        _site.Answers["/Audio/Battle/howl.awb"] = CreateHowl();
        Assert.Null(Fetch(frames: 50));
        KyAudioManager.Instance.OnLoadingMap(0);
        Assert.NotNull(Fetch());
    }

    private void Connect()
    {
        Global.NetVersionXML = XElement.Parse($"""<Version URL="{_site.Address}"/>""");
        DownLoadAssestManager.Instance.Init();
        GameFolders.Expect(("Audio/Battle/howl.awb", CreateHowl()));
    }

    private static AudioClip? Fetch(int frames = 500)
    {
        AudioClip? loaded = null;
        KyAudioManager.Instance.Load("howl", "Battle", NetClipLoadType.Dynamic, clip => loaded = clip);
        for (var frame = 0; frame < frames && loaded == null; frame++)
        {
            GameLoop.Step(0.02);
            Thread.Sleep(2);
        }
        return loaded;
    }

    private static byte[] CreateHowl()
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
    public void Broken_rows_of_the_sound_table_are_skipped()
    {
        var clips = new Dictionary<string, AudioClipVO>();
        var players = new Dictionary<string, AudioPlayerVO>();
        ConfigSounds.Read(XElement.Parse("""
            <Sounds>
                <Clip Name="a" ZuoQiGood="6001,6002"/><Clip Name="b" ZuoQiGood="6001;6002"/><Clip Name="d" ZuoQiGood="60010000000"/>
                <Clip Name="a"/><Clip Name="c"/><Player Name="Role"/><Player Name="Role"/><Player Name="UI"/>
            </Sounds>
            """), clips, players);
        Assert.Equal(("a c", "Role UI", 2),
            (string.Join(' ', clips.Keys), string.Join(' ', players.Keys), clips["a"].ZuoQiGoodsList!.Count));
    }

    [Fact]
    public void Next_voice_message_releases_the_one_still_loading()
    {
        var speaker = new SceneObject("speaker").AddComponent<NetAudioSource>();
        var cached = QdResourceManager.CachedResources;
        GameLoop.Step(0.02);
        speaker.PlayAudio("first", loop: false, force: false);
        speaker.PlayAudio("second", loop: false, force: false);
        foreach (var name in new[] { "first.mp3", "second.mp3" })
            cached[name] = new CachedRes(CreateClip(name), name, CacheType.CacheAutoRelease);
        for (var i = 0; i < 3; i++) GameLoop.Step(0.02);
        Assert.True(speaker.IsPlaying("second.mp3"));
        Assert.Equal((0, 1), (cached["first.mp3"].refCount, cached["second.mp3"].refCount));
        EngineObject.DestroyNow(speaker.Host);
        cached.Clear();
    }

    [Fact]
    public void Voice_clips_are_joined_and_measured_by_their_peak()
    {
        var pieces = new List<AudioClip> { new("a", new float[8000], 1, 8000), new("b", new float[4000], 1, 8000) };
        Assert.Equal((12000, 1.5f, 0), (VoiceSpeakerOut.GetClipDataLength(pieces, 8000, out var length).Count, length, pieces.Count));
        Assert.Equal(0, MicVoiceSize.LevelOf(new float[128]));
        Assert.Equal(0.25f, MicVoiceSize.LevelOf([.. new float[200], -0.5f, 0.1f]));
        Assert.Equal(0, MicVoiceSize.LevelOf([1, .. new float[128]]));
    }

    [Fact]
    public void Address_of_the_voice_server_is_requested_with_a_signature()
    {
        Global.ChatVoiceServerURL = _site.Address.TrimEnd('/');
        var answer = new Server.Data.ServerAudioURLData { strAudioURL = "https://voice.example" };
        _site.Answers["/AudioURL.aspx"] = DataHelper.ObjectToBytes(answer);
        var scene = new GScene();
        for (var frame = 0; frame < 500 && !Global.ChatVoiceServerURL.Contains("voice.example"); frame++)
        {
            GameLoop.Step(0.02);
            Thread.Sleep(2);
        }
        Assert.Equal("https://voice.example", Global.ChatVoiceServerURL);
        Assert.Matches("POST /AudioURL.aspx .*platform.*[0-9A-F]{32}", _site.Requests.Single().Replace('\n', ' ').Replace('\r', ' '));
        scene.Close();
    }
}
