/*
 * Passes the game's wishes to the app store and reads the facts that identify this edition.
 * Logins, logouts and the start go to PellamSDK, most other actions to StoreSdk by name. A payment
 * takes one of three ways: DoPay hands over a full JSON description, TelvorPay just the order id,
 * and BVTKPay opens a signed web address. DoPay and BVTKPay read the amount, rate and user info
 * from static members of PlatSDKMgr, so these must be set before the payment starts.
 */
namespace Dawnmere.Game;

/// <summary>Interface to the app store that sells this edition: its name, logins, logouts and purchases.</summary>
public static partial class AndroidSDKPlugin
{
    private const string CurrencyName = "元宝";
    private const int CentsPerUnit = 100;

    private static string _platName = "", _gameName = "", _umengChannel = "", _channel = "", _specialChannel = "", _platChannel = "";

    /// <summary>
    /// A name that was set wins. Otherwise the app store is asked at each read, and setting an
    /// empty text returns to that. PlatformUid cuts this name from the front of the account id, so
    /// a change here also changes the id in reports and payments.
    /// </summary>
    public static string PlatName { get => _platName.Length > 0 ? _platName : StoreSdk.GetFact("getPlatName"); set => _platName = value; }

    public static string GetPackageName() => StoreSdk.GetFact("getPackageName");

    public static string GetAndriodPackName() => GetPackageName();

    public static string GameId => StoreSdk.GetFact("getGameId");

    public static string GameName
    {
        get
        {
            // This call also fills _gameName through the ref argument, and the return below relies
            // on it. Removing the log line would leave the name empty.
            OBDebug.Log("gameName=", GetCached(ref _gameName, "SVUNI_GAMENAME"));
            return _gameName;
        }
    }

    public static string UmengChannel => GetCachedOrPlatform(ref _umengChannel, "UMENG_CHANNEL");

    public static string Channel => GetCached(ref _channel, "getChannelId");

    public static string VrelChnspecid => GetCachedOrPlatform(ref _specialChannel, "svuni_chnspecid");

    public static string PlatChannel => GetCachedOrPlatform(ref _platChannel, "plat_channelid");

    public static string GetServiceId() => StoreSdk.GetFact("getServiceId");

    public static string GetServiceCode() => StoreSdk.GetFact("getServiceCode");

    public static void SDKInit() => PellamSDK.Init();

    public static void Login(string args) => PellamSDK.Login();

    public static void LoginOut(string args) => PellamSDK.Logout();

    public static void ReLogin()
    {
        // Replaced before the login starts, so that the id of the previous account is not in
        // RootParams while the new login runs.
        Global.RootParams["uid"] = PlatSDKMgr.NoAccount;
        PellamSDK.Login();
    }

    public static void OnAppQuit() => PellamSDK.Quit();

    /// <summary>The answer comes as <see cref="PlatSDKEventListening.EnableInterfaceCallback"/>.</summary>
    public static void GetEnableInterface() => StoreSdk.Call("GetEnableInterface");

    public static void JHLoginRep(string text)
    {
        if (text.Length > 0)
            StoreSdk.Call("LoginRep", text);
    }

    public static void ZYReGetAuth() => StoreSdk.Call("ReGetAuth");

    public static void AccountRegister() => StoreSdk.Call("AccountRegister");

    public static void AccountLogin() => StoreSdk.Call("AccountLogin");

    /// <summary>
    /// Goes straight to Report, so it needs no loaded character and skips the channel checks of
    /// ReportAction.
    /// </summary>
    public static void ShowUserCenter() => Report("ShowUserCenter", static () => new()
    {
        ["roleid"] = FormatNumber(Data.RoleID),
        ["serverid"] = FormatNumber(Data.GameServerID),
    });

    /// <summary>Starts the payment of an order at the app store. Does nothing without a character.</summary>
    public static void DoPay(string orderId)
    {
        // Checked first because ReportLevel below reads Role, which throws without a character,
        // and no try block of Report surrounds this method.
        if (Data.roleData is not { } role)
            return;
        // The token, the player's id and the product id each appear under two keys. Change both
        // entries together.
        var pay = new Dictionary<string, object?>
        {
            [GameInfoField.GAME_USER_ROLEID] = FormatNumber(Data.RoleID),
            [GameInfoField.GAME_USER_ROLE_NAME] = RoleName,
            [GameInfoField.GAME_USER_SERVER_ID] = FormatNumber(Data.GameServerID),
            [GameInfoField.GAME_USER_SERVER_NAME] = ServerName,
            [GameInfoField.GAME_USER_PARTY_NAME] = role.BHName,
            [GameInfoField.GAME_TOKEN] = PlatSDKMgr._platToken,
            [GameInfoField.GAME_PLAT_UID] = PlatformUid,
            [GameInfoField.GAME_USER_GAMER_VIP] = FormatNumber(role.VIPLevel),
            [GameInfoField.GAME_USER_LV] = ReportLevel(role.Level),
            [GameInfoField.GAME_USER_BALANCE] = FormatNumber(role.UserMoney),
            [GameInfoField.GAME_PAY_UERINFO] = PlatSDKMgr._userInfo,
            [GameInfoField.GAME_EXCHANGE_RATE] = FormatNumber(PlatSDKMgr._ExchageRate),
            [GameInfoField.GAME_PAY_ORDER] = orderId,
            [GameInfoField.GAME_PAY_MONEY] = FormatNumber(PlatSDKMgr._payMoney),
            [GameInfoField.GAME_GOOD_ID] = PlatSDKMgr.productId,
            [GameInfoField.GAME_GOOD_NAME] = GoodsText,
            [GameInfoField.GAME_PAY_CALLBACK] = PlatSDKMgr.GetPaymentVerifyServerURL(),
            [GameInfoField.GAME_PRODUCT_ID] = PlatSDKMgr.productId,
            [GameInfoField.GAME_PLAT_TOKEN] = PlatSDKMgr._platToken,
            [GameInfoField.GAME_ITEM_ID] = FormatNumber(PlatSDKMgr.zhigouId),
            [GameInfoField.GAME_UID] = PlatformUid,
            [GameInfoField.GAME_CURRENCY] = CurrencyName,
        };
        PellamSDK.Pay(OBJson.jsonEncode(pay)!);
    }

    public static void TelvorPay(string orderId) => StoreSdk.Call("Pay", orderId);

    /// <summary>Opens the web page for the payment of an order. Its address, partner code and key must have been set.</summary>
    public static void BVTKPay(string orderId)
    {
        // Checked before the address is built, so that no signed order is opened at an address
        // that is refused.
        if (!PlatformAccountVerify.IsSecureAddress(WebPayURL))
        {
            OBDebug.LogError("cannot open the payment page: its address must use HTTPS or be on this machine");
            return;
        }
        Device.OpenLink(WebPayAddress(orderId, FormatNumber(Global.GetTimeStamp())));
    }

    public static string WebPayURL { get; set; } = "";

    public static string WebPayPartner { get; set; } = "";

    /// <summary>
    /// Goes into the signature only, and is not a field of the address.
    /// </summary>
    public static string WebPayKey { get; set; } = "";

    /// <summary>
    /// Builds the signed address for one order. The time is a parameter because the signature and
    /// the field payTime must contain the same value; reading the clock twice could give two.
    /// </summary>
    internal static string WebPayAddress(string orderId, string time)
    {
        var user = Data.UserID;
        // The page gets the amount in hundredths: 6 becomes "600".
        var sum = FormatNumber(PlatSDKMgr._payMoney * CentsPerUnit);
        var more = PlatSDKMgr._userInfo;
        var shop = PlatSDKMgr.PlatName;
        // Signs the plain values, before they are escaped for the address. GoodsText appears twice
        // because it serves as both name and description.
        var sign = PlatSDKMgr.Sign(user, WebPayPartner, sum, orderId, GoodsText, GoodsText, more, time, shop, WebPayKey).ToLowerInvariant();
        (string Key, string Value)[] facts =
        [
            ("openId", user), ("cpflag", WebPayPartner), ("amount", sum), ("orderId", orderId), ("goodName", GoodsText),
            ("goodDesc", GoodsText), ("callBackInfo", more), ("payTime", time), ("screenType", "0"), ("packageName", shop), ("sign", sign),
        ];
        // Escaping keeps a "&" or "=" inside a value from splitting the fields, and encodes the
        // Chinese currency name. WebPayURL must not have a query of its own, because the "?" is
        // added here.
        return WebPayURL + "?" + string.Join('&', facts.Select(static fact => $"{fact.Key}={Uri.EscapeDataString(fact.Value)}"));
    }

    /// <summary>
    /// Amount of currency bought, with its name: 6 at a rate of 10 gives "60元宝".
    /// </summary>
    private static string GoodsText => FormatNumber(PlatSDKMgr._payMoney * PlatSDKMgr._ExchageRate) + CurrencyName;

    /// <summary>
    /// Asks the app store once and keeps the answer in the caller's field. An empty answer counts
    /// as unknown, so the next read asks again.
    /// </summary>
    private static string GetCached(ref string known, string fact) => known.Length > 0 ? known : known = StoreSdk.GetFact(fact);

    /// <summary>
    /// The platform name is only returned, not stored in the field, so a later answer from the app
    /// store can still take its place.
    /// </summary>
    private static string GetCachedOrPlatform(ref string known, string fact) =>
        GetCached(ref known, fact) is { Length: > 0 } value ? value : PlatSDKMgr.PlatName;
}
