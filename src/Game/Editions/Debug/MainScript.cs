namespace Dawnmere.Game;

/// <summary>Records the player's voice. Without a microphone the recording is empty.</summary>
public sealed class Speaker : Behaviour
{
    private const int NarrowBandRate = 8000, WideBandRate = 16000, MaxSeconds = 60;

    private readonly float[] _buffer = new float[WideBandRate / 10];
    private Microphone? _microphone;
    private List<float> _samples = [];

    /// <summary>Samples per second. Changing it ends the recording.</summary>
    public int audioFrequency { get; private set; } = NarrowBandRate;

    public void StartRecord()
    {
        StopRecord();
        _microphone = Microphone.Open(audioFrequency);
    }

    /// <summary>Ends the recording and returns its samples.</summary>
    public List<float> StopRecord()
    {
        _microphone?.Dispose();
        _microphone = null;
        var recorded = _samples;
        _samples = [];
        return recorded;
    }

    public void SwitchBandMode()
    {
        StopRecord();
        audioFrequency = audioFrequency == NarrowBandRate ? WideBandRate : NarrowBandRate;
    }

    protected override void OnUpdate()
    {
        for (var count = _microphone?.Read(_buffer) ?? 0; count > 0; count = _microphone!.Read(_buffer))
            if (_samples.Count < MaxSeconds * audioFrequency) _samples.AddRange(_buffer.AsSpan(0, count));
    }

    protected override void OnDestroyed() => StopRecord();
}

/// <summary>Debug tool that plays back the tester's own microphone.</summary>
public sealed class MainScript : DebugOverlay
{
    public Speaker Speaker = null!;
    public VoiceSpeakerOut SpeakerOut = null!;

    protected override void WriteLines()
    {
        if (Button("Begin Clip Record"))
        {
            OBDebug.Log("Begin Record");
            Speaker.StartRecord();
        }
        if (Button("Play Clip Record")) SpeakerOut.PlayRecord(Speaker.StopRecord(), Speaker.audioFrequency);
        if (!Button("Clip Record Quality"))
            return;
        Speaker.SwitchBandMode();
        OBDebug.Log("Speaker audioFrequency" + Speaker.audioFrequency);
    }
}
