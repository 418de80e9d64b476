namespace KyAudio;

/// <summary>Plays the game's sounds by their names.</summary>
[Pending]
public partial class KyAudioManager : Behaviour
{
    public static KyAudioManager? Instance { get; private set; }

    /// <summary>The volume is a part of the player's own, the delay is in seconds.</summary>
    [Pending]
    public void PlaySound(string soundID, float volume, float delay)
    {
    }
}
