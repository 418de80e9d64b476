namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    private const string Recording = ".mp3";

    /// <summary>Plays one of the voice recordings that scripts have set.</summary>
    public void PlayNpcTalkSound()
    {
        if (PlayNpcTalkSoundURLs is not { Count: > 0 } addresses
            || Global.UICamera.OrNull()?.Host.GetOrAddComponent<NetAudioSource>() is not { } player)
            return;
        var address = addresses[Random.Shared.Next(addresses.Count)];
        if (!address.EndsWith(Recording, StringComparison.Ordinal)) address += Recording;
        if (!player.IsPlaying(address)) player.PlayAudio(address, loop: false, force: false);
    }
}
