using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A pane, window or button before the scene: words over heads stand beside it, and fold while their owners are behind it. One that cannot be
/// seen is in nobody's way.</summary>
public sealed class NameplateObstacle : Behaviour
{
    /// <summary>As many panes as words may have to pass.</summary>
    private const int MaxPanes = 4;

    private static readonly Vector4 EmptyBox = new(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);

    private static readonly List<NameplateObstacle> Shown = [];

    private Vector4 _box;

    /// <summary>Once a frame, before plates find their places.</summary>
    internal static void UpdateAll(Camera screen)
    {
        foreach (var cover in Shown)
        {
            var pane = cover.GetComponent<UIWidget>()!;
            var corners = pane.worldCorners;
            // The picture of a finger may be turned.
            var one = screen.WorldToScreen(corners[0]);
            var other = screen.WorldToScreen(corners[2]);
            var low = Vector3.Min(one, other);
            var high = Vector3.Max(one, other);
            cover._box = pane.finalAlpha > 0 ? new Vector4(low.X, low.Y, high.X, high.Y) : EmptyBox;
        }
    }

    /// <param name="box">Left, bottom, right and top, in pixels.</param>
    internal static bool Overlaps(Vector4 box) => FindOverlapping(box) != null;

    /// <summary>How far words have to step aside so that all of them are on the picture and before no pane. False when that is too far, or their owner is behind one.</summary>
    /// <param name="size">How far they reach from his head.</param>
    internal static bool TryAvoid(Vector2 head, Vector4 size, Vector2 farthest, out Vector2 aside)
    {
        var at = size + new Vector4(head, head.X, head.Y);
        aside = new(Enter(at.X, at.Z, Screen.WindowWidth), Enter(at.Y, at.W, Screen.WindowHeight));
        if (FindOverlapping(new Vector4(head, head.X, head.Y)) != null)
            return false;
        for (var i = 0; i < MaxPanes; i++)
        {
            at = size + new Vector4(head + aside, head.X + aside.X, head.Y + aside.Y);
            if (FindOverlapping(at) is not { _box: var pane })
                return Math.Abs(aside.X) <= farthest.X && Math.Abs(aside.Y) <= farthest.Y;
            var across = Leave(at.X, at.Z, pane.X, pane.Z, Screen.WindowWidth);
            var along = Leave(at.Y, at.W, pane.Y, pane.W, Screen.WindowHeight);
            aside += Math.Abs(across) / farthest.X < Math.Abs(along) / farthest.Y ? new(across, 0) : new(0, along);
        }
        return false;

        static float Enter(float low, float high, float end) => low < 0 ? -low : Math.Min(0, end - high);

        // The shorter way out that does not lead beyond the picture.
        static float Leave(float low, float high, float from, float to, float end) =>
            from < high - low || to + high - low <= end && to - low < high - from ? to - low : from - high;
    }

    private static NameplateObstacle? FindOverlapping(Vector4 box)
    {
        foreach (var cover in Shown)
            if (box.X < cover._box.Z && box.Z > cover._box.X && box.Y < cover._box.W && box.W > cover._box.Y)
                return cover;
        return null;
    }

    protected override void OnEnabled() => Shown.Add(this);

    protected override void OnDisabled() => Shown.Remove(this);
}
