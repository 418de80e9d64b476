/*
 * Holds the orders in one static cache, which is filled from the settings at its first use through
 * Orders. Add and Del change only this cache, and Save writes it back as a whole, while Clear
 * changes the settings at once. Lookups return the cached objects themselves, so a field changed
 * in one of them is also written by the next Save.
 */
using System.Diagnostics.CodeAnalysis;

namespace Dawnmere.Game;

/// <summary>Stores unconfirmed purchases on the device, so that none is lost if an answer is missing or the game ends. Changes must be
/// saved with <see cref="Save"/>.</summary>
public static class OrderIDsStorage
{
    public const string KEY_ORDERID = "OB_OrderIDs";

    /// <summary>A damaged text is kept here, so that it can be repaired by hand.</summary>
    private const string DamagedKey = KEY_ORDERID + "_damaged";

    /// <summary>
    /// Null until the first load; code in this class goes through Orders, which loads when needed,
    /// except where an unloaded cache needs no work.
    /// </summary>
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
        // An unloaded cache holds no changes, so the stored text must stay as it is.
        if (OrderIdsDict == null)
            return;
        if (OrderIdsDict.Count == 0)
        {
            // With no orders left the setting is removed, so that confirmed purchases do not come
            // back at the next load.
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

    /// <summary>
    /// Tells the compiler that the cache is set afterwards, which lets Orders return it as not
    /// null.
    /// </summary>
    [MemberNotNull(nameof(OrderIdsDict))]
    public static void Load()
    {
        // Replaces the cache, so changes that were not saved are lost.
        OrderIdsDict = new OrderIDs();
        var text = SettingsStore.GetString(KEY_ORDERID);
        OrderIdsDict.ReadXml(new StringReader(text));
        if (!OrderIdsDict.IsDamaged)
            return;
        OBDebug.LogError("cannot read some of the stored orders, they are moved to the setting " + DamagedKey);
        // Keeps the whole text, because the next Save overwrites the main setting with only the
        // orders that could be read. Later damage replaces this copy.
        SettingsStore.SetString(DamagedKey, text);
        SettingsStore.Save();
    }

    public static void Add(string OrderId, VerifyInfo RecipientData)
    {
        // The id takes exactly one line in the stored text. With "A\nB" the closing tag would be
        // at offset 14 instead of 13, and the order could not be read back.
        if (OrderId.AsSpan().ContainsAny('\r', '\n'))
        {
            OBDebug.LogError("cannot store an order: its number contains a line break");
            return;
        }
        OBDebug.Log($"OrderIdsStorage add: OrderId={OrderId} -{FormatOrder(RecipientData, '-')}");
        Orders[OrderId] = RecipientData;
    }

    public static void Del(string OrderId)
    {
        OBDebug.Log("OrderIdsStorage del: OrderId=" + OrderId);
        // An unknown id leaves only the log entry above.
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
        // A cache that was never loaded needs no clearing, since its setting is already gone.
        OrderIdsDict?.Clear();
    }

    public static void CheckOrders(Action<string, VerifyInfo>? handler)
    {
        // Loops over a copy, so that the handler can call Del or Add; changing the dictionary
        // while it is enumerated would throw.
        foreach (var (id, order) in Orders.Items.ToList())
            handler?.Invoke(id, order);
    }

    public static int OrdersCount() => Orders.Count;

    public static bool HasOrders() => Orders.Count > 0;

    public static VerifyInfo? GetOrderInfo(string orderId) => Orders.GetValue(orderId);

    /// <summary>Returns the first order in a state.</summary>
    public static void GetOrderInfo(out string orderId, out VerifyInfo? verifyInfo, int verifyState) =>
        (orderId, verifyInfo) = FindFirst(order => order.verifyState == verifyState);

    /// <summary>Returns the first order without a receipt.</summary>
    public static void GetOrderInfoWithEmptyData(out string orderId, out VerifyInfo? verifyInfo)
    {
        (orderId, verifyInfo) = FindFirst(static order => !order.HasReceipt);
        if (verifyInfo != null) OBDebug.Log("****** Get a NULLDATA Verify Info !!!!!!");
    }

    /// <summary>Returns the orders with a receipt.</summary>
    public static List<string> GetValidOrderInfo() =>
        [.. Orders.Items.Where(static order => order.Value.HasReceipt).Select(static order => order.Key)];

    /// <summary>
    /// Returns the cache's own dictionary, not a copy: changes to it bypass the check for line
    /// breaks in Add.
    /// </summary>
    public static OrderedDictionary<string, VerifyInfo> GetAllOrderInfo() => Orders.GetAllOrderInfo();

    /// <summary>Called by tests.</summary>
    internal static void ClearCache() => OrderIdsDict = null;

    /// <summary>
    /// Searches from the oldest order on. If none matches, the id is empty and the order null, so
    /// callers should test the order.
    /// </summary>
    private static (string, VerifyInfo?) FindFirst(Func<VerifyInfo, bool> isIt)
    {
        foreach (var (id, order) in Orders.Items)
            if (isIt(order))
                return (id, order);
        return ("", null);
    }

    /// <summary>
    /// Leaves the receipt and TransID out of the log. An order from CreateWithoutReceipt(6) gives
    /// "NULLDATA-NULLDATA-6-NULLDATA--1" with '-', where the last part is the state -1.
    /// </summary>
    private static string FormatOrder(VerifyInfo order, char between) =>
        string.Join(between, order.countryCode, order.currencyCode, order.money, order.verNum, order.verifyState);
}
