namespace KyAudio;

/// <summary>Plays the sound of an effect each time it is shown, after a delay.</summary>
public sealed class FxDelayPlaySound : Behaviour
{
    public AudioSource? SoundSource;
    public float DelaySeconds;

    /// <summary>How loud the source is when the game's sounds are on.</summary>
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
        // Shown again while all is silent, the source does not know its own volume any more.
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
