namespace ZaVidaRideva.GameFramework.Logic;

// Addresses and switches of this edition. They come from the version file, so that a server can change them.
public static partial class Super
{
    private static readonly string[] VersionFileParameters =
    [
        "serverip", "voiceserverip", "pushserverip", "adserverip", "serverlisturl", "serverlisturlsecond", "verifyaccountserverip",
        "payserverip", "serverid", "gameid", "login", "lang", "isolateresid", "roleNum", "deleteRole", "loginport", "gameport",
    ];

    public static void InitRootParams()
    {
        var parameters = new Dictionary<string, string> { ["uid"] = "-1" };
        foreach (var name in VersionFileParameters)
            parameters[name] = Global.ReadXmlConfigStr(Global.NetVersionXML, "Info", name);
        foreach (var (element, code, text) in new[] { ("Resource", "resver", "resverText"), ("Application", "exever", "exeverText") })
        {
            parameters[code] = Global.ReadXmlConfigStr(Global.StreamingAssetsVersionXml, element, "VerCode");
            parameters[text] = Global.ReadXmlConfigStr(Global.StreamingAssetsVersionXml, element, "VerText");
        }
        Global.RootParams = parameters;
    }

    public static void InitParams()
    {
        MyDateTime.Before1970Ticks += Read("country") switch
        {
            "korea" => TimeSpan.TicksPerHour,
            "vietnam" => -TimeSpan.TicksPerHour,
            _ => 0,
        };
        GameInstance.Game.CurrentSession.GamePingTaiID = Read("gameid", "local");
        Context.GameLang = Global.SafeConvertToInt32(Read("lang", "0"));
        Context.IsolateResID = Read("isolateresid", "1");
        Context.PingTaiName = Read("pingtainame", "local");
        ProtocolTypes.EnableQuesselTGW = Context.PingTaiName == "Quessel";
        Context.XapAbsoluteWebPath = Read("XapWebPath");
        Context.ReportStatURL = Read("serverip");
        Global.ChatVoiceServerURL = Read("voiceserverip");
        Global.VerifyAccountServerURL = Read("verifyaccountserverip");
        Global.PayServerURL = Read("payserverip");
        Global.ServerListURL = Read("serverlisturl");
        Global.ServerListURLSecond = Read("serverlisturlsecond");
        Global.PushServerURL = Read("pushserverip");
        Global.AdServerUrl = Read("adserverip");
        Global.AppealURL = Global.VerifyAccountServerURL.Length > 0 ? Global.VerifyAccountServerURL + "Appeal.aspx" : "";

        static string Read(string name, string otherwise = "") =>
            Global.GetXapParamByName(name, "") is { Length: > 0 } value ? value : otherwise;
    }
}
