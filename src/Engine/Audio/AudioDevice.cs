using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>Sends what <see cref="AudioMixer"/> adds up to the loudspeakers. Without any the game is silent and runs on.</summary>
public sealed unsafe class AudioDevice : IDisposable
{
    private const int Channels = 2;

    [ThreadStatic] private static float[]? _samples;

    private SDL_AudioStream* _stream;

    private AudioDevice(SDL_AudioStream* stream) => _stream = stream;

    /// <summary>Asked first, because ALSA fills the console with complaints where there is none.</summary>
    internal static bool HasCard => Directory.Exists("/dev/snd") || Environment.GetEnvironmentVariable("PULSE_SERVER") != null ||
        Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } folder && (Directory.Exists(folder + "/pulse") || File.Exists(folder + "/pipewire-0"));

    /// <summary>Null, with a line in the log, where nothing can play.</summary>
    public static AudioDevice? Open()
    {
        if (OperatingSystem.IsLinux() && !HasCard)
        {
            EngineLog.Info("no sound: this machine has no sound card");
            return null;
        }
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = AudioMixer.Frequency };
        // The usual buffer holds a hundredth of a second: on a busy machine the music stutters. Whoever sets another one himself keeps it.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8);
        var stream = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)
            ? SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0)
            : null;
        if (stream == null || !SDL_ResumeAudioStreamDevice(stream))
        {
            EngineLog.Info($"no sound: {SDL_GetError()}");
            return null;
        }
        AudioMixer.HasDevice = true;
        return new AudioDevice(stream);
    }

    public void Dispose()
    {
        if (_stream == null)
            return;
        AudioMixer.HasDevice = false;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Called from the device's own thread when it runs short.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint data, SDL_AudioStream* stream, int missing, int total)
    {
        var count = missing / sizeof(float) / Channels * Channels;
        if (count <= 0)
            return;
        if (_samples == null || _samples.Length < count)
            _samples = new float[count];
        AudioMixer.Mix(_samples.AsSpan(0, count));
        fixed (float* samples = _samples)
            SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
    }
}
