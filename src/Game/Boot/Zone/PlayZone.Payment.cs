using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

// Asks the pay server again about purchases that it has not confirmed, one after the other, until it has decided or the order is too old.
public partial class PlayZone
{
    private const string TickVersion = "1.3.0";
    private const string OrderTimeFormat = "yyyyMMddHHmmss";
    private const int DaysKept = 11;
    private const int ReceiptSuffixLength = 50;

    /// <summary>In seconds.</summary>
    private const int PostTimeout = 20;

    private const int KilledSoonSeconds = 120;

    private static readonly TimeSpan FirstCheckDelay = TimeSpan.FromSeconds(5), CheckInterval = TimeSpan.FromMinutes(1);

    /// <summary>Orders that must still be checked. <see cref="currentOrderId"/> is being checked.</summary>
    public static List<string>? validOrders;
    public static string currentOrderId = "";

    /// <summary>Orders that were already sent to the pay server in this round.</summary>
    private static readonly HashSet<string> SubmittedOrders = [];

    private DispatcherTimer? _paymentVerify;

    public void StartPaymentVerify()
    {
        var ordered = ReadSeconds(IOSPlugin.APPS_KEY_ORDER_TIME);
        var killed = ReadSeconds(IOSPlugin.APPS_KEY_KILL_TIME);
        OBDebug.Log($"orderTime = {ordered} killTime = {killed} deltTime = {killed - ordered}");
        if (killed - ordered is > 0 and < KilledSoonSeconds)
            AppsIAPPlugin.PostPayResultInfo("-100");
        if (_paymentVerify != null)
            return;
        _paymentVerify = new DispatcherTimer("PaymentVerify") { Interval = FirstCheckDelay };
        _paymentVerify.Tick = (_, _) =>
        {
            _paymentVerify.Interval = CheckInterval;
            PaymentVerify();
        };
        _paymentVerify.Start();
    }

    public void PaymentVerify()
    {
        OBDebug.Log($"****** Start payment verify In Timer! ******** {OrderIDsStorage.OrdersCount()} orders");
        foreach (var (id, _) in OrderIDsStorage.GetAllOrderInfo().ToArray())
            if (GetDaysDiffFromOrder(Global.Data.UserID, id) >= DaysKept)
            {
                OrderIDsStorage.Del(id);
                OrderIDsStorage.Save();
            }
        if (validOrders is { Count: > 0 })
            return;
        validOrders = OrderIDsStorage.GetValidOrderInfo();
        SubmittedOrders.Clear();
        if (validOrders.Count == 0)
            StopPaymentVerify();
        else
            VerifyNext();
    }

    /// <summary>Returns the age of an order in days, from the date in its number; 0 without a date.</summary>
    public static int GetDaysDiffFromOrder(string uid, string orderId) =>
        orderId.StartsWith(uid, StringComparison.Ordinal) && orderId.Length >= uid.Length + OrderTimeFormat.Length &&
        DateTime.TryParseExact(orderId.AsSpan(uid.Length, OrderTimeFormat.Length), OrderTimeFormat, CultureInfo.InvariantCulture,
            DateTimeStyles.None, out var created)
            ? (DateTime.Now - created).Days : 0;

    public void DoVerify(string orderid, VerifyInfo verifyInfo)
    {
        if (CanSubmit(verifyInfo) && SubmittedOrders.Add(orderid))
            AppsIAPPlugin.VerifyReceipt(orderid, verifyInfo, verifyInfo.money, PlatSDKMgr.StoredPlatName, TickVersion,
                verifyInfo.Receipt[^ReceiptSuffixLength..], VerifyCallback);
    }

    public void VerifyCallback(HttpRespond w)
    {
        OBDebug.Log("**************** Enter payment callback... ****************");
        if (!string.IsNullOrEmpty(w.error))
            OBDebug.Log("Error = " + w.error);
        else if (AppsIAPPlugin.ReadRecord<ServerExchangeOrderResultData>(w) is { strState.Length: > 0 } answer)
        {
            OBDebug.Log("1 responseData.strState = " + answer.strState);
            var (code, id) = AppsIAPPlugin.ReadState(answer.strState, currentOrderId);
            // The answer only counts if it is about an order that was sent in this round.
            if (code is AppsIAPPlugin.ConfirmedCode or "-2" or "-3" && SubmittedOrders.Contains(id))
                AppsIAPPlugin.RemoveDecidedOrder(code, id);
        }
        VerifyNext();
    }

    /// <summary>Sends the stored requests again.</summary>
    public static void CheckHttpCache()
    {
        OBDebug.Log("In CheckHttpCache......");
        foreach (var (key, post) in HttpCache.Get())
            HttpHelper.HttpPost(post.url, null, post.postdata, answer =>
            {
                if (!string.IsNullOrEmpty(answer.error))
                    OBDebug.Log("Request send failed..." + answer.error);
                else if (IsAccepted(answer.bytes))
                    HttpCache.Del(key);
            }, PostTimeout);

        static bool IsAccepted(byte[]? answer) =>
            PlatformAccountVerify.ParseJsonObject(Encoding.UTF8.GetString(answer ?? []))?.GetValueOrDefault("ret") is { } result
                && Convert.ToString(result, CultureInfo.InvariantCulture) == "0";
    }

    private static bool CanSubmit(VerifyInfo order) => order.Receipt.Length >= ReceiptSuffixLength;

    private static int ReadSeconds(string key) => LibExt.SafeToInt32(SettingsStore.GetString(key), 0);

    /// <summary>Checks the next order. An order that cannot be sent does not hold up the others.</summary>
    private void VerifyNext()
    {
        while (validOrders is { Count: > 0 } orders)
        {
            currentOrderId = orders[0];
            orders.RemoveAt(0);
            if (OrderIDsStorage.GetOrderInfo(currentOrderId) is not { } order || !CanSubmit(order))
                continue;
            DoVerify(currentOrderId, order);
            return;
        }
    }

    private void StopPaymentVerify()
    {
        _paymentVerify?.Dispose();
        _paymentVerify = null;
    }
}
