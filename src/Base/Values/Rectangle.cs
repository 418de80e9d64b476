namespace ZaVidaRideva.Drawing;

/// <summary>An integer rectangle. The left and top edges belong to it, the right and bottom edges do not.</summary>
public struct Rectangle(int x, int y, int width, int height) : IEquatable<Rectangle>
{
    public static readonly Rectangle Empty;

    public static Rectangle FromLTRB(int left, int top, int right, int bottom) => new(left, top, right - left, bottom - top);

    public int X { readonly get; set; } = x;
    public int Y { readonly get; set; } = y;
    public int Width { readonly get; set; } = width;
    public int Height { readonly get; set; } = height;

    public readonly int Left => X;
    public readonly int Top => Y;
    public readonly int Right => X + Width;
    public readonly int Bottom => Y + Height;

    public Point Location
    {
        readonly get => new(X, Y);
        set => (X, Y) = (value.X, value.Y);
    }

    public readonly bool IsEmpty => this == Empty;

    public readonly bool Contains(int x, int y) => x >= Left && x < Right && y >= Top && y < Bottom;

    public readonly bool Contains(Point point) => Contains(point.X, point.Y);

    /// <summary>Whether the rectangles overlap. A shared edge does not count.</summary>
    public readonly bool IntersectsWith(Rectangle r) => Left < r.Right && Right > r.Left && Top < r.Bottom && Bottom > r.Top;

    /// <summary>Whether the rectangles overlap or share an edge.</summary>
    public readonly bool IntersectsWithInclusive(Rectangle r) =>
        Left <= r.Right && Right >= r.Left && Top <= r.Bottom && Bottom >= r.Top;

    public static Rectangle Intersect(Rectangle a, Rectangle b) => !a.IntersectsWithInclusive(b)
        ? Empty
        : FromLTRB(Math.Max(a.Left, b.Left), Math.Max(a.Top, b.Top), Math.Min(a.Right, b.Right), Math.Min(a.Bottom, b.Bottom));

    public void Intersect(Rectangle r) => this = Intersect(this, r);

    public static Rectangle Union(Rectangle a, Rectangle b) =>
        FromLTRB(Math.Min(a.Left, b.Left), Math.Min(a.Top, b.Top), Math.Max(a.Right, b.Right), Math.Max(a.Bottom, b.Bottom));

    public void Offset(int x, int y) => (X, Y) = (X + x, Y + y);

    public void Offset(Point by) => Offset(by.X, by.Y);

    public static bool operator ==(Rectangle a, Rectangle b) =>
        a.X == b.X && a.Y == b.Y && a.Width == b.Width && a.Height == b.Height;

    public static bool operator !=(Rectangle a, Rectangle b) => !(a == b);

    public readonly bool Equals(Rectangle other) => this == other;
    public override readonly bool Equals(object? obj) => obj is Rectangle other && this == other;
    public override readonly int GetHashCode() => (X + Y) ^ (Width + Height);
    public override readonly string ToString() => $"{{X={X},Y={Y},Width={Width},Height={Height}}}";
}
