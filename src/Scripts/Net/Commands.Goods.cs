using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Net;

// What comes into the bag and leaves it.
internal static partial class Commands
{
    private const int Coins = 1, Diamonds = 40, BoundDiamonds = 50, Renown = (int)MoneyTypes.ShengWang;

    private static List<GoodsData> Bag => Role.GoodsDataList ??= [];

    /// <summary>The server gives first and takes the pack away then.</summary>
    private static bool IsPickingCoins => ObjectsManager.FindSprite($"GoodsPack{Global.Data.PickAutoID}") is GGoodsPack pack
        && Global.GetCategoriyByGoodsID(pack.GoodsID) == GGoodsPack.Coins;

    private static void AddGoods(AddGoodsData news)
    {
        // Half of a pile that was split is no news.
        if (news.newHint > 0 || !Bag.Exists(item => item.GoodsID == news.goodsID && item.Site == GoodsInfo.InBag)) RedDots.MarkUnseen(news.id);
        Bag.Add(new GoodsData
        {
            Id = news.id,
            GoodsID = news.goodsID,
            GCount = news.goodsNum,
            Binding = news.binding,
            BagIndex = news.bagIndex,
            Using = news.Using,
            Site = news.site,
            ExcellenceList = news.ExcellenceList,
            WhetherJianDing = news.WhetherJianDing
        });
        // Some come quietly: half of a pile that was split, or a prize while its wheel still turns.
        if (news.newHint > 0) ShowGain(news.goodsID, news.goodsNum);
        else RefreshGoods();
    }

    private static void UpdateGoods(SCModGoods news)
    {
        if (Bag.Find(item => item.Id == news.ID) is not { } item)
            return;
        if (news.NewHint > 0) ShowGain(item.GoodsID, news.Count - item.GCount);
        // What it was sold for before is no longer its price.
        item.GCount = news.Count;
        item.Using = news.IsUsing;
        item.Site = news.Site;
        item.BagIndex = news.BagIndex;
        item.SaleMoney1 = 0;
        if (news.Count <= 0) Bag.Remove(item);
        RefreshGoods();
    }

    private static void OnGoodsUsed(SC_SprUseGoods used)
    {
        if (Bag.Find(item => item.Id == used.DbId) is not { } item)
            return;
        // A film plays over him, or a second press has come before the first answer. That is no fault to be heard; but he has not drunk, and need not wait for his next potion.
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

    private static void OnGoodsMoved(Protocal_MoveGoods news)
    {
        if (news.ErrorCode != 0) ShowError(news.ErrorCode);
        else if (Bag.Find(item => item.Id == news.ID) is { } item)
        {
            // What lay there has taken the old place.
            if (Bag.Find(other => other != item && other.Using <= 0 && other.Site == news.ToSite && other.BagIndex == news.BagIndex) is { } other)
                (other.Site, other.BagIndex) = (item.Site, item.BagIndex);
            item.Site = news.ToSite;
            item.BagIndex = news.BagIndex;
            RefreshGoods();
        }
    }

    private static void OnEquipmentChanged(WearEquipData news, int worn)
    {
        if (news.ErrorCode != 0)
        {
            ShowError(news.ErrorCode);
            return;
        }
        var before = Bag.Find(item => item.Id == news.UnLoadID);
        var item = Bag.Find(item => item.Id == news.ID);
        if (before != null) (before.Using, before.BagIndex) = (0, news.UnLoadBagIndex);
        if (item != null)
        {
            item.Using = worn;
            if (worn == 0) item.BagIndex = news.UnLoadBagIndex;
        }
        // Nobody sees a ring: only the light of a set may come or go with it.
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
                // What lay on the ground tells its worth when it flies to the bag.
                if (money.Value > Role.Money1 && IsPickingCoins) GGoodsPack.SubYinLiang += money.Value - Role.Money1;
                else if (money.Value > Role.Money1) ShowMoneyGain("金币", money.Value - Role.Money1);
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

    /// <summary>Somebody has picked up what lay there.</summary>
    private static void RemoveLoot(int pack, int taker)
    {
        if (taker == Role.RoleID) (ObjectsManager.FindSprite($"GoodsPack{pack}") as GGoodsPack)?.PickUpGoodsPackByAnimation();
        Scene.ServerDelGoodsPack(pack, taker);
    }

    private static void ShowGain(int goods, int count)
    {
        if (count > 0 && ConfigGoods.GetGoodsXmlNodeByID(goods) is { } row) LootNotificationsPart.Notify(row, count);
        RefreshGoods();
    }

    private static void ShowMoneyGain(string name, long count)
    {
        var gold = new Color(1, 0.87f, 0.5f);
        if (GainInfoManager.Instance is { } gains) Global.ShowTextForExpOrGold(gold, gold, $"{Global.GetLang(name)} +{count:N0}", 0, gains.InitPosition1, 0, 0);
    }

    private static void RefreshGoods() => UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
}
