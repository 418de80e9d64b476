namespace KyAudio;

/// <summary>The volumes of the players of sound.</summary>
[Pending]
public partial class AudioPlayerMixer
{
    /// <summary>Silences everything but the interface.</summary>
    public bool BattleSoundMute { get; set; }

    /// <summary>A window is open: the world sounds from far away.</summary>
    public bool UIWindowOpen { get; set; }
}
