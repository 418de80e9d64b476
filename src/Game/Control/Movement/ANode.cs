namespace Dawnmere.Game;

/// <summary>A cell of a path.</summary>
public sealed class ANode(int x, int y)
{
    public int x = x, y = y;
    public int MapCode;
}
