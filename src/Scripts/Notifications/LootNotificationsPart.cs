using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Shows above the menu what the hero has gained, and lets him wear at once what beats his gear.</summary>
public sealed class LootNotificationsPart : DefaultPanel
{
    /// <summary>In seconds. A key that comes sooner was meant for something else.</summary>
    private const double ReactionTime = 0.5;

    /// <summary>Who has not worn it after a minute does not want it now. It lies in the bag, with its dot.</summary>
    private const double OfferDuration = 60;

    private const double Duration = 4, FadeTime = 0.25;
    private const float RowSpacing = 64, BottomY = 32, BottomYAboveTutorial = 72, SlideSpeed = 14;

    /// <summary>As many as can be seen at once.</summary>
    public LootNotification[] Rows = [];

    /// <summary>From below: what is offered keeps its place; of the others the newest stands lowest.</summary>
    private readonly List<LootNotification> _shownRows = [];

    /// <summary>Better than his gear, but there was no room to offer it, too, or he cannot use it here.</summary>
    private readonly List<GoodVO> _pendingOffers = [];

    /// <summary>Offers stay for long, so they leave a newcomer's finger its place above the menu before it comes.</summary>
    private float _bottomY;

    public static void Notify(GoodVO row, int count) => UIManager.Instance.Execute<LootNotificationsPart>(panel => panel?.Add(row, count), openIfClosed: true);

    /// <summary>What has lain in the bag for a level that is reached now; after 0 all that is better than his gear and was not refused, for offers end
    /// with a log-out. A pet may have been sent home since it came.</summary>
    public static void OfferUnlockedGear(int level)
    {
        var better = GoodsInfo.SlotsOf(GoodsInfo.InBag).Select(static item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0)).OfType<GoodVO>()
            .Distinct().Where(goods => goods.ToLevel > level && !GoodsInfo.IsPet(goods) && IsBest(goods) && !LootNotification.WasDeclined(goods)).ToList();
        if (better.Count > 0) UIManager.Instance.Execute<LootNotificationsPart>(panel => panel?._pendingOffers.AddRange(better.Except(panel._pendingOffers)), openIfClosed: true);
    }

    /// <summary>Wears what has been offered for longest, if it is seen.</summary>
    public static void AcceptFirstOffer()
    {
        if (UIManager.Instance.TryGetUI<LootNotificationsPart>(out var panel) && panel.FirstOffer is { Host.ActiveInHierarchy: true } row && GameTime.RealTime >= row.ShownAt + ReactionTime)
            row.EquipBtn.Press();
    }

    public override void OpenSound()
    {
    }

    private LootNotification? FirstOffer => _shownRows.Find(static row => row.IsOffer);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_pendingOffers.Count > 0 && HasRoomForOffer && _pendingOffers.Find(IsUsableHere) is { } next)
        {
            _pendingOffers.Remove(next);
            if (IsBest(next)) Add(next, 0);
        }
        for (var i = _shownRows.Count - 1; i >= 0; i--)
        {
            var row = _shownRows[i];
            var now = GameTime.RealTime;
            if (row is { IsOffer: true, Row: { } offered } && !IsUsableHere(offered))
            {
                _pendingOffers.Add(offered);
                Remove(row);
                continue;
            }
            // Behind a question nobody sees it, nor while all words wait. Who fights has no time for what he has seen come.
            var isHidden = UIManager.Instance.HidesMessages;
            var isBeside = WindowDock.OccupiedSides.HasFlag(WindowDock.Side.Right);
            // In the bag he finds it too. Whoever talks to him has his ear first, and who is defeated can put on nothing.
            var waits = row.IsOffer && (isBeside || NpcDialog.IsOpen || Global.Data.GameScene?.Leader is { VLife: <= 0 });
            var hasNoTime = row.IsOffer && now > row.ShownAt + ReactionTime && Global.Data.GameScene?.Leader is not { FightState: <= 0 };
            if (isHidden || waits || hasNoTime || UIManager.Instance.HasOpenQuestion) row.ShownAt += GameTime.RealDelta;
            // What he has just put on goes though his hand is still there.
            if (row.ShownAt >= row.ReceivedAt && UIPointer.hoveredObject is { } under && under.Transform.IsBelow(row.Transform)) row.ShownAt = Math.Max(row.ShownAt, now - Duration / 2);
            var stay = row.IsOffer ? OfferDuration : Duration;
            if (row.IsDismissed || now >= row.ShownAt + stay)
            {
                Remove(row);
                continue;
            }
            row.SetNarrow(isBeside);
            row.KeyHint.SetActive(row == FirstOffer);
            row.Host.SetActive(!isHidden && !waits);
            row.Background.alpha = (float)Math.Clamp(Math.Min(now - row.ShownAt + FadeTime / 2, row.ShownAt + stay - now) / FadeTime, 0, 1);
            var at = row.Transform.LocalPosition;
            row.Transform.LocalPosition = at with { Y = at.Y + (_bottomY + i * RowSpacing - at.Y) * MathF.Min(1, GameTime.RealDelta * SlideSpeed) };
        }
    }

    /// <summary>What is worn by now, sold or beaten by something else is offered no longer.</summary>
    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ =>
        {
            foreach (var row in _shownRows.FindAll(static row => row is { IsOffer: true, Row: { } goods } && !IsBest(goods)))
            {
                var goods = row.Row!;
                Remove(row);
                // Not by him: the craftsman puts on what he has made of worn gear, and that is his answer.
                if (GameTime.RealTime < row.ReceivedAt + ReactionTime && GoodsInfo.EquipSlotOf(goods) is { } place && GoodsInfo.FindWorn(place)?.GoodsID == goods.ID) Add(goods, 1);
            }
        });
    }

    /// <summary>Above the finger's place there is one less: quests and the way out of a dungeon stay free.</summary>
    private int MaxRows => _bottomY == BottomYAboveTutorial ? Rows.Length - 1 : Rows.Length;

    /// <summary>What only comes by needs room, too.</summary>
    private bool HasRoomForOffer => _shownRows.Count(static row => row.IsOffer) < MaxRows - 1;

    private void Add(GoodVO goods, int count)
    {
        if (_shownRows.Count == 0) _bottomY = Tutorial.NeedsSpaceAboveMenu ? BottomYAboveTutorial : BottomY;
        var row = _shownRows.Find(row => row.Row == goods) ?? (_shownRows.Count < MaxRows ? Array.Find(Rows, row => !_shownRows.Contains(row)) : null)
            ?? _shownRows.FindLast(static row => !row.IsOffer);
        var isBest = IsBest(goods);
        var isKnown = row is { IsOffer: true } && row.Row == goods;
        // A mount comes once in a long while.
        var hasRoom = isKnown || GoodsInfo.EquipSlotOf(goods) == null || HasRoomForOffer;
        var isOffered = row != null && isBest && hasRoom && IsUsableHere(goods);
        _pendingOffers.Remove(goods);
        if (isBest && !isOffered) _pendingOffers.Add(goods);
        if (row == null)
            return;
        row.Show(goods, count, isOffered);
        if (!isKnown)
        {
            _shownRows.Remove(row);
            var place = _shownRows.FindLastIndex(static other => other.IsOffer) + 1;
            _shownRows.Insert(place, row);
            row.Transform.LocalPosition = row.Transform.LocalPosition with { Y = _bottomY + place * RowSpacing };
        }
        row.EquipBtn.OnClick = _ =>
        {
            // It keeps its place for a moment: whoever goes on to the next offer finds that where he has seen it.
            if (_shownRows.FindLastIndex(static other => other.IsOffer) > _shownRows.IndexOf(row))
            {
                row.Show(goods, 0, false);
                row.ShownAt -= Duration / 2;
            }
            else Remove(row);
            if (GearScore.FindUpgrade(goods) is { } better) GoodsInfo.UseOrEquip(better, goods);
        };
    }

    /// <summary>Nothing else in the bag would be better at its place, nor what he wears there. A mount has none: it is finer than the last that he rode.</summary>
    private static bool IsBest(GoodVO goods) => (GoodsInfo.EquipSlotOf(goods) is { } place ? GearScore.FindUpgrade(place) : GearScore.FindUpgrade(goods))?.GoodsID == goods.ID;

    /// <summary>Dungeons have mounts, and nobody can ride there.</summary>
    private static bool IsUsableHere(GoodVO goods) => !GoodsInfo.IsMount(goods) || Riding.CanRideHere;

    /// <summary>At once, though the pointer may rest on it.</summary>
    private void Remove(LootNotification row)
    {
        row.Clear();
        _shownRows.Remove(row);
    }
}
