namespace Dawnmere.Widgets;

/// <summary>The point of a widget that is at the position of its object.</summary>
public enum UIPivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class UIPivots
{
    /// <summary>Returns the point as fractions of width and height, from the bottom left.</summary>
    public static Vector2 Offset(this UIPivot pivot) => new((int)pivot % 3 * 0.5f, 1 - (int)pivot / 3 * 0.5f);
}
