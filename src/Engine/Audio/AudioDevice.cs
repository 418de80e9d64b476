using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dawnmere.Engine;

/// <summary>Sends the output of <see cref="AudioMixer"/> to the speakers. Without a sound card the game runs silently.</summary>
public sealed unsafe class AudioDevice : IDisposable
{
    private const int Channels = 2;

    /// <summary>Number of samples to buffer. A small buffer keeps the delay of sounds short. On a busy machine it runs empty and the sound
    /// stutters, so the device then switches to the large one.</summary>
    private const int BufferSize = 2048, LargeBufferSize = 8192;

    /// <summary>After this number of late requests within <see cref="LateWindow"/> the device switches to the large buffer. Each game is
    /// late once or twice while it starts.</summary>
    private const int MaxLateRequests = 3;

    /// <summary>In seconds.</summary>
    private const int LateWindow = 10;

    private static readonly Lock Gate = new();
    private static readonly Queue<long> LateRequests = new(MaxLateRequests);
    private static AudioDevice? _current;
    private static float[] _samples = [];
    private static long _lastRequest;

    private SDL_AudioStream* _stream;
    private bool _isLarge;

    /// <summary>Duration of the buffer in seconds. It may differ from what was requested, because some systems or users set their own
    /// size.</summary>
    private double _bufferSeconds;

    /// <summary>False if this computer surely has no sound card. Checked before SDL is asked, because ALSA on Linux prints errors to the
    /// console then.</summary>
    internal static bool HasSoundCard => !OperatingSystem.IsLinux() || Directory.Exists("/dev/snd") ||
        Environment.GetEnvironmentVariable("PULSE_SERVER") != null ||
        Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } folder
            && (Directory.Exists(folder + "/pulse") || File.Exists(folder + "/pipewire-0"));

    /// <summary>Returns null, and logs the reason, if there is no usable sound device.</summary>
    public static AudioDevice? Open()
    {
        if (!HasSoundCard)
        {
            EngineLog.Info("no sound: this machine has no sound card");
            return null;
        }
        var device = new AudioDevice();
        AudioMixer.HasDevice = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && device.Start();
        if (AudioMixer.HasDevice)
            return _current = device;
        EngineLog.Info($"no sound: {SDL_GetError()}");
        return null;
    }

    public void Dispose()
    {
        lock (Gate)
        {
            if (_current != this)
                return;
            _current = null;
            AudioMixer.HasDevice = false;
            SDL_DestroyAudioStream(_stream);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
    }

    private bool Start()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = AudioMixer.Frequency };
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, (_isLarge ? LargeBufferSize : BufferSize).ToString(CultureInfo.InvariantCulture));
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (_stream == null)
            return false;
        var samples = BufferSize;
        SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(_stream), &format, &samples);
        _bufferSeconds = (double)samples / format.freq;
        _lastRequest = 0;
        return SDL_ResumeAudioStreamDevice(_stream);
    }

    /// <summary>Reopens the device with the large buffer. Sounds continue where they were.</summary>
    private static void SwitchToLargeBuffer()
    {
        lock (Gate)
        {
            if (_current is not { _isLarge: false } device)
                return;
            SDL_DestroyAudioStream(device._stream);
            device._isLarge = true;
            AudioMixer.HasDevice = device.Start();
            if (!AudioMixer.HasDevice) EngineLog.Info($"no more sound: {SDL_GetError()}");
        }
    }

    /// <summary>Callback on the audio thread: mixes the samples that the device needs.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint data, SDL_AudioStream* stream, int missing, int total)
    {
        var count = missing / sizeof(float) / Channels * Channels;
        if (count <= 0)
            return;
        CheckForUnderruns();
        if (_samples.Length < count)
            _samples = new float[count];
        AudioMixer.Mix(_samples.AsSpan(0, count));
        fixed (float* samples = _samples)
            SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
    }

    /// <summary>Counts requests that come too late. Some systems ask when there is any room in the buffer, others when it is empty; 1.5
    /// times its duration is late for both.</summary>
    private static void CheckForUnderruns()
    {
        var now = Stopwatch.GetTimestamp();
        var last = _lastRequest;
        _lastRequest = now;
        if (last == 0 || _current is not { _isLarge: false } device
            || Stopwatch.GetElapsedTime(last, now).TotalSeconds < 1.5 * device._bufferSeconds)
            return;
        LateRequests.Enqueue(now);
        if (LateRequests.Count < MaxLateRequests || Stopwatch.GetElapsedTime(LateRequests.Dequeue(), now).TotalSeconds > LateWindow)
            return;
        LateRequests.Clear();
        ThreadPool.QueueUserWorkItem(static _ => SwitchToLargeBuffer());
    }
}
