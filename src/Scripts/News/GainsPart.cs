using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.News;

/// <summary>Shows above the menu what the hero has gained, and lets him wear at once what beats his gear.</summary>
public sealed class GainsPart : DefaultPanel
{
    private const double Stay = 4, Offered = 20, Fade = 0.25;
    private const float Step = 68, Lowest = 32, AboveGuide = 128, Speed = 14;

    /// <summary>As many as can be seen at once.</summary>
    public GainRow[] Rows = [];

    /// <summary>The newest stands lowest.</summary>
    private readonly List<GainRow> _order = [];

    public static bool AnyShown => UIManager.Instance.TryGetUI<GainsPart>(out var panel) && panel._order.Exists(static row => GameTime.RealTime < row.Since + Stay);

    public static void Tell(GoodVO row, int count) => UIManager.Instance.Execute<GainsPart>(panel => panel?.Add(row, count), openIfClosed: true);

    public override void OpenSound()
    {
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var lowest = UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide) ? AboveGuide : Lowest;
        for (var i = _order.Count - 1; i >= 0; i--)
        {
            var (row, now) = (_order[i], GameTime.RealTime);
            // Behind a question nobody sees it.
            if (UIManager.Instance.AsksSomething) row.Since += GameTime.RealDelta;
            if (UIPointer.hoveredObject is { } under && under.Transform.IsBelow(row.Transform)) row.Since = Math.Max(row.Since, now - Stay / 2);
            var stay = row.IsOffer ? Offered : Stay;
            if (row.IsSeen || now >= row.Since + stay)
            {
                End(row);
                continue;
            }
            row.Ground.alpha = (float)Math.Clamp(Math.Min(now - row.Since + Fade / 2, row.Since + stay - now) / Fade, 0, 1);
            var at = row.Transform.LocalPosition;
            row.Transform.LocalPosition = at with { Y = at.Y + (lowest + i * Step - at.Y) * MathF.Min(1, GameTime.RealDelta * Speed) };
        }
    }

    /// <summary>What is worn by now, sold or beaten by something else is offered no longer.</summary>
    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ =>
        {
            _order.FindAll(static row => row is { IsOffer: true, Row: { } goods } && GoodsKind.FindBetter(goods) == null).ForEach(End);
        });
    }

    private void Add(GoodVO goods, int count)
    {
        var row = _order.Find(row => row.Row == goods) ?? Rows.FirstOrDefault(row => !_order.Contains(row)) ?? _order[^1];
        if (row.Row != goods) row.Transform.LocalPosition = row.Transform.LocalPosition with { Y = Lowest };
        _order.Remove(row);
        _order.Insert(0, row);
        row.Show(goods, count, GoodsKind.FindBetter(goods) != null);
        row.WearBtn.OnClick = _ =>
        {
            if (GoodsKind.FindBetter(goods) is { } better) GoodsKind.Do(better, goods);
            End(row);
        };
    }

    /// <summary>At once, though the pointer may rest on it.</summary>
    private void End(GainRow row)
    {
        row.Forget();
        _order.Remove(row);
    }
}
