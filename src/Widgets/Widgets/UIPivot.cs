namespace Dawnmere.Widgets;

/// <summary>Which point of a widget stands at its object's place.</summary>
public enum UIPivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class UIPivots
{
    /// <summary>The point as fractions of width and height from the bottom left.</summary>
    public static Vector2 Offset(this UIPivot pivot) => new((int)pivot % 3 * 0.5f, 1 - (int)pivot / 3 * 0.5f);
}
