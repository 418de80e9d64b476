namespace ZaVidaRideva.GameEngine.Logic;

// Items that expire, and cooldowns of items.
public static partial class Global
{
    private const int MillisecondsPerSecond = 1000;

    /// <summary>Cooldowns of items, by the id of their kind.</summary>
    public static readonly Dictionary<int, CoolDownItem> GoodsCoolDownDict = [];

    public static event EventHandler? NotifyGoodsAddCoolDown;

    public static bool IsTimeLimitGoods(GoodsData goods) => goods.Endtime > 0;

    public static bool IsGoodsTimeOver(GoodsData goods) =>
        IsTimeLimitGoods(goods) && GetOffsetSecond(GetCorrectDateTime()) >= goods.Endtime;

    /// <summary>Returns seconds since 11 November 2011, as in the expiry times of items.</summary>
    public static double GetOffsetSecond(DateTime time) => (time - ItemTimeEpoch).TotalSeconds;

    public static bool GoodsCoolDown(int goodsID) =>
        GetGoodsCooldown(goodsID) is { } item && item.StartTicks + item.CDTicks >= GetFangZhiJiaSuTime();

    public static CoolDownItem? GetGoodsCooldown(int goodsID) => GoodsCoolDownDict.GetValueOrDefault(goodsID);

    /// <summary>Starts a cooldown unless a longer one is running.</summary>
    public static void AddCoolDownItem(Dictionary<int, CoolDownItem> items, int id, long startTicks, long cdTicks)
    {
        if (!items.TryGetValue(id, out var item))
            items[id] = new CoolDownItem { ID = id, StartTicks = startTicks, CDTicks = cdTicks };
        else if (startTicks + cdTicks > item.StartTicks + item.CDTicks)
        {
            item.StartTicks = startTicks;
            item.CDTicks = cdTicks;
        }
    }

    /// <summary>Starts the cooldown of an item that was used, and the shared cooldown of the other items in its group.</summary>
    public static void AddGoodsCoolDown(int goodsID)
    {
        if (Data.roleData?.GoodsDataList is not { } bag || ConfigGoods.GetGoodsXmlNodeByID(goodsID) is not { CDTime: >= 1 } row)
            return;
        var now = GetFangZhiJiaSuTime();
        var length = row.CDTime * MillisecondsPerSecond;
        GoodsCoolDownDict[goodsID] = new CoolDownItem { ID = goodsID, StartTicks = now, CDTicks = length };
        if (row.ShareGroupID >= 1)
            foreach (var goods in bag)
                if (goods.Using < 1 && ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID)?.ShareGroupID == row.ShareGroupID)
                    AddCoolDownItem(GoodsCoolDownDict, goods.GoodsID, now, row.PubCDTime * MillisecondsPerSecond);
        NotifyGoodsAddCoolDown?.Invoke(null, EventArgs.Empty);
        UIEventCenter.Instance.Execute(EventType.AddGoodsCoolDown, goodsID, now, length);
    }
}
