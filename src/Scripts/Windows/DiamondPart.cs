namespace Dawnmere.Scripts.Windows;

/// <summary>Diamonds, beside the bag where they arrive.</summary>
public sealed class DiamondPart : DockedWindow
{
    public UILabel Diamonds = null!;
    public Repeater Cards = null!;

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
    public GButton BuyBtn = null!;
    public UILabel Count = null!, Price = null!;

    internal void Show(ChongZhiVO offer)
    {
        Count.text = $"{offer.ZuanShi:N0}";
        SetWaiting(false);
        BuyBtn.OnClick = _ =>
        {
            SetWaiting(true);
            PlatSDKMgr.Pay(offer.RMB, offer.productId, 0, null);
        };
    }

    protected override void OnUpdate()
    {
        if (!BuyBtn.isEnabled && !Super.IsWaiting) SetWaiting(false);
    }

    /// <summary>One order goes after the other: a click in between would not count.</summary>
    private void SetWaiting(bool waits) => (BuyBtn.isEnabled, Price.text) = (!waits, Global.GetLang(waits ? "请稍候..." : "免费"));
}
