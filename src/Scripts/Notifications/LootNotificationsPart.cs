using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Lists new items above the menu, and offers to equip those that are better than the hero's gear.</summary>
public sealed class LootNotificationsPart : DefaultPanel
{
    /// <summary>In seconds: an offer must be visible for this time before the key accepts it.</summary>
    private const double ReactionTime = 0.5;

    /// <summary>In seconds. After that the offer disappears, and the item stays in the bag.</summary>
    private const double OfferDuration = 60;

    private const double Duration = 4, FadeTime = 0.25;
    private const float RowSpacing = 64, BottomY = 26, BottomYAboveTutorial = 72, SlideSpeed = 14;

    /// <summary>Rows for the notifications. No more than these are visible at a time.</summary>
    public LootNotification[] Rows = [];

    /// <summary>From bottom to top: first the offers in fixed order, then the other items, newest first.</summary>
    private readonly List<LootNotification> _shownRows = [];

    /// <summary>Items to offer as soon as there is room and the hero can use them on the map.</summary>
    private readonly List<GoodVO> _pendingOffers = [];

    /// <summary>Height of the lowest row. Raised for new players, because the tutorial needs space above the menu.</summary>
    private float _bottomY;

    public static void Notify(GoodVO row, int count) =>
        UIManager.Instance.Execute<LootNotificationsPart>(panel => panel?.Add(row, count), openIfClosed: true);

    /// <summary>Offers items in the bag that the hero can equip since his last level.</summary>
    /// <param name="level">The previous level; 0 after the login, to offer everything again that was not declined.</param>
    public static void OfferUnlockedGear(int level)
    {
        var better = GoodsInfo.SlotsOf(GoodsInfo.InBag)
            .Select(static item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0)).OfType<GoodVO>()
            .Distinct().Where(goods => goods.ToLevel > level && !GoodsInfo.IsPet(goods) && IsBest(goods)
                && !LootNotification.WasDeclined(goods)).ToList();
        if (better.Count > 0)
            UIManager.Instance.Execute<LootNotificationsPart>(panel => panel?._pendingOffers.AddRange(better.Except(panel._pendingOffers)),
                openIfClosed: true);
    }

    /// <summary>Equips the item that was offered first, if the player has had time to see it.</summary>
    public static void AcceptFirstOffer()
    {
        if (UIManager.Instance.TryGetUI<LootNotificationsPart>(out var panel) && panel.FirstOffer is { Host.ActiveInHierarchy: true } row
            && GameTime.RealTime >= row.ShownAt + ReactionTime)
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
        for (var i = _shownRows.Count - 1; i >= 0; i--) UpdateRow(_shownRows[i], i);
    }

    private void UpdateRow(LootNotification row, int index)
    {
        if (row is { IsOffer: true, Row: { } offered } && !IsUsableHere(offered))
        {
            _pendingOffers.Add(offered);
            Remove(row);
            return;
        }
        var isHidden = UIManager.Instance.HidesMessages;
        var isBesideWindow = WindowDock.OccupiedSides.HasFlag(WindowDock.Side.Right);
        // Hide offers while a window is open on the right, during dialogs, and while the hero is dead.
        var isOfferHidden = row.IsOffer && (isBesideWindow || NpcDialog.IsOpen || Global.Data.GameScene?.Leader is { VLife: <= 0 });
        ExtendDisplayTime(row, isHidden || isOfferHidden);
        var now = GameTime.RealTime;
        var end = row.ShownAt + (row.IsOffer ? OfferDuration : Duration);
        if (row.IsDismissed || now >= end)
        {
            Remove(row);
            return;
        }
        row.SetNarrow(isBesideWindow);
        row.KeyHint.SetActive(row == FirstOffer);
        row.Host.SetActive(!isHidden && !isOfferHidden);
        row.Background.alpha = (float)Math.Clamp(Math.Min(now - row.ShownAt + FadeTime / 2, end - now) / FadeTime, 0, 1);
        var position = row.Transform.LocalPosition;
        var distance = _bottomY + index * RowSpacing - position.Y;
        row.Transform.LocalPosition = position with { Y = position.Y + distance * MathF.Min(1, GameTime.RealDelta * SlideSpeed) };
    }

    /// <summary>Stops the display time while the player cannot read the notification or points at it. For offers it also stops in combat,
    /// once they were seen.</summary>
    private static void ExtendDisplayTime(LootNotification row, bool isHidden)
    {
        var now = GameTime.RealTime;
        var isInCombat = row.IsOffer && now > row.ShownAt + ReactionTime && Global.Data.GameScene?.Leader is not { FightState: <= 0 };
        if (isHidden || isInCombat || UIManager.Instance.HasOpenQuestion) row.ShownAt += GameTime.RealDelta;
        // An item that was just equipped disappears even if the pointer is still on it.
        var mayBeHeld = row.ShownAt >= row.ReceivedAt;
        var isHovered = UIPointer.hoveredObject is { } hovered && hovered.Transform.IsBelow(row.Transform);
        if (mayBeHeld && isHovered) row.ShownAt = Math.Max(row.ShownAt, now - Duration / 2);
    }

    /// <summary>Withdraws offers that no longer apply, because the item was equipped or sold or a better one was found.</summary>
    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ =>
        {
            foreach (var row in _shownRows.FindAll(static row => row is { IsOffer: true, Row: { } goods } && !IsBest(goods)))
            {
                var goods = row.Row!;
                Remove(row);
                // A craftsman equips an upgraded item at once. Show it as a normal notification, so that the player sees what he got.
                var isNew = GameTime.RealTime < row.ReceivedAt + ReactionTime;
                if (isNew && GoodsInfo.FindWorn(GoodsInfo.EquipSlotOf(goods))?.GoodsID == goods.ID) Add(goods, 1);
            }
        });
    }

    /// <summary>With the tutorial below there is room for one row less.</summary>
    private int MaxRows => _bottomY == BottomYAboveTutorial ? Rows.Length - 1 : Rows.Length;

    /// <summary>Keeps one row free for items that are not offered.</summary>
    private bool HasRoomForOffer => _shownRows.Count(static row => row.IsOffer) < MaxRows - 1;

    /// <summary>Returns the row that shows this item, else a free one, else the oldest that is no offer; null if all are offers.</summary>
    private LootNotification? FindRowFor(GoodVO goods)
    {
        if (_shownRows.Find(row => row.Row == goods) is { } sameItem)
            return sameItem;
        var freeRow = _shownRows.Count < MaxRows ? Array.Find(Rows, row => !_shownRows.Contains(row)) : null;
        return freeRow ?? _shownRows.FindLast(static row => !row.IsOffer);
    }

    private void Add(GoodVO goods, int count)
    {
        if (_shownRows.Count == 0) _bottomY = Tutorial.NeedsSpaceAboveMenu ? BottomYAboveTutorial : BottomY;
        var row = FindRowFor(goods);
        var isBest = IsBest(goods);
        var isKnown = row is { IsOffer: true } && row.Row == goods;
        // Mounts and pets are rare, so they always get a row.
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
            var index = _shownRows.FindLastIndex(static other => other.IsOffer) + 1;
            _shownRows.Insert(index, row);
            row.Transform.LocalPosition = row.Transform.LocalPosition with { Y = _bottomY + index * RowSpacing };
        }
        row.EquipBtn.OnClick = _ =>
        {
            // If there are more offers above, keep the row for a moment, so that the next offer does not move under the pointer.
            if (_shownRows.FindLastIndex(static other => other.IsOffer) > _shownRows.IndexOf(row))
            {
                row.Show(goods, 0, false);
                row.ShownAt -= Duration / 2;
            }
            else Remove(row);
            if (GearScore.FindUpgrade(goods) is { } better) GoodsInfo.UseOrEquip(better, goods);
        };
    }

    /// <summary>Whether this is the best item for its slot, compared with the bag and the hero's gear. A mount has to be better than the
    /// last one that he rode.</summary>
    private static bool IsBest(GoodVO goods)
    {
        var upgrade = GoodsInfo.EquipSlotOf(goods) is { } equipSlot ? GearScore.FindUpgrade(equipSlot) : GearScore.FindUpgrade(goods);
        return upgrade?.GoodsID == goods.ID;
    }

    /// <summary>Mounts cannot be used on some maps, such as dungeons.</summary>
    private static bool IsUsableHere(GoodVO goods) => !GoodsInfo.IsMount(goods) || Riding.CanRideHere;

    /// <summary>Removes the row at once, even if the pointer is on it.</summary>
    private void Remove(LootNotification row)
    {
        row.Clear();
        _shownRows.Remove(row);
    }
}
