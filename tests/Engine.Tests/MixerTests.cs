using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests the samples that the audio mixer produces.</summary>
public sealed class MixerTests
{
    /// <summary>Regression: clicks were heard when a window lowered the volume, and when a portal stopped all sounds.</summary>
    [Fact]
    public void Volume_change_stop_or_restart_of_a_sound_causes_no_click()
    {
        var host = new SceneObject("air");
        var source = host.AddComponent(new AudioSource
        {
            Clip = new AudioClip("air", [.. Enumerable.Repeat(0.5f, 4410)], 1, 44100),
            Loop = true
        });
        var piece = new float[735 * 2];
        var last = 0f;
        var levels = new List<float>();
        foreach (var change in new Action[] { () => source.Play(), () => source.Volume = 0.3f, () => source.Volume = 1,
            () => source.Play(), source.Pause, source.Resume, () => EngineObject.DestroyNow(host) })
        {
            change();
            for (var i = 0; i < 3; i++)
            {
                AudioMixer.Mix(piece);
                for (var at = 0; at < piece.Length; at += 2)
                {
                    Assert.InRange(piece[at] - last, -0.01f, 0.01f);
                    last = piece[at];
                }
            }
            levels.Add(MathF.Round(last, 2));
        }
        Assert.Equal([0.5f, 0.15f, 0.5f, 0.5f, 0, 0.5f, 0], levels);
    }

    /// <summary>When the map changes, the old music fades out, also if silence follows or the player returns at once.</summary>
    [Fact]
    public void Fading_sources_cross_fade_and_follow_the_group_volume()
    {
        var host = new SceneObject("music");
        var group = new AudioGroup("music");
        var source = host.AddComponent(new AudioSource { Loop = true, FadeTime = 0.5f, Group = group });
        AudioClip soft = Piece(0.2f), loud = Piece(0.4f);
        var quarter = new float[735 * 2];
        var last = 0f;
        var levels = new List<float>();
        foreach (var change in new Action?[] { () => Play(soft), null, () => Play(loud), null, () => Play(soft), () => Play(loud),
            null, source.Stop, null, () => Play(loud), source.Stop, null, () => Play(soft), null, () => Play(loud) })
        {
            change?.Invoke();
            for (var i = 0; i < 15; i++)
            {
                AudioMixer.Mix(quarter);
                Assert.InRange(quarter[0] - last, -0.001f, 0.001f);
                last = quarter[^2];
            }
            levels.Add(MathF.Round(last, 2));
        }
        Assert.Equal([0.1f, 0.2f, 0.3f, 0.4f, 0.3f, 0.2f, 0.4f, 0.2f, 0, 0.2f, 0, 0, 0.1f, 0.2f, 0.3f], levels);
        group.Volume = 0;
        for (var i = 0; i < 2; i++) AudioMixer.Mix(quarter);
        Assert.Equal(0, quarter[^2], 0.001f);
        EngineObject.DestroyNow(host);

        void Play(AudioClip clip)
        {
            source.Stop();
            source.Clip = clip;
            source.Play();
        }

        static AudioClip Piece(float level) => new("piece", [.. Enumerable.Repeat(level, 4410)], 1, 44100);
    }
}
