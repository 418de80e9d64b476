namespace KyAudio;

/// <summary>Holds a source back for a while. It waits as long as the game's sounds are off.</summary>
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
