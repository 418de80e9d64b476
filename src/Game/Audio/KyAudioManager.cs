namespace KyAudio;

/// <summary>Plays the sounds of the game by their names.</summary>
[Pending]
public partial class KyAudioManager
{
    public static KyAudioManager Instance { get; } = new();

    /// <summary>The language of spoken clips.</summary>
    public static string Language { get; set; } = "";

    public AudioPlayerMixer AudioMixer { get; } = new();

    /// <summary>The volume is a part of the player's own, the delay is in seconds.</summary>
    public void PlaySound(string soundID, float volume = 1, float delay = 0)
    {
    }
}
