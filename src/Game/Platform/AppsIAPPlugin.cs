using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Keys of the settings for purchases in the phone's store.</summary>
public static class IOSPlugin
{
    public const string APPS_KEY_ORDER_TIME = "AppsOrderTime", APPS_KEY_KILL_TIME = "AppsKillTime", APPS_KEY_ORDER_ID = "AppsOrderId";
}

/// <summary>Purchases in the phone's own store. The pay server checks the store's receipt. The order is stored until the pay server has
/// accepted or refused the receipt, or until it is too old.</summary>
public static partial class AppsIAPPlugin
{
    internal const string ConfirmedCode = "0";

    private const string EditionPrefix = "dm";

    /// <summary>In seconds.</summary>
    private const int ResponseTimeout = 10;

    public static int _payMoney, zhigouId;
    public static string productId = "", _orderId = "", _userInfo = "";

    public static string GetAPPSPaymentVerifyServerURL() =>
        $"{Global.PayServerURL}{EditionPrefix}{IOSSDKPlugin.PlatName}pay/ExchangeResult.aspx";

    public static void PostPayResultInfo(string resultCode) => OBDebug.Log("Post Pay Result Code = " + resultCode);

    public static void PostLogInfo(string info)
    {
    }

    /// <summary>Lets the pay server check a receipt.</summary>
    internal static void VerifyReceipt(string id, VerifyInfo order, int money, string platform, string version, string signedReceipt,
        HttpRespondHandler onAnswer)
    {
        var address = GetAPPSPaymentVerifyServerURL();
        if (!PlatformAccountVerify.IsSecureAddress(address))
        {
            onAnswer(new HttpRespond
            {
                error = "cannot confirm a payment: the address of the service must use HTTPS or be on this machine",
            });
            return;
        }
        var data = Global.Data;
        var time = Global.GetTimeStamp();
        var server = FormatNumber(data.GameServerID);
        var question = new ClientExchangeOrderResultData
        {
            strPlatform = platform,
            strUserID = data.UserID,
            nMoney = money,
            strExchangeOrder = id,
            nServerID = data.GameServerID,
            lTime = time,
            recipent_data = order.verifyData,
            strIOSVer = order.verNum,
            strTransactionId = order.TransID,
            strNSLocaleCountryCode = order.countryCode,
            strNSLocaleCurrencyCode = order.currencyCode,
            VersionCode = version,
            strMD5 = PlatSDKMgr.Sign(FormatNumber(time), server, signedReceipt, platform, data.UserID, FormatNumber(money), id, server,
                FormatNumber(time), order.countryCode, order.currencyCode, version),
        };
        HttpHelper.HttpPost(address, null, DataHelper.ObjectToBytes(question), onAnswer, ResponseTimeout);
    }

    /// <summary>Reads "code:order". If the answer does not name an order, the code belongs to the requested one.</summary>
    internal static (string Code, string Id) ReadState(string state, string requestedId) =>
        state.Split(':') is [var code, var id, ..] ? (code.Trim(), id.Trim()) : (state, requestedId);

    /// <summary>Removes an order about which the pay server has decided.</summary>
    internal static void RemoveDecidedOrder(string code, string id)
    {
        OBDebug.Log(code == ConfirmedCode ? "Payment success!" : "Illegal payment!");
        OrderIDsStorage.Del(id);
        OrderIDsStorage.Save();
    }

    internal static T? ReadRecord<T>(HttpRespond w) where T : class
    {
        if (w.bytes is { Length: > 0 } bytes)
            return DataHelper.BytesToObject<T>(bytes, 0, bytes.Length);
        OBDebug.Log("returnBytes is null" + w.error);
        return null;
    }

    private static string FormatNumber(long value) => value.ToString(CultureInfo.InvariantCulture);
}
