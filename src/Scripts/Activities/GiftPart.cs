using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Activities;

/// <summary>Window of the gifts for daily logins and for milestones, such as a level. One button claims all that are ready.</summary>
public sealed class GiftPart : DockedWindow
{
    /// <summary>The window has room for this many rows.</summary>
    private const int MaxMilestones = 6;

    public Repeater DailyGifts = null!, Milestones = null!;
    public GButton ClaimAllBtn = null!;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Redraw();
        GiftState.RequestState();
    }

    internal void Redraw()
    {
        var days = ConfigGift.DailySignGiftList ?? [];
        foreach (var (cell, day) in DailyGifts.Show<GiftRow>(days.Length).Zip(days))
            cell.Show(GiftKind.DailySignIn, day.day, string.Format(Global.GetLang("第{0}天"), day.day), [day.goodsData]);
        // Unclaimed gifts come first. The kinds take turns, so that a long list of one kind does not hide the others.
        var milestones = MilestoneGifts().GroupBy(static gift => gift.Kind)
            .SelectMany(static kind => kind.OrderBy(static gift => GiftState.IsClaimed(gift.Kind, gift.ID)).Index())
            .OrderBy(static gift => (GiftState.IsClaimed(gift.Item.Kind, gift.Item.ID), gift.Index)).Select(static gift => gift.Item)
            .Take(MaxMilestones).ToList();
        foreach (var (row, gift) in Milestones.Show<GiftRow>(milestones.Count).Zip(milestones))
            row.Show(gift.Kind, gift.ID, string.Format(Global.GetLang(gift.Name), gift.Needs), gift.Goods ?? []);
        ClaimAllBtn.isEnabled = GiftState.HasClaimable;
    }

    /// <summary>The gifts for milestones, in the order of the tables.</summary>
    private static IEnumerable<(GiftKind Kind, int ID, string Name, int Needs, GiftGoodData[]? Goods)> MilestoneGifts() =>
    [
        .. ConfigUpLevelGifts.UpLevelList.Select(static gift => (GiftKind.Level, gift.id, "达到{0}级", gift.level, gift.giftGoods)),
        .. (ConfigGift.ZhanLiGiftList ?? [])
            .Select(static gift => (GiftKind.CombatPower, gift.id, "战斗力达到{0}", gift.needZhanli, gift.gifts)),
        .. (ConfigGift.TotalSignGiftList ?? [])
            .Select(static gift => (GiftKind.TotalSignIns, gift.id, "领过{0}次每日礼物", gift.totalSignInCount, gift.gifts)),
        .. (ConfigGift.TotalLoginGiftList ?? []).Select(static gift =>
            (GiftKind.LoginDays, gift.id, "来过{0}天", gift.days, (GiftGoodData[]?)[.. gift.gifts ?? [], .. gift.equipGifts ?? []])),
    ];

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        ClaimAllBtn.OnClick = static _ => GiftState.ClaimAll();
    }
}

/// <summary>One gift: its title and items. It glows while it can be claimed and has a tick afterwards.</summary>
public sealed class GiftRow : Behaviour
{
    public UILabel Title = null!;
    public GoodsSlot[] Goods = [];
    public SceneObject ClaimableGlow = null!, ClaimedTick = null!;

    internal void Show(GiftKind kind, int id, string title, GiftGoodData[] goods)
    {
        var isClaimed = GiftState.IsClaimed(kind, id);
        var isClaimable = GiftState.IsClaimable(kind, id);
        Title.text = title;
        Title.color = (isClaimable, isClaimed) switch
        {
            (true, _) => TextColour.Good,
            (_, true) => TextColour.Muted,
            _ => TextColour.Plain,
        };
        for (var i = 0; i < Goods.Length; i++)
        {
            Goods[i].IsReadOnly = true;
            Goods[i].Host.SetActive(i < goods.Length);
            if (i < goods.Length) Goods[i].Show(new GoodsData { GoodsID = goods[i].goodID, GCount = goods[i].count });
        }
        ClaimableGlow.SetActive(isClaimable);
        ClaimedTick.SetActive(isClaimed);
    }
}
