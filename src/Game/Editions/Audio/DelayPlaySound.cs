namespace KyAudio;

/// <summary>Enables an audio source after a delay. While sounds are switched off, the delay is paused.</summary>
public sealed class DelayPlaySound : Behaviour
{
    public AudioSource? SoundSource;
    public float DelaySeconds;
    [NotSerialized] public float TheTimer;

    internal static bool IsSilent => Global.Data?.SysSetting is { CloseGameAudio: true };

    protected override void OnCreated()
    {
        if (SoundSource.Exists()) KyAudioManager.Instance.SetAudioMixerGroup(SoundSource, AudioMixerGroupEnum.SkillEffect);
        SetSourceEnabled(DelaySeconds <= 0 && !IsSilent);
    }

    protected override void OnUpdate()
    {
        if (!IsSilent && TheTimer < DelaySeconds)
            TheTimer += GameTime.Delta;
        SetSourceEnabled(!IsSilent && TheTimer >= DelaySeconds);
    }

    private void SetSourceEnabled(bool allowed)
    {
        if (SoundSource.Exists() && SoundSource.Enabled != allowed)
            SoundSource.Enabled = allowed;
    }
}
