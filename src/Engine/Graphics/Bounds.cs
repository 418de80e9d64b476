using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>An axis-aligned bounding box.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public static readonly Bounds Empty = new(new Vector3(float.MaxValue), new Vector3(float.MinValue));

    public bool IsEmpty => Min.X > Max.X;

    public Vector3 Center => IsEmpty ? Vector3.Zero : (Min + Max) / 2;

    public Vector3 Size => IsEmpty ? Vector3.Zero : Max - Min;

    public Bounds With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds With(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Contains(Vector3 p) =>
        p.X >= Min.X && p.Y >= Min.Y && p.Z >= Min.Z && p.X <= Max.X && p.Y <= Max.Y && p.Z <= Max.Z;

    /// <summary>Whether a ray of this length enters the box or starts inside.</summary>
    /// <param name="inverse">1 / direction of the ray, computed once because the same ray is tested against many boxes.</param>
    public bool IntersectsRay(Vector3 origin, Vector3 inverse, float length)
    {
        var a = (Min - origin) * inverse;
        var b = (Max - origin) * inverse;
        var near = Vector3.Min(a, b);
        var far = Vector3.Max(a, b);
        // A ray that runs along a side gives NaN on that axis, which must not decide the result.
        var enter = MathF.Max(0, Greater(near.X, Greater(near.Y, near.Z)));
        return enter <= length && !(Smaller(far.X, Smaller(far.Y, far.Z)) < enter);

        static float Greater(float x, float y) => float.IsNaN(x) ? y : float.IsNaN(y) || x > y ? x : y;

        static float Smaller(float x, float y) => float.IsNaN(x) ? y : float.IsNaN(y) || x < y ? x : y;
    }

    /// <summary>Returns the axis-aligned box around this box after a transformation.</summary>
    public Bounds Transform(in Matrix4x4 m)
    {
        if (IsEmpty)
            return this;
        var center = Vector3.Transform(Center, m);
        var half = Size / 2;
        var extent = new Vector3(
            MathF.Abs(m.M11) * half.X + MathF.Abs(m.M21) * half.Y + MathF.Abs(m.M31) * half.Z,
            MathF.Abs(m.M12) * half.X + MathF.Abs(m.M22) * half.Y + MathF.Abs(m.M32) * half.Z,
            MathF.Abs(m.M13) * half.X + MathF.Abs(m.M23) * half.Y + MathF.Abs(m.M33) * half.Z);
        return new Bounds(center - extent, center + extent);
    }
}
