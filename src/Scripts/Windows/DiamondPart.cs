namespace Dawnmere.Scripts.Windows;

/// <summary>Shop for diamonds, opened beside the bag.</summary>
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

/// <summary>An offer of diamonds. They are free of charge here. No success message is shown until the server has added them.</summary>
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

    /// <summary>Disables the button while an order is in progress, because a second one would be ignored.</summary>
    private void SetWaiting(bool isWaiting)
    {
        BuyBtn.isEnabled = !isWaiting;
        Price.text = Global.GetLang(isWaiting ? "请稍候..." : "免费");
    }
}
