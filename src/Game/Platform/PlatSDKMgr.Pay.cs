using System.Text.Json;

namespace Dawnmere.Game;

// Purchases: what the role's wallet does not cover is ordered from the pay server and paid in the shop. The goods come from the
// game's server alone.
public static partial class PlatSDKMgr
{
    private const int OrderTimeout = 10;

    private static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true };

    private static PayCallback? _paycallback;
    private static int _purchaseCount;

    /// <summary>What the shop's till was given last. Meanwhile another purchase may have begun.</summary>
    private static (string Order, int Money, int Bought, PayCallback? Callback) _submittedPayment = ("", 0, 0, null);

    /// <summary>Hears that the shop has taken the payment. Whether the goods come, the game's server says.</summary>
    public delegate void PayCallback(bool success, int zhigouId);

    /// <summary>What the pay server calls the purchase that is under way.</summary>
    public static string _orderId = "";

    /// <param name="iZhiGouId">What is bought at once; 0 for diamonds.</param>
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
            OBDebug.LogError("there is no safe address to order at");
            Super.HintMainText(Global.GetLang("这里不能充值"), MaxHints, MaxHintCopies);
            return;
        }
        _payMoney = money;
        PlatSDKMgr.productId = productId;
        zhigouId = iZhiGouId;
        _paycallback = paycallback;
        Super.ShowNetWaiting("");
        var time = FormatNumber(Global.GetTimeStamp());
        var data = Global.Data;
        var form = new Dictionary<string, string>
        {
            ["strPlatform"] = PlatName,
            ["ProductId"] = productId,
            ["ZhiGouID"] = FormatNumber(iZhiGouId),
            ["strAppId"] = GetGameId,
            ["strChannelId"] = GetChannelId,
            ["strUserID"] = data.UserID,
            ["lTime"] = time,
            ["strMoney"] = FormatNumber(money),
            ["nServerID"] = FormatNumber(data.GameServerID),
            ["roleName"] = role.RoleName,
            ["roleId"] = FormatNumber(data.RoleID),
            ["deviceInfo"] = Idfa,
            ["firstId"] = FormatNumber(data.ServerData.LastServer?.nServerID ?? 0),
            ["roleInfo"] = FormatNumber(role.Level + role.ChangeLifeCount * Global.changelifemultiplier),
            ["strMD5"] = Sign(Consts.HTTP_MD5_KEY, PlatName, data.UserID, FormatNumber(money), FormatNumber(data.GameServerID), time),
        };
        var purchase = ++_purchaseCount;
        HttpHelper.HttpPost(new HttpRequestParams
        {
            url = GetOrderIdHttpUrl(),
            formData = form,
            token = GameInstance.Game.CurrentSession.UserToken,
            timeout = OrderTimeout,
            // The order of an earlier purchase would be paid with the sum of this one.
            callback = answer =>
            {
                if (purchase == _purchaseCount) GetOrderIdCallback(answer);
            },
        });
    }

    /// <summary>Pays out of the wallet if that is enough, else only remembers what is wanted.</summary>
    public static void RequestProductInfo(int money, string productId, int zhigouId)
    {
        if (MoneyBag(money))
            GameInstance.Game.Request_CMD_SPR_USE_WALLET(money, productId, zhigouId);
        else
            CancelPurchase(money, productId);
    }

    /// <summary>Whether the role's wallet holds so much.</summary>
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

    /// <summary>Where the shop tells of a payment.</summary>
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

    /// <summary>Reads what the pay server says to a wish to buy. The player hears when that is no order.</summary>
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

    /// <summary>The shop has the money for what lay at its till.</summary>
    internal static (string Order, int Money, int Bought) CompletePayment()
    {
        var (order, money, bought, callback) = _submittedPayment;
        _submittedPayment.Callback = null;
        callback?.Invoke(true, bought);
        return (order, money, bought);
    }

    /// <summary>An order that is on its way would be paid with another sum.</summary>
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
            return JsonSerializer.Deserialize<ServerGetOrderData>(text ?? "", JsonOptions);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
