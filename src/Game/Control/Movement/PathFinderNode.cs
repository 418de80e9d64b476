namespace Dawnmere.Game;

/// <summary>A cell of a path that was found, with its cost.</summary>
public struct PathFinderNode
{
    /// <summary>Estimated total cost, cost up to this cell, and an unused value.</summary>
    public int F, G, H;

    public int X, Y;

    /// <summary>The previous cell. For the first cell this is the cell itself.</summary>
    public int PX, PY;
}
