namespace KyAudio;

/// <summary>Plays an effect's sound after a delay, each time the effect is shown.</summary>
public sealed class FxDelayPlaySound : Behaviour
{
    public AudioSource? SoundSource;
    public float DelaySeconds;

    /// <summary>Volume of the source while game sounds are on.</summary>
    [NotSerialized] public float AudioVolume = -1;

    protected override void OnCreated() => Global.getGameAudioState += SetState;

    protected override void OnEnabled()
    {
        SoundSource ??= Host.GetComponent<AudioSource>();
        if (!SoundSource.Exists() || !SoundSource.Clip.Exists())
        {
            OBDebug.LogWarning("音频不存在");
            return;
        }
        // Store the volume only once. Later it can be 0, because the game sounds are off.
        if (AudioVolume < 0)
            AudioVolume = SoundSource.Volume;
        SetState(DelayPlaySound.IsSilent);
        KyAudioManager.Instance.SetAudioMixerGroup(SoundSource, AudioMixerGroupEnum.SkillEffect);
        SoundSource.Play(DelaySeconds);
    }

    protected override void OnDestroyed() => Global.getGameAudioState -= SetState;

    public void SetState(bool isClosed)
    {
        if (SoundSource.Exists() && AudioVolume >= 0)
            SoundSource.Volume = isClosed ? 0 : AudioVolume;
    }
}
