using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Adds up everything that sounds. The device asks for samples from its own thread; without a device
/// the clock of the frame moves the sources on, so that "is it still playing" answers the same.</summary>
public static class AudioMixer
{
    public const int Frequency = 44100;

    /// <summary>The part that is left of an edge one sample later: after a hundredth of a second nothing is.</summary>
    private const float ClickDecay = 0.99f;

    internal static readonly Lock Gate = new();
    private static readonly List<AudioSource> Playing = [];
    private static float[] _discarded = [];

    /// <summary>What sounds that were cut off still give, left and right.</summary>
    private static Vector2 _tail;

    public static float MasterVolume { get; set; } = 1;

    /// <summary>Set while a device fetches the samples.</summary>
    internal static bool HasDevice { get; set; }

    internal static void Add(AudioSource source)
    {
        if (!Playing.Contains(source))
            Playing.Add(source);
        FadeTail(source);
    }

    /// <summary>It goes on with what another source has begun.</summary>
    internal static void AddContinued(AudioSource source) => Playing.Add(source);

    /// <summary>It sounds no more, or begins anew. What it gave in that moment dies away: an edge is heard as a click.</summary>
    private static void FadeTail(AudioSource source) => (_tail, source.LastSample, source.Gain) = (_tail + source.LastSample, default, 0);

    /// <summary>Fills the buffer with the next samples, left and right side by side.</summary>
    public static void Mix(Span<float> output)
    {
        output.Clear();
        lock (Gate)
        {
            for (var i = Playing.Count - 1; i >= 0; i--)
            {
                var source = Playing[i];
                if (source.IsPlaying && !source.IsPaused && source.Clip is { } clip)
                    Mix(source, clip, output);
                else
                    FadeTail(source);
                if (!source.IsPlaying)
                    Playing.RemoveAt(i);
            }
            for (var i = 0; i + 1 < output.Length && _tail != default; i += 2)
            {
                output[i] += _tail.X;
                output[i + 1] += _tail.Y;
                _tail = _tail.LengthSquared() > 1e-12f ? _tail * ClickDecay : default;
            }
        }
        // Loud sums bend softly instead of breaking at the edge.
        foreach (ref var sample in output)
            sample = MathF.Abs(sample) < 0.8f ? sample : MathF.CopySign(0.8f + 0.2f * MathF.Tanh((MathF.Abs(sample) - 0.8f) * 5), sample);
    }

    private static void Mix(AudioSource source, AudioClip clip, Span<float> output)
    {
        var faded = source.FadeTime > 0 ? output.Length / 2f / Frequency / source.FadeTime : 1;
        source.FadeLevel = Math.Clamp(source.FadeLevel + (source.IsFadingOut ? -faded : faded), 0, 1);
        var wanted = source.Volume * MasterVolume * (source.Group?.Gain ?? 1) * source.FadeLevel;
        var gain = source.Gain ?? wanted;
        // Little by little: a window that opens hushes the world at once, and that would click, too.
        var louder = (wanted - gain) / (output.Length / 2);
        source.Gain = wanted;
        var step = (double)clip.Frequency / Frequency * source.Pitch;
        var samples = clip.Samples;
        var channels = clip.Channels;
        var length = samples.Length / channels;
        for (var i = 0; i + 1 < output.Length; i += 2, gain += louder)
        {
            if (source.Delay > 0)
            {
                source.Delay -= 1.0 / Frequency;
                continue;
            }
            if (source.Position >= length || source.Position < 0)
            {
                if (!source.Loop || length == 0)
                {
                    source.IsPlaying = false;
                    source.LastSample = default;
                    return;
                }
                source.Position = (source.Position % length + length) % length;
            }
            var at = (int)source.Position;
            var part = (float)(source.Position - at);
            var next = at + 1 < length ? at + 1 : source.Loop ? 0 : at;
            var left = float.Lerp(samples[at * channels], samples[next * channels], part);
            var right = channels == 1 ? left : float.Lerp(samples[at * channels + 1], samples[next * channels + 1], part);
            source.LastSample = new Vector2(left, right) * gain;
            output[i] += source.LastSample.X;
            output[i + 1] += source.LastSample.Y;
            source.Position += step;
        }
        if (source.IsFadingOut && source.FadeLevel == 0)
            source.IsPlaying = false;
    }

    /// <summary>Lets the sources play on without a device.</summary>
    internal static void Advance()
    {
        if (HasDevice || Playing.Count == 0)
            return;
        var needed = (int)(GameTime.RealDelta * Frequency) * 2;
        if (_discarded.Length < needed)
            _discarded = new float[needed];
        Mix(_discarded.AsSpan(0, needed));
    }
}
