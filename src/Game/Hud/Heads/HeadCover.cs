using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A pane of the home screen that one can see through: words over heads that would mix with its own fold while they are behind it.</summary>
public sealed class HeadCover : Behaviour
{
    private static readonly List<HeadCover> Shown = [];

    private Vector4 _box;

    /// <summary>Once a frame, before plates find their places.</summary>
    internal static void Look(Camera screen)
    {
        foreach (var cover in Shown)
        {
            var corners = cover.GetComponent<UIWidget>()!.worldCorners;
            var (low, high) = (screen.WorldToScreen(corners[0]), screen.WorldToScreen(corners[2]));
            cover._box = new Vector4(low.X, low.Y, high.X, high.Y);
        }
    }

    /// <param name="box">Left, bottom, right and top, in pixels.</param>
    internal static bool Hides(Vector4 box)
    {
        foreach (var cover in Shown)
            if (box.X < cover._box.Z && box.Z > cover._box.X && box.Y < cover._box.W && box.W > cover._box.Y)
                return true;
        return false;
    }

    protected override void OnEnabled() => Shown.Add(this);

    protected override void OnDisabled() => Shown.Remove(this);
}
