namespace Dawnmere.Game;

/// <summary>A cell of a way that was found, with what it cost to get there.</summary>
public struct PathFinderNode
{
    /// <summary>The cost up to here, and what the rest was thought to cost on top of it.</summary>
    public int F, G, H;

    public int X, Y;

    /// <summary>The cell one comes from; the first cell names itself.</summary>
    public int PX, PY;
}
