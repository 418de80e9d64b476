using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>Records the player's voice in mono. Many desktop computers have no microphone.</summary>
public sealed unsafe class Microphone : IDisposable
{
    private SDL_AudioStream* _stream;

    private Microphone(SDL_AudioStream* stream) => _stream = stream;

    /// <summary>Returns null if there is no microphone, or if the system denies access to it.</summary>
    public static Microphone? Open(int frequency)
    {
        if (!AudioDevice.HasSoundCard || !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return null;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 1, freq = frequency };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &format, null, 0);
        if (stream != null && SDL_ResumeAudioStreamDevice(stream))
            return new Microphone(stream);
        EngineLog.Info($"no microphone: {SDL_GetError()}");
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return null;
    }

    /// <summary>Fills the buffer with the oldest unread samples. Returns how many there were.</summary>
    public int Read(Span<float> samples)
    {
        if (_stream == null)
            return 0;
        fixed (float* start = samples)
            return Math.Max(0, SDL_GetAudioStreamData(_stream, (nint)start, samples.Length * sizeof(float))) / sizeof(float);
    }

    public void Dispose()
    {
        if (_stream == null)
            return;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
