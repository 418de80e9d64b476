using System.Collections;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Net;

// Items, money and loot.
internal static partial class ServerCommands
{
    private const int Coins = 1, Diamonds = 40, BoundDiamonds = 50, Renown = (int)MoneyTypes.ShengWang;

    /// <summary>In seconds: the sum is shown when no more coins have arrived for this time.</summary>
    private const double CoinGainInterval = 0.3;

    /// <summary>Coins that are not shown yet, and when the last of them arrived.</summary>
    private static (long Sum, double LastAt) _coinGain;

    private static List<GoodsData> Bag => Role.GoodsDataList ??= [];

    /// <summary>Whether the hero is picking up coins. The server adds the money before it removes the loot.</summary>
    private static bool IsPickingCoins => ObjectsManager.FindSprite($"GoodsPack{Global.Data.PickAutoID}") is GGoodsPack loot
        && Global.GetCategoriyByGoodsID(loot.GoodsID) == GGoodsPack.Coins;

    private static void AddGoods(AddGoodsData data)
    {
        if (Bag.Count >= GData.MaxObjectsOfOneKind)
            return;
        // The second half of a split stack is not new: the bag still contains the first.
        if (data.newHint > 0 || !Bag.Exists(item => item.GoodsID == data.goodsID && item.Site == GoodsInfo.InBag))
            RedDots.MarkUnseen(data.id);
        Bag.Add(new GoodsData
        {
            Id = data.id,
            GoodsID = data.goodsID,
            GCount = data.goodsNum,
            Binding = data.binding,
            BagIndex = data.bagIndex,
            Using = data.Using,
            Site = data.site,
            ExcellenceList = data.ExcellenceList,
            WhetherJianDing = data.WhetherJianDing
        });
        // No notice for split stacks, or for a prize while the wheel still turns.
        if (data.newHint > 0) ShowGain(data.goodsID, data.goodsNum);
        else RefreshGoods();
    }

    private static void UpdateGoods(SCModGoods data)
    {
        if (Bag.Find(item => item.Id == data.ID) is not { } item)
            return;
        if (data.NewHint > 0) ShowGain(item.GoodsID, data.Count - item.GCount);
        item.GCount = data.Count;
        item.Using = data.IsUsing;
        item.Site = data.Site;
        item.BagIndex = data.BagIndex;
        item.SaleMoney1 = 0; // the price of the old stack no longer applies
        if (data.Count <= 0) Bag.Remove(item);
        RefreshGoods();
    }

    private static void OnGoodsUsed(SC_SprUseGoods used)
    {
        if (Bag.Find(item => item.Id == used.DbId) is not { } item)
            return;
        // Refused because the item is on cooldown or a cutscene is playing. No error is shown, and the potion timers are reset, because the
        // hero has not drunk.
        if (used.Error == StdErrorCode.Error_Operation_Denied)
        {
            Global.Data.LastAddLifeTicks = 0;
            Global.Data.LastAddMagicTicks = 0;
            return;
        }
        if (used.Error != 0)
        {
            ShowError(used.Error);
            return;
        }
        Global.AddGoodsCoolDown(item.GoodsID);
        if (ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.Sound is { Length: > 0 } sound) KyAudioManager.Instance.PlaySound(sound);
        item.GCount = used.Cnt;
        if (used.Cnt <= 0) Bag.Remove(item);
        RefreshGoods();
    }

    private static void OnGoodsMoved(Protocal_MoveGoods data)
    {
        if (data.ErrorCode != 0) ShowError(data.ErrorCode);
        else if (Bag.Find(item => item.Id == data.ID) is { } item)
        {
            // If the slot was occupied, the two items swap places.
            if (Bag.Find(other => other != item && other.Using <= 0 && other.Site == data.ToSite
                && other.BagIndex == data.BagIndex) is { } other)
            {
                other.Site = item.Site;
                other.BagIndex = item.BagIndex;
            }
            item.Site = data.ToSite;
            item.BagIndex = data.BagIndex;
            RefreshGoods();
        }
    }

    private static void OnEquipmentChanged(WearEquipData data, bool isWorn)
    {
        if (data.ErrorCode != 0)
        {
            ShowError(data.ErrorCode);
            return;
        }
        var before = Bag.Find(item => item.Id == data.UnLoadID);
        var item = Bag.Find(item => item.Id == data.ID);
        if (before != null)
        {
            before.Using = 0;
            before.BagIndex = data.UnLoadBagIndex;
        }
        if (item != null)
        {
            item.Using = isWorn ? 1 : 0;
            if (!isWorn) item.BagIndex = data.UnLoadBagIndex;
        }
        // Items without a model can only change the effects of gear sets.
        if (HasModel(before) || HasModel(item)) Scene.ServerChangeCode(null);
        else Scene.Leader?.UpdateTaoZhuangEffects();
        RefreshGoods();
    }

    private static bool HasModel(GoodsData? item) => item != null && Global.GetGoods3DResNameByID(item.GoodsID).Length > 0;

    private static void ChangeMoney(SCPropertyChange money)
    {
        switch (money.MoneyType)
        {
            case Coins:
                // Coins from the ground show their amount when they reach the bag.
                if (money.Value > Role.Money1 && IsPickingCoins) GGoodsPack.SubYinLiang += money.Value - Role.Money1;
                else if (money.Value > Role.Money1) AddCoinGain(money.Value - Role.Money1);
                Role.Money1 = money.Value;
                break;
            case Diamonds:
                if (money.Value > Role.UserMoney) ShowMoneyGain("钻石", money.Value - Role.UserMoney);
                Role.UserMoney = (int)money.Value;
                break;
            case BoundDiamonds:
                Role.Gold = (int)money.Value;
                break;
            case Renown:
                var before = Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShengWang);
                if (money.Value > before) ShowMoneyGain("声望", money.Value - Math.Max(0, before));
                Role.RoleCommonUseIntPamams[(int)RoleCommonUseIntParamsIndexs.ShengWang] = (int)money.Value;
                break;
        }
        RefreshGoods();
    }

    /// <summary>Removes loot that no longer exists, with an animation if this player has picked it up.</summary>
    private static void RemoveLoot(int loot, int taker)
    {
        if (taker == Role.RoleID) (ObjectsManager.FindSprite($"GoodsPack{loot}") as GGoodsPack)?.PickUpGoodsPackByAnimation();
        Scene.ServerDelGoodsPack(loot, taker);
        // A teammate has taken the coins that the hero was going to pick up. What has arrived meanwhile is his share of other coins.
        if (GGoodsPack.SubYinLiang == 0 || IsPickingCoins)
            return;
        AddCoinGain(GGoodsPack.SubYinLiang);
        GGoodsPack.SubYinLiang = 0;
    }

    private static void ShowGain(int goods, int count)
    {
        if (count > 0 && ConfigGoods.GetGoodsXmlNodeByID(goods) is { } row) LootNotificationsPart.Notify(row, count);
        RefreshGoods();
    }

    /// <summary>Shows coins that arrive shortly after each other as one sum, because the server pays for each item of a sale.</summary>
    private static void AddCoinGain(long count)
    {
        // A sum that was never shown belongs to a world that the player has left.
        if (GameTime.RealTime > _coinGain.LastAt + 1) _coinGain.Sum = 0;
        var isFirst = _coinGain.Sum == 0;
        _coinGain = (_coinGain.Sum + count, GameTime.RealTime);
        if (isFirst) PlayZone.GlobalPlayZone!.StartTask(ShowSum());

        static IEnumerator ShowSum()
        {
            while (GameTime.RealTime < _coinGain.LastAt + CoinGainInterval) yield return null;
            ShowMoneyGain("金币", _coinGain.Sum);
            _coinGain.Sum = 0;
        }
    }

    private static void ShowMoneyGain(string name, long count)
    {
        var gold = new Color(1, 0.87f, 0.5f);
        if (GainInfoManager.Instance is { } gains)
            Global.ShowTextForExpOrGold(gold, gold, $"{Global.GetLang(name)} +{count:N0}", 0, gains.InitPosition1, 0, 0);
    }

    private static void RefreshGoods() => UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
}
