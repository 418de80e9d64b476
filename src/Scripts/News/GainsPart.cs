using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.News;

/// <summary>Shows above the menu what the hero has gained, and lets him wear at once what beats his gear.</summary>
public sealed class GainsPart : DefaultPanel
{
    private const double Stay = 4, Fade = 0.25;
    private const float Step = 60, Lowest = 28, Speed = 14;

    /// <summary>As many as can be seen at once.</summary>
    public GainRow[] Rows = [];

    /// <summary>The newest stands lowest.</summary>
    private readonly List<GainRow> _order = [];

    public static bool AnyShown => UIManager.Instance.TryGetUI<GainsPart>(out var panel) && panel._order.Count > 0;

    public static void Tell(GoodVO row, int count) => UIManager.Instance.Execute<GainsPart>(panel => panel?.Add(row, count), openIfClosed: true);

    public override void OpenSound()
    {
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        for (var i = _order.Count - 1; i >= 0; i--)
        {
            var (row, now) = (_order[i], GameTime.RealTime);
            if (UIPointer.hoveredObject is { } under && under.Transform.IsBelow(row.Transform)) row.Since = Math.Max(row.Since, now - Stay / 2);
            if (now >= row.Since + Stay)
            {
                row.Forget();
                _order.RemoveAt(i);
                continue;
            }
            row.Ground.alpha = (float)Math.Clamp(Math.Min(now - row.Since + Fade / 2, row.Since + Stay - now) / Fade, 0, 1);
            var at = row.Transform.LocalPosition;
            row.Transform.LocalPosition = at with { Y = at.Y + (Lowest + i * Step - at.Y) * MathF.Min(1, GameTime.RealDelta * Speed) };
        }
    }

    private void Add(GoodVO goods, int count)
    {
        var row = _order.Find(row => row.Row == goods) ?? Rows.FirstOrDefault(row => !_order.Contains(row)) ?? _order[^1];
        if (row.Row != goods) row.Transform.LocalPosition = row.Transform.LocalPosition with { Y = Lowest };
        _order.Remove(row);
        _order.Insert(0, row);
        row.Show(goods, count, GoodsKind.IsBetter(goods));
        row.WearBtn.OnClick = _ =>
        {
            GoodsKind.Use(goods.ID);
            row.Since = 0;
        };
    }
}
