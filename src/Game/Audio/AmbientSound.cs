namespace KyAudio;

/// <summary>Ambient sound of a map. It loops while this object exists.</summary>
public sealed class AmbientSound : Behaviour
{
    [ForeignKey("Sound")] public string Sound = "";

    private AudioSource? _source;

    protected override void OnStarted() => KyAudioManager.Instance.LoadSound(Sound, Begin);

    // Use the volume of the world's sound effects, which is reduced while a window is open.
    protected override void OnUpdate()
    {
        if (_source != null && KyAudioManager.Instance.AudioMixer.GetPlayer("Role") is { } world)
            _source.Volume = world.Volume;
    }

    private void Begin(AudioClip clip)
    {
        if (!this.Exists())
            return;
        _source = Host.AddComponent(new AudioSource { Clip = clip, Loop = true });
        KyAudioManager.Instance.SetAudioMixerGroup(_source, AudioMixerGroupEnum.Ambient);
        _source.Play();
    }
}
