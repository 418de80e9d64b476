namespace KyAudio;

/// <summary>Checks whether the player's microphone can be used.</summary>
public static class VoiceHelper
{
    private const int AnyFrequency = 8000;

    public static bool CanUseMicrophone()
    {
        using var microphone = Microphone.Open(AnyFrequency);
        if (microphone == null)
            OBDebug.LogWarning("Failed to find a recording device");
        return microphone != null;
    }

    /// <summary>Does nothing but check the microphone: the operating system asks for permission itself when recording starts.</summary>
    public static void RequestMicroPhone() => CanUseMicrophone();
}

/// <summary>Measures the current volume of the player's voice.</summary>
public sealed class MicVoiceSize : Behaviour
{
    private const int _sampleWindow = 128, Frequency = 44100;

    private readonly float[] _buffer = new float[Frequency / 10];
    private Microphone? _microphone;
    private float _level;

    public void StartRecording() => (_microphone, _level) = (_microphone ?? Microphone.Open(Frequency), 0);

    public void StopRecording()
    {
        _microphone?.Dispose();
        _microphone = null;
        _level = 0;
    }

    public void StopMicrophone() => StopRecording();

    /// <summary>Peak power of the most recent samples, from 0 to 1.</summary>
    public float LevelMax() => _level;

    public float GetVoiceSize() => LevelMax() * 100;

    /// <summary>Returns the peak power of the most recent samples, or 0 if there are too few.</summary>
    internal static float LevelOf(ReadOnlySpan<float> heard)
    {
        var level = 0f;
        if (heard.Length > _sampleWindow)
            foreach (var sample in heard[^_sampleWindow..])
                level = MathF.Max(level, sample * sample);
        return level;
    }

    protected override void OnUpdate()
    {
        if (_microphone == null)
            return;
        for (var count = _microphone.Read(_buffer); count > 0; count = _microphone.Read(_buffer))
            if (count > _sampleWindow) _level = LevelOf(_buffer.AsSpan(0, count));
    }

    protected override void OnDestroyed() => StopRecording();
}

/// <summary>Joins recorded voice clips and plays them.</summary>
public sealed class VoiceSpeakerOut : Behaviour
{
    private AudioSource? _source;

    /// <summary>Joins the samples of all clips and clears the list.</summary>
    public static List<float> GetClipDataLength(List<AudioClip> clips, int sampleRate, out float length)
    {
        var samples = new List<float>();
        foreach (var clip in clips)
        {
            samples.AddRange(clip.Samples);
            Destroy(clip);
        }
        clips.Clear();
        length = samples.Count / (float)sampleRate;
        return samples;
    }

    public List<float> GetClipData(List<AudioClip> clips, int sampleRate, out float length) =>
        GetClipDataLength(clips, sampleRate, out length);

    public void PlayRecord(List<AudioClip> clips, int sampleRate) => PlayRecord(GetClipData(clips, sampleRate, out _), sampleRate);

    /// <summary>Returns null if there are no samples.</summary>
    public AudioSource? PlayRecord(List<float> samples, int sampleRate)
    {
        if (samples.Count == 0)
            return null;
        if (!_source.Exists())
            _source = Host.AddComponent<AudioSource>();
        Destroy(_source.Clip);
        _source.Clip = new AudioClip("clip", [.. samples], 1, sampleRate);
        KyAudioManager.Instance.SetAudioMixerGroup(_source, AudioMixerGroupEnum.Voice);
        _source.Play();
        return _source;
    }
}
