namespace ZaVidaRideva.GameEngine.Logic;

// Spoken messages lie on a server that moves; it is asked for its place now and then.
public static partial class Global
{
    /// <summary>Takes the new place out of an answer. Without a usable one the known place stays.</summary>
    public static void UpdateVoiceServerAddress(HttpRespond? answer)
    {
        if (answer is not { bytes: { Length: > 0 } bytes } || !string.IsNullOrEmpty(answer.error))
            return;
        var address = DataHelper.BytesToObject<ServerAudioURLData>(bytes, 0, bytes.Length)?.strAudioURL;
        // The answer is not signed, so it may not lead anywhere but to the web.
        if (!string.IsNullOrEmpty(address) && (IsWebAddress(address) || !address.Contains("://")) &&
            Uri.IsWellFormedUriString(IsWebAddress(address) ? address : "http://" + address, UriKind.Absolute))
            ChatVoiceServerURL = address;
    }
}
