namespace Dawnmere.Game;

/// <summary>Features that only some app stores have.</summary>
public enum ChannelFeature
{
    LoginAgainAfterLogout, AdultRateCallback, LevelGiftCodes, ChargeUidFromLoginMessage, ReportsLoginToTracker, HasActivityEvents,
    SharesToFacebook, HidesShareButton, QQPlatFlag, FeedbackShowsSupportContact, SkipsPublisherReports, HasServiceQuestion, TokenLogin,
    OverseasGroup, PhoneSession, SocialSession, LoginUidSession, AccountWithReply, ReauthorisesRefused, OwnProductIds, ForwardsPurchaseLog,
    ReportsPaymentToTracker, ReportsPaymentToTrackerOnSubChannel1, VersionTextEndsWithGW, VersionTextEndsWithGG,
}

/// <summary>The app store's part of the game. On phones it is a library of the app store. A desktop has none: the game itself handles the
/// login, and ignores most other calls.</summary>
internal static class StoreSdk
{
    private const string OrderClosedAnswer = "0";

    /// <summary>Raised for each call, with its arguments.</summary>
    public static event Action<string, object[]>? Called;

    public static string GetFact(string fact) => Edition.Current.Facts.GetValueOrDefault(fact, "");

    public static void Call(string call, params object[] arguments)
    {
        Called?.Invoke(call, arguments);
        switch (call)
        {
            case "login":
                UserLogin.RequestLogin(static session => PlatSDKEventListening.SingleInstance.LoginCallback(session));
                break;
            case "logout":
                PlatSDKEventListening.SingleInstance.LoginOutCallback();
                break;
            case "pay":
                CloseOrder((string)arguments[0]);
                break;
            case "GetEnableInterface":
                PlatSDKEventListening.SingleInstance.EnableInterfaceCallback("""{"SwitchAccount":"Enabled"}""");
                break;
        }
    }

    /// <summary>Asks the pay server to close an order without a payment, because a desktop has no app store. A pay server for real money
    /// refuses that.</summary>
    private static void CloseOrder(string payment)
    {
        if (PlatformAccountVerify.ParseJsonObject(payment) is not { } order
            || Text(GameInfoField.GAME_PAY_CALLBACK) is not { Length: > 0 } address)
            return;
        var form = new Dictionary<string, string> { ["uid"] = Global.Data.UserID, ["order"] = Text(GameInfoField.GAME_PAY_ORDER) };
        HttpHelper.HttpPost(address, form, null, static answer =>
        {
            OBDebug.Log("answer of the pay server to the closed order: " + (answer.error ?? answer.text));
            if (answer.text != OrderClosedAnswer) PlatSDKMgr.ShowPaymentUnavailable();
        });

        string Text(string field) => order.GetValueOrDefault(field) as string ?? "";
    }

    /// <summary>Restores a desktop edition without extra features. Called by tests.</summary>
    public static void Reset()
    {
        Edition.Current = new Edition();
        Called = null;
    }
}
