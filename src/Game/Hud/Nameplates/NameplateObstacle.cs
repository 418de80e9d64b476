using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A UI pane, window or button over the scene. Nameplates avoid it, and fold while their owners are behind it. Transparent panes
/// are ignored.</summary>
public sealed class NameplateObstacle : Behaviour
{
    /// <summary>Maximum number of panes that a nameplate can avoid one after another.</summary>
    private const int MaxPanes = 4;

    private static readonly Vector4 EmptyBox = new(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);

    private static readonly List<NameplateObstacle> Shown = [];

    private Vector4 _box;

    /// <summary>Updates the screen areas of all panes. Called once per frame before nameplates choose their places.</summary>
    internal static void UpdateAll(Camera screen)
    {
        foreach (var pane in Shown)
        {
            var widget = pane.GetComponent<UIWidget>()!;
            var corners = widget.worldCorners;
            // Some widgets are rotated, so the corners may be in any order.
            var one = screen.WorldToScreen(corners[0]);
            var other = screen.WorldToScreen(corners[2]);
            var low = Vector3.Min(one, other);
            var high = Vector3.Max(one, other);
            pane._box = widget.finalAlpha > 0 ? new Vector4(low.X, low.Y, high.X, high.Y) : EmptyBox;
        }
    }

    /// <summary>Whether a pane overlaps this area.</summary>
    /// <param name="box">Left, bottom, right and top in pixels.</param>
    internal static bool Overlaps(Vector4 box) => FindOverlapping(box) != null;

    /// <summary>Computes how far a nameplate has to move to be on the screen and beside all panes. Returns false if that is too far, or if
    /// the head itself is behind a pane.</summary>
    /// <param name="size">Distances from the head to the edges of the nameplate.</param>
    internal static bool TryAvoid(Vector2 headPosition, Vector4 size, Vector2 farthest, out Vector2 offset)
    {
        var area = size + new Vector4(headPosition, headPosition.X, headPosition.Y);
        offset = new(Enter(area.X, area.Z, Screen.WindowWidth), Enter(area.Y, area.W, Screen.WindowHeight));
        if (FindOverlapping(new Vector4(headPosition, headPosition.X, headPosition.Y)) != null)
            return false;
        for (var i = 0; i < MaxPanes; i++)
        {
            area = size + new Vector4(headPosition + offset, headPosition.X + offset.X, headPosition.Y + offset.Y);
            if (FindOverlapping(area) is not { _box: var paneBox })
                return Math.Abs(offset.X) <= farthest.X && Math.Abs(offset.Y) <= farthest.Y;
            var offsetX = Leave(area.X, area.Z, paneBox.X, paneBox.Z, Screen.WindowWidth);
            var offsetY = Leave(area.Y, area.W, paneBox.Y, paneBox.W, Screen.WindowHeight);
            offset += Math.Abs(offsetX) / farthest.X < Math.Abs(offsetY) / farthest.Y ? new(offsetX, 0) : new(0, offsetY);
        }
        return false;

        static float Enter(float low, float high, float end) => low < 0 ? -low : Math.Min(0, end - high);

        // Take the shorter way out that does not leave the screen.
        static float Leave(float low, float high, float from, float to, float end) =>
            from < high - low || to + high - low <= end && to - low < high - from ? to - low : from - high;
    }

    private static NameplateObstacle? FindOverlapping(Vector4 box)
    {
        foreach (var pane in Shown)
            if (box.X < pane._box.Z && box.Z > pane._box.X && box.Y < pane._box.W && box.W > pane._box.Y)
                return pane;
        return null;
    }

    protected override void OnEnabled() => Shown.Add(this);

    protected override void OnDisabled() => Shown.Remove(this);
}
