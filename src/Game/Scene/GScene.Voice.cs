using System.Globalization;

namespace ZaVidaRideva.GameEngine.Scene;

// Spoken messages lie on a server of their own, which may move.
public partial class GScene
{
    private const int VoiceServerSpan = 1200000, VoiceAnswerSeconds = 20, VoiceServerID = 23;
    private const string VoicePlatform = "platform";

    /// <summary>Asks where the server of spoken messages is now. Without an address there is none to ask.</summary>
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
            strMD5 = MD5Helper.get_md5_string(string.Create(CultureInfo.InvariantCulture, $"{Consts.VOICE_MD5_KEY}{VoicePlatform}{VoiceServerID}{time}")),
        };
        HttpHelper.HttpPost(Global.ChatVoiceServerURL + "/AudioURL.aspx", null, DataHelper.ObjectToBytes(request), Global.UpdateVoiceServerAddress, VoiceAnswerSeconds);
    }
}
