namespace Dawnmere.Scripts.Windows;

/// <summary>Diamonds, beside the bag where they arrive.</summary>
public sealed class DiamondPart : WorkWindow
{
    public UILabel Diamonds = null!;
    public Copies Cards = null!;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        var offers = ConfigChongZhi.ChongZhiDic?.Values.ToList() ?? [];
        var cards = Cards.Show<DiamondCard>(offers.Count);
        for (var i = 0; i < cards.Count; i++) cards[i].Show(offers[i]);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private void Redraw() => Diamonds.text = $"{Global.Data.roleData!.UserMoney:N0}";
}

/// <summary>So many diamonds. This shop asks no money for them, and nothing is told of success before the server has given them.</summary>
public sealed class DiamondCard : Behaviour
{
    public GButton Buy = null!;
    public UILabel Count = null!, Price = null!;

    internal void Show(ChongZhiVO offer)
    {
        (Count.text, Price.text) = ($"{offer.ZuanShi:N0}", Global.GetLang("免费"));
        Buy.OnClick = _ => PlatSDKMgr.Pay(offer.RMB, offer.productId, 0, null);
    }
}
