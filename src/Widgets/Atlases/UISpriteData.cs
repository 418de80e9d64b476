namespace Dawnmere.Widgets;

/// <summary>Where a sprite lies in its atlas, counted in units from the top left, and what keeps its size when it is stretched.</summary>
public sealed class UISpriteData
{
    public string name = "";
    public int x, y, width, height;
    public int borderLeft, borderRight, borderTop, borderBottom;

    /// <summary>What was clear around the picture and was cut off in the atlas.</summary>
    public int paddingLeft, paddingRight, paddingTop, paddingBottom;

    public bool hasBorder => (borderLeft | borderRight | borderTop | borderBottom) != 0;

    /// <summary>Left, bottom, right and top.</summary>
    public Vector4 border => new(borderLeft, borderBottom, borderRight, borderTop);

    internal int FullWidth => paddingLeft + width + paddingRight;

    internal int FullHeight => paddingTop + height + paddingBottom;

    /// <summary>Where the picture stands when it and what was cut off fill this place.</summary>
    internal Vector4 Inside(Vector4 place)
    {
        var x = (place.Z - place.X) / Math.Max(1, FullWidth);
        var y = (place.W - place.Y) / Math.Max(1, FullHeight);
        return new Vector4(place.X + paddingLeft * x, place.Y + paddingBottom * y, place.Z - paddingRight * x, place.W - paddingTop * y);
    }
}
