using System.Globalization;

namespace ZaVidaRideva.GameEngine.Scene;

// Voice messages are stored on a separate server, whose address may change.
public partial class GScene
{
    private const int VoiceServerInterval = 1200000, VoiceTimeout = 20, VoiceServerID = 23;
    private const string VoicePlatform = "platform";

    /// <summary>Requests the current address of the voice server. Does nothing if no address is known.</summary>
    public void ChatVoiceForServerTimer_Tick(object? sender, EventArgs e)
    {
        if (Global.ChatVoiceServerURL.Length == 0)
            return;
        var time = Global.GetTimeStamp();
        var request = new ClientAudioURLData
        {
            strPlatform = VoicePlatform,
            iServerID = VoiceServerID,
            lTime = time,
            strMD5 = MD5Helper.get_md5_string(string.Create(CultureInfo.InvariantCulture,
                $"{Consts.VOICE_MD5_KEY}{VoicePlatform}{VoiceServerID}{time}")),
        };
        HttpHelper.HttpPost(Global.ChatVoiceServerURL + "/AudioURL.aspx", null, DataHelper.ObjectToBytes(request),
            Global.UpdateVoiceServerAddress, VoiceTimeout);
    }
}
