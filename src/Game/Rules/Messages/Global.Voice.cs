namespace ZaVidaRideva.GameEngine.Logic;

// Address of the server for voice messages. It can change, so the client asks for it again from time to time.
public static partial class Global
{
    /// <summary>Takes over the new address from an answer. Without a valid one the old address stays.</summary>
    public static void UpdateVoiceServerAddress(HttpRespond? answer)
    {
        if (answer is not { bytes: { Length: > 0 } bytes } || !string.IsNullOrEmpty(answer.error))
            return;
        var address = DataHelper.BytesToObject<ServerAudioURLData>(bytes, 0, bytes.Length)?.strAudioURL;
        // The answer is not signed, so it may only contain a web address.
        if (!string.IsNullOrEmpty(address) && (IsWebAddress(address) || !address.Contains("://")) &&
            Uri.IsWellFormedUriString(IsWebAddress(address) ? address : "http://" + address, UriKind.Absolute))
            ChatVoiceServerURL = address;
    }
}
