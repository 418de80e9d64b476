using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>What a villager sells, beside the bag. Goods are sold there by a click on them.</summary>
public sealed class ShopPart : NpcWindow
{
    public UILabel Title = null!, Coins = null!, Hint = null!;
    public Repeater Cards = null!;

    /// <summary>Between what is for sale and what was sold last.</summary>
    public GButton SoldBtn = null!;

    /// <summary>Sells all gear at once that the hero has no use for.</summary>
    public GButton SpareBtn = null!;

    private List<NewMallVO> _offers = [];
    private long _coins;
    private bool _showsSold;

    /// <summary>The last of what was sold is with the hero again, and the wares stand in its place. One more click there was not meant for them.</summary>
    private double _deafUntil;

    internal void Sell(GoodsData item, int count) =>
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_NPC_SALEOUT, $"{Global.Data.roleData!.RoleID}:{Villager.ID}:{item.Id}:{count}", inWorld: true);

    internal void Buy(NewMallVO offer, int count)
    {
        if (GameTime.RealTime >= _deafUntil) Order(GoodsKind.Read(offer.GoodsID).GoodsID, TCPGameServerCmds.CMD_SPR_NPC_BUY, $"{offer.ID}:{count}");
    }

    protected override void Meet()
    {
        _showsSold = false;
        _coins = Global.Data.roleData!.Money1;
        Title.text = Global.GetLang(Villager.SName);
        // What would make the hero stronger stands first, the best of it on top. It keeps its place while he buys.
        _offers = [.. ConfigNewMall.Instance.Get(Global.SafeConvertToInt32(Villager.SaleID)).OrderByDescending(static offer =>
            ConfigGoods.GetGoodsXmlNodeByID(GoodsKind.Read(offer.GoodsID).GoodsID) is { } row && GearScore.IsBetter(row) ? row.ToLevel : -1)];
        UIManager.Instance.OpenUI(UIDefine.eBackPack, this);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        SoldBtn.OnClick = _ =>
        {
            _showsSold = !_showsSold;
            Redraw();
            Cards.ShowFirst();
        };
        SpareBtn.OnClick = _ =>
        {
            var spare = GearScore.Spare();
            var price = spare.Sum(static item => GoodsKind.UsedPrice(ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)!, item.GCount));
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("卖出"),
                string.Format(Global.GetLang("卖掉{0}，换 {1} 金币？\n在店里还能买回来。"), string.Format(Global.GetLang("旧装备 ({0})"), spare.Count), $"{price:N0}"), (answer, _) =>
            {
                if (answer == 0) spare.ForEach(item => Sell(item, item.GCount));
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
        var sold = GoodsKind.LastSold();
        if (_showsSold && sold.Count == 0) (_showsSold, _deafUntil) = (false, GameTime.RealTime + Again);
        var spare = GearScore.Spare().Count;
        SpareBtn.Host.SetActive(spare > 0);
        SpareBtn.Text = string.Format(Global.GetLang("卖旧装备 ({0})"), spare);
        Hint.Host.SetActive(sold.Count + spare == 0);
        SoldBtn.Host.SetActive(sold.Count > 0);
        SoldBtn.Text = _showsSold ? Global.GetLang("看看你的货物") : string.Format(Global.GetLang("买回 ({0})"), sold.Count);
        var cards = Cards.Show<ShopCard>(_showsSold ? sold.Count : _offers.Count);
        for (var i = 0; i < cards.Count; i++)
            if (_showsSold) cards[i].Show(sold[i]);
            else cards[i].Show(_offers[i], this);
    }
}
