namespace KyAudio;

/// <summary>The air of a land: a sound that goes round and round while its object is there, under all the others.</summary>
public sealed class AmbientSound : Behaviour
{
    [ForeignKey("Sound")] public string Sound = "";

    private AudioSource? _source;

    protected override void OnStarted() => KyAudioManager.Instance.LoadSound(Sound, Begin);

    /// <summary>It is as far away as the blows and cries are.</summary>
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
