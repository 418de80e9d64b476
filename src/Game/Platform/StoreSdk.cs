namespace Dawnmere.Game;

/// <summary>What only some of the shops have that sell the game.</summary>
public enum ChannelFeature
{
    LoginAgainAfterLogout, AdultRateCallback, LevelGiftCodes, ChargeUidFromLoginMessage, ReportsLoginToTracker, HasActivityEvents, SharesToFacebook,
    HidesShareButton, QQPlatFlag, FeedbackShowsSupportContact, SkipsPublisherReports, HasServiceQuestion, TokenLogin, OverseasGroup,
    PhoneSession, SocialSession, LoginUidSession, AccountWithReply, ReauthorisesRefused,
    OwnProductIds, ForwardsPurchaseLog, ReportsPaymentToTracker, ReportsPaymentToTrackerOnSubChannel1,
}

/// <summary>The shop's own half of the game. On phones it is a library of the shop; a desktop has none, so that the game itself logs
/// players in, and whatever else is told to the shop ends here.</summary>
internal static class StoreSdk
{
    private const string OrderClosedAnswer = "0";

    /// <summary>Hears what the shop is told: the call and its arguments.</summary>
    public static event Action<string, object[]>? Called;

    public static string Ask(string fact) => Edition.Current.Facts.GetValueOrDefault(fact, "");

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

    /// <summary>A desktop has no till. The pay server hears that the order may be closed; a server for real money will not believe it.</summary>
    private static void CloseOrder(string payment)
    {
        if (PlatformAccountVerify.ParseJsonObject(payment) is { } order && Text(GameInfoField.GAME_PAY_CALLBACK) is { Length: > 0 } address)
            HttpHelper.HttpPost(address, new Dictionary<string, string> { ["uid"] = Global.Data.UserID, ["order"] = Text(GameInfoField.GAME_PAY_ORDER) }, null, static answer =>
            {
                OBDebug.Log("the order was closed: " + (answer.error ?? answer.text));
                if (answer.text != OrderClosedAnswer) PlatSDKMgr.ShowPaymentUnavailable();
            });

        string Text(string field) => order.GetValueOrDefault(field) as string ?? "";
    }

    /// <summary>Back to a desktop without features; tests end with it.</summary>
    public static void Reset()
    {
        Edition.Current = new Edition();
        Called = null;
    }
}
