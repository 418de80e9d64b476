using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Shows above the menu what the hero has gained, and lets him wear at once what beats his gear.</summary>
public sealed class LootNotificationsPart : DefaultPanel
{
    /// <summary>In seconds. A key that comes sooner was meant for something else.</summary>
    private const double TimeToSee = 0.5;

    /// <summary>Who has not worn it after a minute does not want it now. It lies in the bag, with its dot.</summary>
    private const double Offered = 60;

    private const double Stay = 4, Fade = 0.25;
    private const float Step = 64, Lowest = 32, AboveGuide = 72, Speed = 14;

    /// <summary>As many as can be seen at once.</summary>
    public LootNotification[] Rows = [];

    /// <summary>From below: what is offered keeps its place; of the others the newest stands lowest.</summary>
    private readonly List<LootNotification> _order = [];

    /// <summary>Better than his gear, but there was no room to offer it, too, or he cannot use it here.</summary>
    private readonly List<GoodVO> _later = [];

    /// <summary>Offers stay for long, so they leave a newcomer's finger its place above the menu before it comes.</summary>
    private float _lowest;

    public static void Tell(GoodVO row, int count) => UIManager.Instance.Execute<LootNotificationsPart>(panel => panel?.Add(row, count), openIfClosed: true);

    /// <summary>What has lain in the bag for a level that is reached now; after 0 all that is better than his gear and was not refused, for offers end
    /// with a log-out. A pet may have been sent home since it came.</summary>
    public static void OfferSince(int level)
    {
        var better = GoodsKind.In(GoodsKind.Carried).Select(static item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0)).OfType<GoodVO>()
            .Distinct().Where(goods => goods.ToLevel > level && !GoodsKind.IsPet(goods) && IsBest(goods) && !LootNotification.WasRefused(goods)).ToList();
        if (better.Count > 0) UIManager.Instance.Execute<LootNotificationsPart>(panel => panel?._later.AddRange(better.Except(panel._later)), openIfClosed: true);
    }

    /// <summary>Wears what has been offered for longest, if it is seen.</summary>
    public static void Accept()
    {
        if (UIManager.Instance.TryGetUI<LootNotificationsPart>(out var panel) && panel.First is { Host.ActiveInHierarchy: true } row && GameTime.RealTime >= row.Since + TimeToSee)
            row.WearBtn.Press();
    }

    public override void OpenSound()
    {
    }

    private LootNotification? First => _order.Find(static row => row.IsOffer);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_later.Count > 0 && HasRoomForOffer && _later.Find(IsOfUseHere) is { } next)
        {
            _later.Remove(next);
            if (IsBest(next)) Add(next, 0);
        }
        for (var i = _order.Count - 1; i >= 0; i--)
        {
            var row = _order[i];
            var now = GameTime.RealTime;
            if (row is { IsOffer: true, Row: { } offered } && !IsOfUseHere(offered))
            {
                _later.Add(offered);
                End(row);
                continue;
            }
            // Behind a question nobody sees it, nor while all words wait. Who fights has no time for what he has seen come.
            var isHidden = UIManager.Instance.HidesMessages;
            var isBeside = WindowDock.Taken.HasFlag(WindowDock.Side.Right);
            // In the bag he finds it too. Whoever talks to him has his ear first, and who is defeated can put on nothing.
            var waits = row.IsOffer && (isBeside || NpcDialog.IsOpen || Global.Data.GameScene?.Leader is { VLife: <= 0 });
            var hasNoTime = row.IsOffer && now > row.Since + TimeToSee && Global.Data.GameScene?.Leader is not { FightState: <= 0 };
            if (isHidden || waits || hasNoTime || UIManager.Instance.HasOpenQuestion) row.Since += GameTime.RealDelta;
            // What he has just put on goes though his hand is still there.
            if (row.Since >= row.Came && UIPointer.hoveredObject is { } under && under.Transform.IsBelow(row.Transform)) row.Since = Math.Max(row.Since, now - Stay / 2);
            var stay = row.IsOffer ? Offered : Stay;
            if (row.IsSeen || now >= row.Since + stay)
            {
                End(row);
                continue;
            }
            row.Fit(isBeside);
            row.KeyPlate.SetActive(row == First);
            row.Host.SetActive(!isHidden && !waits);
            row.Ground.alpha = (float)Math.Clamp(Math.Min(now - row.Since + Fade / 2, row.Since + stay - now) / Fade, 0, 1);
            var at = row.Transform.LocalPosition;
            row.Transform.LocalPosition = at with { Y = at.Y + (_lowest + i * Step - at.Y) * MathF.Min(1, GameTime.RealDelta * Speed) };
        }
    }

    /// <summary>What is worn by now, sold or beaten by something else is offered no longer.</summary>
    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ =>
        {
            foreach (var row in _order.FindAll(static row => row is { IsOffer: true, Row: { } goods } && !IsBest(goods)))
            {
                var goods = row.Row!;
                End(row);
                // Not by him: the craftsman puts on what he has made of worn gear, and that is his answer.
                if (GameTime.RealTime < row.Came + TimeToSee && GoodsKind.PlaceOf(goods) is { } place && GoodsKind.WornAt(place)?.GoodsID == goods.ID) Add(goods, 1);
            }
        });
    }

    /// <summary>Above the finger's place there is one less: quests and the way out of a dungeon stay free.</summary>
    private int Room => _lowest == AboveGuide ? Rows.Length - 1 : Rows.Length;

    /// <summary>What only comes by needs room, too.</summary>
    private bool HasRoomForOffer => _order.Count(static row => row.IsOffer) < Room - 1;

    private void Add(GoodVO goods, int count)
    {
        if (_order.Count == 0) _lowest = Tutorial.NeedsMenu ? AboveGuide : Lowest;
        var row = _order.Find(row => row.Row == goods) ?? (_order.Count < Room ? Array.Find(Rows, row => !_order.Contains(row)) : null)
            ?? _order.FindLast(static row => !row.IsOffer);
        var isBest = IsBest(goods);
        var isKnown = row is { IsOffer: true } && row.Row == goods;
        // A mount comes once in a long while.
        var hasRoom = isKnown || GoodsKind.PlaceOf(goods) == null || HasRoomForOffer;
        var isOffered = row != null && isBest && hasRoom && IsOfUseHere(goods);
        _later.Remove(goods);
        if (isBest && !isOffered) _later.Add(goods);
        if (row == null)
            return;
        row.Show(goods, count, isOffered);
        if (!isKnown)
        {
            _order.Remove(row);
            var place = _order.FindLastIndex(static other => other.IsOffer) + 1;
            _order.Insert(place, row);
            row.Transform.LocalPosition = row.Transform.LocalPosition with { Y = _lowest + place * Step };
        }
        row.WearBtn.OnClick = _ =>
        {
            // It keeps its place for a moment: whoever goes on to the next offer finds that where he has seen it.
            if (_order.FindLastIndex(static other => other.IsOffer) > _order.IndexOf(row))
            {
                row.Show(goods, 0, false);
                row.Since -= Stay / 2;
            }
            else End(row);
            if (GearScore.FindBetter(goods) is { } better) GoodsKind.Do(better, goods);
        };
    }

    /// <summary>Nothing else in the bag would be better at its place, nor what he wears there. A mount has none: it is finer than the last that he rode.</summary>
    private static bool IsBest(GoodVO goods) => (GoodsKind.PlaceOf(goods) is { } place ? GearScore.FindBetter(place) : GearScore.FindBetter(goods))?.GoodsID == goods.ID;

    /// <summary>Dungeons have mounts, and nobody can ride there.</summary>
    private static bool IsOfUseHere(GoodVO goods) => !GoodsKind.IsMount(goods) || Riding.CanRideHere;

    /// <summary>At once, though the pointer may rest on it.</summary>
    private void End(LootNotification row)
    {
        row.Forget();
        _order.Remove(row);
    }
}
