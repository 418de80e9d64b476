using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Talks;

/// <summary>What a villager sells, beside the bag. Goods are sold there by a click on them.</summary>
public sealed class ShopPart : VillagerWindow
{
    public UILabel Title = null!, Coins = null!;
    public Copies Cards = null!;

    private long _coins;

    internal void Sell(GoodsData item, int count) => Trade(TCPGameServerCmds.CMD_SPR_NPC_SALEOUT, item.Id, count);

    internal void Buy(NewMallVO offer, int count) => Trade(TCPGameServerCmds.CMD_SPR_NPC_BUY, offer.ID, count);

    protected override void Meet()
    {
        _coins = Global.Data.roleData!.Money1;
        Title.text = Global.GetLang(Villager.SName);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private void Redraw()
    {
        var (coins, offers) = (Global.Data.roleData!.Money1, ConfigNewMall.Instance.Get(Global.SafeConvertToInt32(Villager.SaleID)));
        if (coins != _coins) KyAudioManager.Instance.PlaySound(coins < _coins ? "Trade_Buy" : "Trade_Sell");
        _coins = coins;
        Coins.text = $"{coins:N0}";
        var cards = Cards.Show<ShopCard>(offers.Count);
        for (var i = 0; i < cards.Count; i++) cards[i].Show(offers[i], this);
    }

    private void Trade(TCPGameServerCmds command, long what, int count) =>
        GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{Villager.ID}:{what}:{count}", inWorld: true);
}
