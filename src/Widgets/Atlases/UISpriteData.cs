namespace Dawnmere.Widgets;

/// <summary>Position of a sprite in its atlas, in units from the top left, and the borders that are not stretched.</summary>
public sealed class UISpriteData
{
    public string name = "";
    public int x, y, width, height;
    public int borderLeft, borderRight, borderTop, borderBottom;

    /// <summary>Width of the transparent margins that were cut off when the sprite was packed.</summary>
    public int paddingLeft, paddingRight, paddingTop, paddingBottom;

    public bool hasBorder => (borderLeft | borderRight | borderTop | borderBottom) != 0;

    /// <summary>Left, bottom, right and top.</summary>
    public Vector4 border => new(borderLeft, borderBottom, borderRight, borderTop);

    internal int FullWidth => paddingLeft + width + paddingRight;

    internal int FullHeight => paddingTop + height + paddingBottom;

    /// <summary>Returns where to draw the sprite so that, with its cut-off margins, it fills a rectangle.</summary>
    internal Vector4 Inside(Vector4 place)
    {
        var x = (place.Z - place.X) / Math.Max(1, FullWidth);
        var y = (place.W - place.Y) / Math.Max(1, FullHeight);
        return new Vector4(place.X + paddingLeft * x, place.Y + paddingBottom * y, place.Z - paddingRight * x, place.W - paddingTop * y);
    }
}
