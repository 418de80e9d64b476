/*
 * Takes a purchase from the product description to the checked receipt. RequestOrderInfo posts a
 * signed order request, IOSGetOrderIdCallback stores the order and calls DoPay, PaymentVerify adds
 * the store's receipt and sends it on, and PayResultCallback acts on the verdict. The steps share
 * _orderId, _payMoney and _verifyData, so they handle one current purchase at a time. Orders are
 * saved in OrderIDsStorage before payment and after each change, which lets VerifyLater leave an
 * undecided receipt to the general check of stored orders.
 */
using System.Globalization;

namespace Dawnmere.Game;

// New purchases: the pay server creates an order, the store takes the payment, and the pay server checks the store's receipt. Players whose
// account is locked can appeal.
public static partial class AppsIAPPlugin
{
    private const string PendingCode = "-1";
    private const string BadReceiptCode = "-4", AccountLockedCode = "-6";
    private const string OrderVersion = "1.5.0";
    private const string RefusedOrderId = "-1";
    /// <summary>
    /// Price for an order made up for a receipt when no price is known.
    /// </summary>
    private const int MinPrice = 6;

    /// <summary>Parts of the product index and of the receipt that are signed. The pay server signs the same parts.</summary>
    private const int SignedIndexStart = 3, SignedIndexLength = 13, ReceiptSuffixLength = 50, SignedReceiptLength = 49;

    /// <summary>The receipt that is being checked.</summary>
    private static byte[]? _verifyData;

    /// <summary>
    /// Number of the latest order request. Each answer compares it with the number its own request
    /// was given.
    /// </summary>
    private static int _orderCount;

    public static string GetAPPSOrderIdHttpUrl() => $"{Global.PayServerURL}{EditionPrefix}{IOSSDKPlugin.PlatName}pay/GetExchangeOrder.aspx";

    public static string GetAppealURL() => $"{Global.VerifyAccountServerURL}{EditionPrefix}{IOSSDKPlugin.PlatName}Login/Appeal.aspx";

    public static void RequestProductInfo(int money, string productId) =>
        OBDebug.Log($"AppsIAPPlugin money ={money} and product Id = {productId}");

    /// <summary>Creates an order for the product that the store has described.</summary>
    public static void RequestOrderInfo(string msg)
    {
        OBDebug.Log("[AppsIAPPlugin] In RequestOrderInfo......");
        SettingsStore.SetString(IOSPlugin.APPS_KEY_ORDER_TIME, FormatNumber(DateTime.Now.Ticks / TimeSpan.TicksPerSecond));
        var data = Global.Data;
        var order = new IOSClientGetOrderData
        {
            strPlatform = IOSSDKPlugin.PlatName,
            strUserID = data.UserID,
            strMoney = FormatNumber(_payMoney),
            nServerID = data.GameServerID,
            lTime = Global.GetTimeStamp(),
            VersionCode = OrderVersion,
            roleName = data.roleData?.RoleName ?? data.RoleName,
            roleId = data.RoleID,
            ZhiGouID = FormatNumber(zhigouId),
            Idfa = PlatSDKMgr.Idfa,
        };
        // Reading the product fills the fields that are signed below, so it has to come first. If
        // a field is missing or the address is not accepted, no request is sent.
        if (!TryReadProduct(order, msg) || !PlatformAccountVerify.IsSecureAddress(GetAPPSOrderIdHttpUrl()))
            return;
        OBDebug.Log("apps iap zhigou id = " + zhigouId);
        // Signs characters 3 to 15 of the index, counted from 0, followed by the other fields.
        // Their order is part of the signature and must stay the same as on the pay server.
        order.strMD5 = PlatSDKMgr.Sign(order.Md5IdxValue!.Substring(SignedIndexStart, SignedIndexLength), order.strPlatform,
            order.strUserID, order.strMoney, FormatNumber(order.nServerID), FormatNumber(order.lTime), order.NSLocaleCountryCode!,
            order.NSLocaleIdentifier!, order.NSLocaleLanguageCode!, order.NSLocaleCurrencyCode!, order.NSLocaleCollatorIdentifier!,
            order.Md5IdxValue, order.Md5IdyValue!, order.IdxEqual!, order.NotUseAgent!, order.VersionCode);
        var number = ++_orderCount;
        HttpHelper.HttpPost(GetAPPSOrderIdHttpUrl(), null, DataHelper.ObjectToBytes(order), answer =>
        {
            // Ignore the answer to an earlier request, or its order would be stored with the price of this one.
            if (number == _orderCount) IOSGetOrderIdCallback(answer);
        }, ResponseTimeout);
    }

    public static void IOSGetOrderIdCallback(HttpRespond w)
    {
        OBDebug.Log("[AppsIAPPlugin] IOSGetOrderIdCallback...");
        Super.HideNetWaiting();
        if (!string.IsNullOrEmpty(w.error))
        {
            OBDebug.Log("************ w is empty");
            PlatSDKMgr.ShowPaymentUnavailable();
            return;
        }
        // An order is used only if it can be read, is not refused, has no line break in its number
        // and carries a matching signature. Otherwise nothing is stored and no payment starts.
        if (ReadRecord<ServerGetOrderData>(w) is not { } order || order.strExchangeOrder == RefusedOrderId
            || order.strExchangeOrder.AsSpan().ContainsAny('\r', '\n')
            || order.strMD5 != PlatSDKMgr.Sign(order.strExchangeOrder, order.strExtParam, FormatNumber(order.lTime), Consts.HTTP_MD5_KEY))
        {
            PlatSDKMgr.ShowPaymentUnavailable();
            return;
        }
        _orderId = order.strExchangeOrder;
        // An empty parameter leaves the previous _userInfo in place.
        if (order.strExtParam.Length > 0) _userInfo = order.strExtParam;
        OBDebug.Log("_orderId=" + _orderId);
        // The pay server may accept the request without giving a number. The order then gets one
        // made here, so that it can still be stored and found.
        if (_orderId.Length == 0)
        {
            _orderId = NewOrderId();
            OBDebug.Log("Generate new orderid = " + _orderId);
        }
        // Saved before the store is called, so the order is still known if the game ends during
        // the payment.
        StoreOrder(_orderId, VerifyInfo.CreateWithoutReceipt(_payMoney));
        DoPay(_orderId);
        SettingsStore.SetString(IOSPlugin.APPS_KEY_ORDER_ID, _orderId);
    }

    /// <summary>
    /// Calls the store only with a price and a last server. Otherwise it does nothing, and the
    /// stored order remains.
    /// </summary>
    public static void DoPay(string orderId)
    {
        if (_payMoney == 0)
            OBDebug.Log("DoPay return as [AppsIAPPlugin._payMoney == 0]");
        else if (Global.Data.ServerData.LastServer != null)
            StoreSdk.Call("storePay", orderId, productId);
    }

    /// <summary>Called when the store has a receipt. Stores it, then sends it to the pay server.</summary>
    public static void PaymentVerify(byte[] verifyData, string verNum, string transID, string countryCode, string currencyCode)
    {
        OBDebug.Log("[AppsIAPPlugin] PaymentVerify...");
        _verifyData = verifyData;
        OBDebug.Log($"Current Order id = [{_orderId}]");
        if (verifyData.Length == 0)
            return;
        var isExpected = _orderId.Length > 0;
        // The order returned may have another number than _orderId, because an order that already
        // has a receipt must not have it overwritten.
        var (id, order) = isExpected ? GetOrder(_orderId) : GetOrderWithoutReceipt();
        order.verifyData = verifyData;
        order.verNum = verNum;
        order.TransID = transID;
        order.countryCode = countryCode;
        order.currencyCode = currencyCode;
        order.verifyState = -1;
        // Saved before the request below, so a lost connection does not lose the receipt.
        StoreOrder(id, order);
        // No order is waiting for this receipt: check it later, together with all stored orders.
        if (!isExpected)
        {
            VerifyLater();
            return;
        }
        // PayResultCallback works with _orderId, so it has to name the order that really holds
        // this receipt.
        _orderId = id;
        var receipt = order.Receipt;
        // The signed part starts 50 characters before the end and is 49 long, which leaves out the
        // last one. For a receipt of 200 characters these are positions 150 to 198. A shorter
        // receipt than 50 is only logged, and its order stays stored.
        if (receipt.Length < ReceiptSuffixLength)
            OBDebug.Log("-----------b64VerifyData length: " + receipt.Length);
        else
            VerifyReceipt(id, order, _payMoney, IOSSDKPlugin.PlatName, OrderVersion,
                receipt.Substring(receipt.Length - ReceiptSuffixLength, SignedReceiptLength), PayResultCallback);
    }

    public static void PayResultCallback(HttpRespond w)
    {
        OBDebug.Log("[AppsIAPPlugin] PayResultCallback...");
        // A failed request says nothing about the receipt, so the order is kept and checked later.
        if (!string.IsNullOrEmpty(w.error))
        {
            OBDebug.Log("Request Time out!");
            VerifyLater();
            return;
        }
        if (ReadRecord<ServerExchangeOrderResultData>(w) is not { strState.Length: > 0 } answer)
            return;
        OBDebug.Log("responseData.strState = " + answer.strState);
        var (code, id) = ReadState(answer.strState, _orderId);
        switch (code)
        {
            case ConfirmedCode or "-2" or "-3":
                RemoveDecidedOrder(code, id);
                break;
            case BadReceiptCode:
                OBDebug.Log("Illegal Verify-Data!");
                // Replaces the rejected receipt but keeps the order itself in storage.
                if (OrderIDsStorage.GetOrderInfo(_orderId) is { } order)
                {
                    order.verifyData = Convert.FromBase64String(VerifyInfo.NoData);
                    StoreOrder(_orderId, order);
                }
                break;
            case PendingCode:
                VerifyLater();
                break;
            case AccountLockedCode:
                ShowAccountLocked();
                break;
        }
        // The receipt has been dealt with, so a later VerifyLater does not start another check for
        // it.
        _verifyData = null;
    }

    public static void AppealToUnlock()
    {
        OBDebug.Log("Global.AppealURL = " + GetAppealURL());
        var user = Global.Data.UserID;
        // Read once, because the record and its signature must contain the same time.
        var time = Global.GetTimeStamp();
        var appeal = new ClientAppealData
        {
            strUserID = user,
            lTime = time,
            strMD5 = PlatSDKMgr.Sign(Consts.HTTP_MD5_KEY, user, FormatNumber(time)),
        };
        if (PlatformAccountVerify.IsSecureAddress(GetAppealURL()))
            HttpHelper.HttpPost(GetAppealURL(), null, DataHelper.ObjectToBytes(appeal), OnAppealAnswer, ResponseTimeout);
    }

    public static void PostLogInfoCallback(HttpRespond w)
    {
        if (!string.IsNullOrEmpty(w.error)) OBDebug.Log("Post log fail with error msg:" + w.error);
    }

    /// <summary>
    /// Saves at once after adding, so that the order does not exist only in memory.
    /// </summary>
    private static void StoreOrder(string id, VerifyInfo order)
    {
        OrderIDsStorage.Add(id, order);
        OrderIDsStorage.Save();
    }

    /// <summary>Returns the order. If it already has a receipt, returns another order without one.</summary>
    private static (string Id, VerifyInfo Order) GetOrder(string id) => OrderIDsStorage.GetOrderInfo(id) switch
    {
        null => (id, new VerifyInfo { money = _payMoney }),
        { HasReceipt: true } => GetOrderWithoutReceipt(),
        var order => (id, order),
    };

    /// <summary>
    /// Prefers a stored order that still lacks a receipt. If there is none, it makes a new one with
    /// the current price, or with 6 if that is 0.
    /// </summary>
    private static (string Id, VerifyInfo Order) GetOrderWithoutReceipt()
    {
        OrderIDsStorage.GetOrderInfoWithEmptyData(out var id, out var order);
        return order != null ? (id, order) : (NewOrderId(), new VerifyInfo { money = _payMoney == 0 ? MinPrice : _payMoney });
    }

    /// <summary>
    /// The user number and the local time, down to hundredths of a second, tell these orders apart.
    /// </summary>
    private static string NewOrderId() => $"BUDAN-{Global.Data.UserID}{DateTime.Now:yyyyMMddHHmmssff}";

    /// <summary>
    /// Starts the check only while a receipt is pending, then forgets it, so a second call does
    /// nothing.
    /// </summary>
    private static void VerifyLater()
    {
        if (_verifyData != null) PlayZone.GlobalPlayZone?.StartPaymentVerify();
        _verifyData = null;
    }

    /// <summary>
    /// Copies the product facts into the order. On false the order may be partly filled and must
    /// not be sent.
    /// </summary>
    private static bool TryReadProduct(IOSClientGetOrderData order, string product)
    {
        if (PlatformAccountVerify.ParseJsonObject(product) is not { } facts)
            return false;
        order.NSLocaleCountryCode = Fact("NSLocaleCountryCode");
        order.NSLocaleIdentifier = Fact("NSLocaleIdentifier");
        order.NSLocaleLanguageCode = Fact("NSLocaleLanguageCode");
        order.NSLocaleCurrencySymbol = Fact("NSLocaleCurrencySymbol");
        order.NSLocaleCurrencyCode = Fact("NSLocaleCurrencyCode");
        order.NSLocaleCollatorIdentifier = Fact("NSLocaleCollatorIdentifier");
        order.Md5IdxValue = Fact("IDXValue");
        order.Md5IdyValue = Fact("IDYValue");
        order.IdxEqual = Fact("IDXEqual");
        order.NotUseAgent = Fact("NotUseAgent");
        // The index needs at least 3 + 13 = 16 characters, or cutting out its signed part would
        // throw. A missing index fails too, since a comparison with null is false.
        return order.Md5IdxValue?.Length >= SignedIndexStart + SignedIndexLength && order is
        {
            NSLocaleCountryCode: not null, NSLocaleIdentifier: not null, NSLocaleLanguageCode: not null, NSLocaleCurrencySymbol: not null,
            NSLocaleCurrencyCode: not null, NSLocaleCollatorIdentifier: not null, Md5IdyValue: not null, IdxEqual: not null,
            NotUseAgent: not null,
        };

        // The values are signed as text, so numbers must look the same in every system language. A
        // missing fact gives null.
        string? Fact(string name) => facts.TryGetValue(name, out var fact) ? Convert.ToString(fact, CultureInfo.InvariantCulture) : null;
    }

    private static void ShowAccountLocked() => Super.ShowMessageBoxExMiddle(Global.GetLang("提示"),
        Global.GetLang("尊敬的用户，由于您使用超过两个APP账号进行充值，当前账号已被锁；您可以通过申诉来解锁账号，我们将尽快为您解决!"), "", 0, false, (_, choice) =>
        {
            OBDebug.Log("************ the btn id=" + choice.ID);
            // Button 0 is the appeal; any other choice leaves the account as it is.
            if (choice.ID == 0) AppealToUnlock();
        }, null, Global.GetLang("申诉"), Global.GetLang("取消"));

    private static void OnAppealAnswer(HttpRespond w)
    {
        if (!string.IsNullOrEmpty(w.error))
        {
            ShowMessage(Global.GetLang("请求超时，请联系客服进行处理!"));
            return;
        }
        if (ReadRecord<ServerAppealData>(w) is not { } answer)
            return;
        // A text from the server is shown for both states and takes precedence. Without one, only
        // state "0" has a message of its own, and other answers show nothing.
        if (answer.strResult.Length > 0 && answer.strState is "0" or "-1")
            ShowMessage(answer.strResult);
        else if (answer.strState == "0")
            ShowMessage(Global.GetLang("申诉成功，请耐心等待处理结果!"));
    }

    private static void ShowMessage(string text) =>
        Super.ShowMessageBoxExMiddle(Global.GetLang("提示"), text, "", 0, false, null, null, Global.GetLang("确定"));
}
