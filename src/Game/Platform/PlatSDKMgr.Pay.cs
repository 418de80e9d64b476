using System.Text.Json;

namespace Dawnmere.Game;

// Purchases. If the character's wallet is not enough, the pay server creates an order, and the player pays at the app store. Only the game
// server delivers the items.
public static partial class PlatSDKMgr
{
    private const int OrderTimeout = 10;

    private static PayCallback? _paycallback;
    private static int _purchaseCount;

    /// <summary>The payment that was last passed to the app store. Another purchase may have begun since then.</summary>
    private static (string Order, int Money, int Bought, PayCallback? Callback) _submittedPayment = ("", 0, 0, null);

    /// <summary>Called when the app store has received the payment. Whether the items are delivered depends on the game server.</summary>
    public delegate void PayCallback(bool success, int zhigouId);

    /// <summary>Id of the current purchase at the pay server.</summary>
    public static string _orderId = "";

    /// <summary>Buys diamonds or an item. Uses the wallet if it contains enough, otherwise the app store.</summary>
    /// <param name="iZhiGouId">The item that is bought directly; 0 for diamonds.</param>
    public static void Pay(int money, string productId, int iZhiGouId, PayCallback? paycallback)
    {
        OBDebug.Log(" | money | ", money, " | productId | ", productId, " | iZhiGouId | ", iZhiGouId);
        if (MoneyBag(money))
        {
            GameInstance.Game.Request_CMD_SPR_USE_WALLET(money, productId, iZhiGouId);
            return;
        }
        if (Global.Data.roleData is not { } role)
            return;
        if (!PlatformAccountVerify.IsSecureAddress(GetOrderIdHttpUrl()))
        {
            OBDebug.LogError("cannot request an order number: the address of the service must use HTTPS or be on this machine");
            Super.HintMainText(Global.GetLang("这里不能充值"), MaxHints, MaxHintCopies);
            return;
        }
        _payMoney = money;
        PlatSDKMgr.productId = productId;
        zhigouId = iZhiGouId;
        _paycallback = paycallback;
        Super.ShowNetWaiting("");
        var purchase = ++_purchaseCount;
        HttpHelper.HttpPost(new HttpRequestParams
        {
            url = GetOrderIdHttpUrl(),
            formData = CreateOrderForm(role),
            token = GameInstance.Game.CurrentSession.UserToken,
            timeout = OrderTimeout,
            // Ignores the answer to an earlier request, or its order would be paid with the price of this one.
            callback = answer =>
            {
                if (purchase == _purchaseCount) GetOrderIdCallback(answer);
            },
        });
    }

    /// <summary>Describes the current purchase for the service that gives it an order number.</summary>
    private static Dictionary<string, string> CreateOrderForm(RoleData role)
    {
        var time = FormatNumber(Global.GetTimeStamp());
        var money = FormatNumber(_payMoney);
        var data = Global.Data;
        return new Dictionary<string, string>
        {
            ["strPlatform"] = PlatName,
            ["ProductId"] = productId,
            ["ZhiGouID"] = FormatNumber(zhigouId),
            ["strAppId"] = GetGameId,
            ["strChannelId"] = GetChannelId,
            ["strUserID"] = data.UserID,
            ["lTime"] = time,
            ["strMoney"] = money,
            ["nServerID"] = FormatNumber(data.GameServerID),
            ["roleName"] = role.RoleName,
            ["roleId"] = FormatNumber(data.RoleID),
            ["deviceInfo"] = Idfa,
            ["firstId"] = FormatNumber(data.ServerData.LastServer?.nServerID ?? 0),
            ["roleInfo"] = FormatNumber(role.Level + role.ChangeLifeCount * Global.changelifemultiplier),
            ["strMD5"] = Sign(Consts.HTTP_MD5_KEY, PlatName, data.UserID, money, FormatNumber(data.GameServerID), time),
        };
    }

    /// <summary>Pays from the wallet if it contains enough. Otherwise only stores price and product, and cancels the order that is being
    /// requested.</summary>
    public static void RequestProductInfo(int money, string productId, int zhigouId)
    {
        if (MoneyBag(money))
            GameInstance.Game.Request_CMD_SPR_USE_WALLET(money, productId, zhigouId);
        else
            CancelPurchase(money, productId);
    }

    /// <summary>Whether the wallet contains enough.</summary>
    public static bool MoneyBag(int money)
    {
        var wallet = Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.WalletValue);
        OBDebug.Log(" | Totalmoney | ", wallet, " | money | ", money);
        return wallet >= money;
    }

    public static string GetOrderIdHttpUrl()
    {
        OBDebug.Log("getorderurl=" + Global.PayServerURL);
        return Global.PayServerURL;
    }

    public static void GetOrderIdCallback(HttpRespond w)
    {
        if (TryReadOrder(w, static answer => ParseOrder(answer.text), ref _orderId, ref _userInfo)) DoPay(_orderId);
    }

    public static void DoPay(string orderId)
    {
        if (_payMoney == 0 || Global.Data.ServerData.LastServer == null)
            return;
        _submittedPayment = (orderId, _payMoney, zhigouId, _paycallback);
        _paycallback = null;
        AndroidSDKPlugin.DoPay(orderId);
    }

    /// <summary>Returns the address at which the app store reports a payment.</summary>
    public static string GetPaymentVerifyServerURL() => PaymentVerifyServerURL(PlatName);

    internal static string PaymentVerifyServerURL(string channel)
    {
        var address = $"{Global.PayServerURL}exchangeresult.php?kychannel={channel}002";
        OBDebug.Log("GetPaymentVerifyServerURL=" + address);
        return address;
    }

    public static void PurchaseLog(string args)
    {
        if (Has(ChannelFeature.ForwardsPurchaseLog)) StoreSdk.Call("PurchaseLog", args);
    }

    public static void ToItunes()
    {
    }

    public static void ReportPaymentEvent(string amount)
    {
    }

    /// <summary>Reads the pay server's answer to an order. Returns false and tells the player if it contains none.</summary>
    internal static bool TryReadOrder(HttpRespond w, Func<HttpRespond, ServerGetOrderData?> read, ref string id, ref string userInfo)
    {
        Super.HideNetWaiting();
        if (!string.IsNullOrEmpty(w.error) || read(w) is not { strExchangeOrder.Length: > 0 } order)
        {
            OBDebug.Log("************ w is empty");
            ShowPaymentUnavailable();
            return false;
        }
        id = order.strExchangeOrder;
        if (order.strExtParam is { Length: > 0 } more) userInfo = more;
        OBDebug.Log("_orderId=" + id);
        return true;
    }

    internal static void ShowPaymentUnavailable() => Super.HintMainText(Global.GetLang("现在不能充值，请稍后再试"), MaxHints, MaxHintCopies);

    /// <summary>Called when the app store has received the payment. Returns what was paid.</summary>
    internal static (string Order, int Money, int Bought) CompletePayment()
    {
        var (order, money, bought, callback) = _submittedPayment;
        _submittedPayment.Callback = null;
        callback?.Invoke(true, bought);
        return (order, money, bought);
    }

    /// <summary>Cancels an order that was requested but not yet received. Otherwise it would be paid with the new price.</summary>
    private static void CancelPurchase(int money, string product)
    {
        _purchaseCount = _purchaseCount + 1;
        _payMoney = money;
        productId = product;
        Super.HideNetWaiting();
    }

    private static ServerGetOrderData? ParseOrder(string? text)
    {
        try
        {
            return JsonSerializer.Deserialize<OrderAnswer>(text ?? "") is { } answer
                ? new ServerGetOrderData { strExchangeOrder = answer.strExchangeOrder ?? "", strExtParam = answer.strExtParam ?? "" }
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>The used members of the pay server's answer. The others may have any type.</summary>
    private sealed record OrderAnswer(string? strExchangeOrder, string? strExtParam);
}
