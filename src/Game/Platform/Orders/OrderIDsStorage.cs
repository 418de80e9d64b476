using System.Diagnostics.CodeAnalysis;

namespace Dawnmere.Game;

/// <summary>Keeps unconfirmed purchases on the device, so that none is lost with an answer, a crash or a restart. Whoever changes
/// them saves them.</summary>
public static class OrderIDsStorage
{
    public const string KEY_ORDERID = "OB_OrderIDs";

    /// <summary>What could not be read stays here for whoever may mend it.</summary>
    private const string DamagedKey = KEY_ORDERID + "_damaged";

    public static OrderIDs? OrderIdsDict { get; private set; }

    private static OrderIDs Orders
    {
        get
        {
            if (OrderIdsDict == null) Load();
            return OrderIdsDict;
        }
    }

    public static void Save()
    {
        if (OrderIdsDict == null)
            return;
        if (OrderIdsDict.Count == 0)
        {
            SettingsStore.Delete(KEY_ORDERID);
        }
        else
        {
            var text = new StringWriter();
            OrderIdsDict.WriteXml(text);
            SettingsStore.SetString(KEY_ORDERID, text.ToString());
        }
        SettingsStore.Save();
    }

    [MemberNotNull(nameof(OrderIdsDict))]
    public static void Load()
    {
        OrderIdsDict = new OrderIDs();
        var text = SettingsStore.GetString(KEY_ORDERID);
        OrderIdsDict.ReadXml(new StringReader(text));
        if (!OrderIdsDict.IsDamaged)
            return;
        OBDebug.LogError("some of the kept orders cannot be read; they stand under " + DamagedKey);
        SettingsStore.SetString(DamagedKey, text);
        SettingsStore.Save();
    }

    public static void Add(string OrderId, VerifyInfo RecipientData)
    {
        if (OrderId.AsSpan().ContainsAny('\r', '\n'))
        {
            OBDebug.LogError("an order whose number breaks the line is not kept");
            return;
        }
        OBDebug.Log($"OrderIdsStorage add: OrderId={OrderId} -{FormatOrder(RecipientData, '-')}");
        Orders[OrderId] = RecipientData;
    }

    public static void Del(string OrderId)
    {
        OBDebug.Log("OrderIdsStorage del: OrderId=" + OrderId);
        if (GetOrderInfo(OrderId) is not { } order)
            return;
        OBDebug.Log($"OrderIdsStorage to be del: OrderId={OrderId}:{FormatOrder(order, ':')}");
        Orders.Remove(OrderId);
    }

    public static bool Has(string key) => Orders.ContainsKey(key);

    public static void Clear()
    {
        SettingsStore.Delete(KEY_ORDERID);
        SettingsStore.Save();
        OrderIdsDict?.Clear();
    }

    public static void CheckOrders(Action<string, VerifyInfo>? handler)
    {
        foreach (var (id, order) in Orders.Items.ToList())
            handler?.Invoke(id, order);
    }

    public static int OrdersCount() => Orders.Count;

    public static bool HasOrders() => Orders.Count > 0;

    public static VerifyInfo? GetOrderInfo(string orderId) => Orders.GetValue(orderId);

    /// <summary>The first order in that state.</summary>
    public static void GetOrderInfo(out string orderId, out VerifyInfo? verifyInfo, int verifyState) =>
        (orderId, verifyInfo) = FindFirst(order => order.verifyState == verifyState);

    /// <summary>The first order that waits for its receipt.</summary>
    public static void GetOrderInfoWithEmptyData(out string orderId, out VerifyInfo? verifyInfo)
    {
        (orderId, verifyInfo) = FindFirst(static order => !order.HasReceipt);
        if (verifyInfo != null) OBDebug.Log("****** Get a NULLDATA Verify Info !!!!!!");
    }

    /// <summary>Those that have their receipts.</summary>
    public static List<string> GetValidOrderInfo() => [.. Orders.Items.Where(static order => order.Value.HasReceipt).Select(static order => order.Key)];

    public static OrderedDictionary<string, VerifyInfo> GetAllOrderInfo() => Orders.GetAllOrderInfo();

    /// <summary>Tests begin without memory of what the device keeps.</summary>
    internal static void ClearCache() => OrderIdsDict = null;

    private static (string, VerifyInfo?) FindFirst(Func<VerifyInfo, bool> isIt)
    {
        foreach (var (id, order) in Orders.Items)
            if (isIt(order))
                return (id, order);
        return ("", null);
    }

    private static string FormatOrder(VerifyInfo order, char between) =>
        string.Join(between, order.countryCode, order.currencyCode, order.money, order.verNum, order.verifyState);
}
