namespace Dawnmere.Widgets;

/// <summary>Where a sprite lies in its atlas, counted in units from the top left, and what keeps its size when it is stretched.</summary>
public sealed class UISpriteData
{
    public string name = "";
    public int x, y, width, height;
    public int borderLeft, borderRight, borderTop, borderBottom;

    public bool hasBorder => (borderLeft | borderRight | borderTop | borderBottom) != 0;

    /// <summary>Left, bottom, right and top.</summary>
    public Vector4 border => new(borderLeft, borderBottom, borderRight, borderTop);
}
