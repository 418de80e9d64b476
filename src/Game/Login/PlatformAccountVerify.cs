using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Dawnmere.Game;

/// <summary>Lets the platform check the account that has logged in at the app store. The answer goes to the login server: id, name, and a
/// token that must never be logged.</summary>
public static class PlatformAccountVerify
{
    private const int MaxAttempts = 5;

    /// <summary>In seconds.</summary>
    private const int ResponseTimeout = 3;

    private const int MinUidLength = 6;
    private const string UnreadableUid = "-999";
    private const string ErrorCountKey = "loginErrorCount", ErrorTimeKey = "loginErrortime";

    private static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true };

    private static string _lastSession = "";
    private static int _requestCount;
    private static Action? _callBack;

    public static Dictionary<string, int> ChannelAccountTypeDict => Edition.Current.Channels;

    public static void GetPlatformUID(string strSession)
    {
        _requestCount++;
        _lastSession = strSession;
        if (strSession.Length == 0)
            return;
        Super.ShowNetWaiting(Global.GetLang("正在进行帐号验证..."));
        var session = AddStoreFields(strSession, withChannel: true);
        PostSession(session, OnAnswer);
        StoreChannelValues(session);
    }

    /// <summary>Checks the same account again to get a fresh token. The action runs in any case.</summary>
    public static void GetPlatFormUID(Action? callBack)
    {
        _callBack = callBack;
        PostSession(AddStoreFields(_lastSession, withChannel: false), static answer =>
        {
            if (string.IsNullOrEmpty(answer.error))
            {
                _requestCount = 0;
                if (answer.bytes is { Length: > 0 } body
                    && (ReadAnswer(body) ?? Decode<ServerVerifySIDData>(body)) is { strPlatformUserID.Length: >= MinUidLength } data)
                    StoreLoginParameters(data.strPlatformUserID, data.strAccountName, data.lTime, data.strCM, data.strToken);
            }
            var next = _callBack;
            _callBack = null;
            next?.Invoke();
        });
    }

    /// <summary>Tells the app store which player has logged in.</summary>
    public static void LoginEventDataCollect()
    {
        var account = PlatSDKMgr.Has(ChannelFeature.SocialSession) ? PlatSDKMgr.tdmArgs switch { "WX" => 1, "QQ" => 2, _ => 0 }
            : ChannelAccountTypeDict.GetValueOrDefault(PlatSDKMgr.PlatName);
        StoreSdk.Call("trackUser", Global.Data.UserID, Global.Data.ServerData.LastServer?.strServerName ?? "", account);
    }

    /// <summary>Reads a JSON object; null for any other text.</summary>
    internal static Dictionary<string, object?>? ParseJsonObject(string text)
    {
        try
        {
            return OBJson.jsonDecode(text) as Dictionary<string, object?>;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    private static Dictionary<string, object?> AddStoreFields(string text, bool withChannel)
    {
        var session = ParseJsonObject(text) ?? [];
        session.TryAdd("strPlatName", PlatSDKMgr.PlatName);
        session.TryAdd("strAppId", PlatSDKMgr.GetGameId);
        if (withChannel) session.TryAdd("strChannelId", PlatSDKMgr.GetChannelId);
        return session;
    }

    private static void PostSession(Dictionary<string, object?> session, HttpRespondHandler onAnswer)
    {
        var sid = OBJson.jsonEncode(session)!;
        var time = Global.GetTimeStamp();
        var request = new ClientVerifySIDData
        {
            strSID = sid,
            lTime = time,
            strMD5 = PlatSDKMgr.Sign(Consts.HTTP_MD5_KEY, sid, time.ToString(CultureInfo.InvariantCulture)),
        };
        if (!IsSecureAddress(PlatSDKMgr.GetPlatVerifyURL()))
        {
            OBDebug.LogError("cannot check the account: the address of the service must use HTTPS or be on this machine");
            onAnswer(new HttpRespond { text = "", bytes = Encoding.UTF8.GetBytes("{") });
            return;
        }
        HttpHelper.HttpPost(PlatSDKMgr.GetPlatVerifyURL(), null, JsonSerializer.SerializeToUtf8Bytes(request, JsonOptions), onAnswer,
            ResponseTimeout);
    }

    /// <summary>Whether a session may be sent to this address: the connection is encrypted, stays on this machine, or the player trusts the
    /// server.</summary>
    internal static bool IsSecureAddress(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var url)
            && (url.Scheme == Uri.UriSchemeHttps || url.IsLoopback || UserLogin.IsTrusted(url.Host));

    private static void OnAnswer(HttpRespond answer)
    {
        ZPWXJava.VrelReport(5, PlatSDKMgr._uid, default);
        if (PlatSDKMgr.Has(ChannelFeature.TokenLogin))
        {
            ReadToken(answer);
            return;
        }
        if (!string.IsNullOrEmpty(answer.error) || answer.bytes is not { Length: > 0 } body)
        {
            // After a timeout, another attempt would only time out, too.
            if (answer.error != HttpHelper.TimeoutError && _requestCount < MaxAttempts)
            {
                GetPlatformUID(_lastSession);
                return;
            }
            OBDebug.LogError("账号验证 网络连接错误 error=", answer.error ?? "");
            CountFailure();
            Super.HideNetWaiting();
            PlatformUserLogin.ShowMessage(LangVO.GetContent(PlatformUserLogin.NoConnectionTextId));
            return;
        }
        var uid = UnreadableUid;
        if (ReadAnswer(body) is { strPlatformUserID.Length: > 0 } data)
        {
            uid = data.strPlatformUserID;
            StoreLoginParameters(uid, data.strAccountName, data.lTime, data.strCM, data.strToken);
            Global.CustomServiceQQ = data.QQ ?? "";
            PlatSDKMgr.FangChenMi();
            PlatSDKMgr.TencentNotice(1);
            ReplyToStore(data);
        }
        _requestCount = 0;
        if (uid.Length < MinUidLength) CountFailure();
        else SettingsStore.SetInt(ErrorCountKey, 0);
        PlatSDKMgr.PlatVerifyResult(uid);
    }

    private static void ReadToken(HttpRespond answer)
    {
        var uid = UnreadableUid;
        if (string.IsNullOrEmpty(answer.error) && answer.bytes is { Length: > 0 } body
            && Decode<ServerVerifySIDDataToken>(body) is { } data)
        {
            uid = data.strPlatformUserID;
            StoreLoginParameters(uid, data.strAccountName, data.lTime, data.strCM, data.strToken);
            PlatSDKMgr._platToken = data.strPlatformToken;
            Global.CustomServiceQQ = data.QQ;
        }
        PlatSDKMgr.PlatVerifyResult(uid);
    }

    private static T? Decode<T>(byte[] body) where T : class
    {
        try
        {
            return DataHelper.BytesToObject<T>(body, 0, body.Length);
        }
        catch (Exception error) when (error is ProtoBuf.ProtoException or EndOfStreamException or InvalidOperationException)
        {
            return null;
        }
    }

    private static ServerVerifySIDData? ReadAnswer(byte[] body)
    {
        try
        {
            return JsonSerializer.Deserialize<ServerVerifySIDData>(body, JsonOptions);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>The platform may leave out values that it does not know.</summary>
    private static void StoreLoginParameters(string uid, string? name, long time, string? adult, string? token)
    {
        var values = Global.RootParams;
        values["uid"] = uid;
        values["n"] = name ?? "";
        values["t"] = time.ToString(CultureInfo.InvariantCulture);
        values["cm"] = adult ?? "";
        values["token"] = token ?? "";
    }

    private static void CountFailure()
    {
        SettingsStore.SetInt(ErrorCountKey, SettingsStore.GetInt(ErrorCountKey) + 1);
        SettingsStore.SetString(ErrorTimeKey, DateTime.Now.ToString("yyMMdd hh:mm:ss", CultureInfo.InvariantCulture));
    }

    /// <summary>Stores what some app stores send about a player in addition to the session.</summary>
    private static void StoreChannelValues(Dictionary<string, object?> session)
    {
        if (PlatSDKMgr.Has(ChannelFeature.PhoneSession))
        {
            if (session.TryGetValue("isVip", out var vip)) PlatSDKMgr.isBvtkVip = $"{vip}";
            if (session.TryGetValue("phoneNumber", out var phone)) PlatSDKMgr._BindNumber = $"{phone}";
            if (session.TryGetValue("account", out var account))
                PlatSDKMgr.isOtherLogin = $"{account}".StartsWith("WECHAT", StringComparison.Ordinal);
        }
        if (PlatSDKMgr.Has(ChannelFeature.LoginUidSession) && session.TryGetValue("uid", out var uid)) PlatSDKMgr._SDKLoginUid = $"{uid}";
        if (PlatSDKMgr.Has(ChannelFeature.SocialSession))
            (PlatSDKMgr._openid, PlatSDKMgr._openkey, PlatSDKMgr._tencentPlatform) =
                ($"{session.GetValueOrDefault("openid")}", $"{session.GetValueOrDefault("openkey")}",
                    $"{session.GetValueOrDefault("platform")}");
        if (PlatSDKMgr.Has(ChannelFeature.OverseasGroup) && session.GetValueOrDefault("pfid") is "0231") PlatSDKMgr.isFacebookLogin = true;
    }

    /// <summary>Passes the server's answer on to the app stores that need it. The part for the app store follows the account name, behind a
    /// "|".</summary>
    private static void ReplyToStore(ServerVerifySIDData data)
    {
        if (PlatSDKMgr.Has(ChannelFeature.ReauthorisesRefused) && data.strPlatformUserID == PlatSDKMgr.NoAccount)
            AndroidSDKPlugin.ZYReGetAuth();
        var isOverseas = PlatSDKMgr.Has(ChannelFeature.OverseasGroup);
        if (!isOverseas && !PlatSDKMgr.Has(ChannelFeature.AccountWithReply))
            return;
        var parts = Global.RootParams["n"].Split('|');
        Global.RootParams["n"] = parts[0];
        var reply = parts.Length > 1 ? parts[1] : "";
        if (!isOverseas)
        {
            AndroidSDKPlugin.JHLoginRep(reply);
            return;
        }
        if (reply is "0" or "1" or "2") AndroidSDKPlugin.AccountRegister();
        AndroidSDKPlugin.AccountLogin();
    }
}
