using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Mixes all playing sources. An audio device requests samples on its own thread. Without a device, the frame clock advances the
/// sources, so that IsPlaying works the same.</summary>
public static class AudioMixer
{
    public const int Frequency = 44100;

    /// <summary>Factor per sample by which the tail of a cut-off sound decays. It is silent after about 10 ms.</summary>
    private const float ClickDecay = 0.99f;

    internal static readonly Lock Gate = new();
    private static readonly List<AudioSource> Playing = [];
    private static float[] _discarded = [];

    /// <summary>Current level of decaying tails, left and right.</summary>
    private static Vector2 _tail;

    public static float MasterVolume { get; set; } = 1;

    /// <summary>Whether an audio device requests the samples.</summary>
    internal static bool HasDevice { get; set; }

    internal static void Add(AudioSource source)
    {
        if (!Playing.Contains(source))
            Playing.Add(source);
        FadeTail(source);
    }

    /// <summary>Adds a source that continues the sound of another one at the same gain.</summary>
    internal static void AddContinued(AudioSource source) => Playing.Add(source);

    /// <summary>Lets the last sample of a source decay when it stops, pauses or restarts. An abrupt end would be heard as a
    /// click.</summary>
    private static void FadeTail(AudioSource source) => (_tail, source.LastSample, source.Gain) = (_tail + source.LastSample, default, 0);

    /// <summary>Fills the buffer with the next samples, left and right interleaved.</summary>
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
        // Soft clipping: loud sums are compressed instead of distorted.
        foreach (ref var sample in output)
            sample = MathF.Abs(sample) < 0.8f ? sample : MathF.CopySign(0.8f + 0.2f * MathF.Tanh((MathF.Abs(sample) - 0.8f) * 5), sample);
    }

    private static void Mix(AudioSource source, AudioClip clip, Span<float> output)
    {
        var faded = source.FadeTime > 0 ? output.Length / 2f / Frequency / source.FadeTime : 1;
        source.FadeLevel = Math.Clamp(source.FadeLevel + (source.IsFadingOut ? -faded : faded), 0, 1);
        var wanted = source.Volume * MasterVolume * (source.Group?.Gain ?? 1) * source.FadeLevel;
        var gain = source.Gain ?? wanted;
        // Change the gain gradually within the buffer, because a sudden change would click.
        var louder = (wanted - gain) / (output.Length / 2);
        source.Gain = wanted;
        var step = (double)clip.Frequency / Frequency * source.Pitch;
        var length = clip.Samples.Length / clip.Channels;
        for (var i = 0; i + 1 < output.Length; i += 2, gain += louder)
        {
            if (source.Delay > 0)
            {
                source.Delay -= 1.0 / Frequency;
                continue;
            }
            if (!TryWrapPosition(source, length))
                return;
            source.LastSample = SampleAt(clip, source.Position, source.Loop) * gain;
            output[i] += source.LastSample.X;
            output[i + 1] += source.LastSample.Y;
            source.Position += step;
        }
        if (source.IsFadingOut && source.FadeLevel == 0)
            source.IsPlaying = false;
    }

    /// <summary>At the end of the clip, goes back to its start if the source loops, else stops it and returns false.</summary>
    private static bool TryWrapPosition(AudioSource source, int length)
    {
        if (source.Position >= 0 && source.Position < length)
            return true;
        if (source.Loop && length > 0)
        {
            source.Position = (source.Position % length + length) % length;
            return true;
        }
        source.IsPlaying = false;
        source.LastSample = default;
        return false;
    }

    /// <summary>Returns the left and right sample at a position, interpolated between two samples of the clip.</summary>
    private static Vector2 SampleAt(AudioClip clip, double position, bool isLooping)
    {
        var samples = clip.Samples;
        var channels = clip.Channels;
        var index = (int)position;
        var fraction = (float)(position - index);
        var next = index + 1;
        if (next == samples.Length / channels)
            next = isLooping ? 0 : index;
        var left = float.Lerp(samples[index * channels], samples[next * channels], fraction);
        var right = channels == 1 ? left : float.Lerp(samples[index * channels + 1], samples[next * channels + 1], fraction);
        return new Vector2(left, right);
    }

    /// <summary>Advances the sources if there is no audio device.</summary>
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
