using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Shop window, opened beside the bag. A right click in the bag sells an item.</summary>
public sealed class ShopPart : NpcWindow
{
    public UILabel Title = null!, Coins = null!, Hint = null!;
    public Repeater Cards = null!;

    /// <summary>Switches between the shop's goods and the items to buy back.</summary>
    public GButton BuyBackBtn = null!;

    /// <summary>Sells all gear that the hero no longer needs.</summary>
    public GButton SellOldGearBtn = null!;

    private List<NewMallVO> _offers = [];
    private long _coins;
    private bool _showsBuyBack;

    /// <summary>When the last item was bought back, the shop's goods take its place. Another click there is ignored until this
    /// time.</summary>
    private double _ignoresClicksUntil;

    internal void Sell(GoodsData item, int count) =>
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_NPC_SALEOUT, $"{Global.Data.roleData!.RoleID}:{Npc.ID}:{item.Id}:{count}",
            inWorld: true);

    /// <summary>Buys items. Asks first if the hero's class cannot use them.</summary>
    internal void Buy(NewMallVO offer, int count)
    {
        if (GameTime.RealTime < _ignoresClicksUntil)
            return;
        var goods = GoodsInfo.Parse(offer.GoodsID).GoodsID;
        if (ConfigGoods.GetGoodsXmlNodeByID(goods) is not { } row || Global.CanUseGoodsByOcc(row, hint: false))
        {
            SendOrder();
            return;
        }
        var question = string.Format(Global.GetLang("只有{0}能用{1}。还要买吗？"), Global.GetOccupationStr(row.ToOccupation),
            Global.GetLang(row.Title));
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("买"), question, (answer, _) =>
        {
            if (answer == 0) SendOrder();
        });

        void SendOrder() => base.SendOrder(goods, TCPGameServerCmds.CMD_SPR_NPC_BUY, $"{offer.ID}:{count}");
    }

    protected override void ShowNpc()
    {
        _showsBuyBack = false;
        _coins = Global.Data.roleData!.Money1;
        Title.text = Global.GetLang(Npc.SName);
        // Upgrades for the hero come first. The order stays the same while the window is open.
        _offers = [.. ConfigNewMall.Instance.Get(Global.SafeConvertToInt32(Npc.SaleID)).OrderByDescending(static offer =>
            ConfigGoods.GetGoodsXmlNodeByID(GoodsInfo.Parse(offer.GoodsID).GoodsID) is { } row && GearScore.IsUpgrade(row)
                ? row.ToLevel : -1)];
        UIManager.Instance.OpenUI(UIDefine.eBackPack, this);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        BuyBackBtn.OnClick = _ =>
        {
            _showsBuyBack = !_showsBuyBack;
            Redraw();
            Cards.ScrollToTop();
        };
        SellOldGearBtn.OnClick = _ =>
        {
            var oldGear = GearScore.FindOldGear();
            var price = oldGear.Sum(static item => GoodsInfo.SellPriceOf(ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)!, item.GCount));
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("卖出"),
                string.Format(Global.GetLang("卖掉{0}，换 {1} 金币？\n在店里还能买回来。"), string.Format(Global.GetLang("旧装备 ({0})"), oldGear.Count),
                    $"{price:N0}"), (answer, _) =>
            {
                if (answer == 0) oldGear.ForEach(item => Sell(item, item.GCount));
            });
        };
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private void Redraw()
    {
        var coins = Global.Data.roleData!.Money1;
        if (coins != _coins) KyAudioManager.Instance.PlaySound(coins < _coins ? "Trade_Buy" : "Trade_Sell");
        _coins = coins;
        Coins.text = $"{coins:N0}";
        var sold = GoodsInfo.FindSoldGoods();
        if (_showsBuyBack && sold.Count == 0)
        {
            _showsBuyBack = false;
            _ignoresClicksUntil = GameTime.RealTime + OrderInterval;
        }
        var oldGear = GearScore.FindOldGear().Count;
        SellOldGearBtn.Host.SetActive(oldGear > 0);
        SellOldGearBtn.Text = string.Format(Global.GetLang("卖旧装备 ({0})"), oldGear);
        Hint.Host.SetActive(sold.Count + oldGear == 0);
        BuyBackBtn.Host.SetActive(sold.Count > 0);
        BuyBackBtn.Text = _showsBuyBack ? Global.GetLang("看看你的货物") : string.Format(Global.GetLang("买回 ({0})"), sold.Count);
        var cards = Cards.Show<ShopCard>(_showsBuyBack ? sold.Count : _offers.Count);
        for (var i = 0; i < cards.Count; i++)
            if (_showsBuyBack) cards[i].Show(sold[i]);
            else cards[i].Show(_offers[i], this);
    }
}
