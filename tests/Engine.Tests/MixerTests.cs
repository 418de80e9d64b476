using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>What comes out of the loudspeakers.</summary>
public sealed class MixerTests
{
    /// <summary>Each window that opens hushes the world, and each gate ends its sounds and music.</summary>
    [Fact]
    public void Nothing_that_grows_softer_ends_or_begins_anew_is_heard_as_a_click()
    {
        var host = new SceneObject("air");
        var source = host.AddComponent(new AudioSource { Clip = new AudioClip("air", [.. Enumerable.Repeat(0.5f, 4410)], 1, 44100), Loop = true });
        var (piece, last, levels) = (new float[735 * 2], 0f, new List<float>());
        foreach (var change in new Action[] { () => source.Play(), () => source.Volume = 0.3f, () => source.Volume = 1, () => source.Play(), source.Pause, source.Resume, () => EngineObject.DestroyNow(host) })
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
}
