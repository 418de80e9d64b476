namespace ZaVidaRideva.Drawing;

/// <summary>Floating-point coordinates.</summary>
public struct PointF(float x, float y) : IEquatable<PointF>
{
    public static readonly PointF Empty;

    public float X { readonly get; set; } = x;
    public float Y { readonly get; set; } = y;

    public readonly bool IsEmpty => X == 0 && Y == 0;

    public static bool operator ==(PointF a, PointF b) => a.X == b.X && a.Y == b.Y;
    public static bool operator !=(PointF a, PointF b) => !(a == b);

    public readonly bool Equals(PointF other) => this == other;
    public override readonly bool Equals(object? obj) => obj is PointF other && this == other;
    public override readonly int GetHashCode() => (int)X ^ (int)Y;
    public override readonly string ToString() => $"{{X={X},Y={Y}}}";
}
