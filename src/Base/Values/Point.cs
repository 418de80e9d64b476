namespace ZaVidaRideva.Drawing;

/// <summary>Integer coordinates: centimetres on a map, grid cells or pixels.</summary>
public struct Point(int x, int y) : IEquatable<Point>
{
    public static readonly Point Empty;

    /// <summary>Unpacks both coordinates from one number: x from the low 16 bits (never negative), y from the high 16 bits.</summary>
    public Point(int dw) : this(dw & 0xffff, dw >> 16) { }

    public int X { readonly get; set; } = x;
    public int Y { readonly get; set; } = y;

    public readonly bool IsEmpty => X == 0 && Y == 0;

    public void Offset(int dx, int dy) => (X, Y) = (X + dx, Y + dy);

    public static Point Ceiling(PointF value) => new(ToInt(MathF.Ceiling(value.X)), ToInt(MathF.Ceiling(value.Y)));

    /// <summary>Rounds to the nearest integers, halves to the even one.</summary>
    public static Point Round(PointF value) => new(ToInt(MathF.Round(value.X)), ToInt(MathF.Round(value.Y)));

    public static Point Truncate(PointF value) => new(ToInt(value.X), ToInt(value.Y));

    public static implicit operator PointF(Point point) => new(point.X, point.Y);
    public static bool operator ==(Point a, Point b) => a.X == b.X && a.Y == b.Y;
    public static bool operator !=(Point a, Point b) => !(a == b);

    public readonly bool Equals(Point other) => this == other;
    public override readonly bool Equals(object? obj) => obj is Point other && this == other;
    public override readonly int GetHashCode() => X ^ Y;
    public override readonly string ToString() => $"{{X={X},Y={Y}}}";

    private static int ToInt(double value) => value > int.MaxValue
        ? throw new OverflowException("Arithmetic operation resulted in an overflow.")
        : (int)value;
}
