using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>The view volume of a camera: six planes that point inwards.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    public Frustum(in Matrix4x4 viewProjection)
    {
        var columns = Matrix4x4.Transpose(viewProjection);
        var x = Row(columns.M11, columns.M12, columns.M13, columns.M14);
        var y = Row(columns.M21, columns.M22, columns.M23, columns.M24);
        var z = Row(columns.M31, columns.M32, columns.M33, columns.M34);
        var w = Row(columns.M41, columns.M42, columns.M43, columns.M44);
        _left = w + x;
        _right = w - x;
        _bottom = w + y;
        _top = w - y;
        _near = w + z;
        _far = w - z;

        static Vector4 Row(float a, float b, float c, float d) => new(a, b, c, d);
    }

    public bool Intersects(in Bounds box)
    {
        if (box.IsEmpty)
            return false;
        var center = new Vector4((box.Min + box.Max) / 2, 1);
        var half = new Vector4((box.Max - box.Min) / 2, 0);
        return IsInside(_left, center, half) && IsInside(_right, center, half) && IsInside(_bottom, center, half) &&
            IsInside(_top, center, half) && IsInside(_near, center, half) && IsInside(_far, center, half);
    }

    private static bool IsInside(Vector4 plane, Vector4 center, Vector4 half) =>
        Vector4.Dot(plane, center) + Vector4.Dot(Vector4.Abs(plane), half) >= 0;
}
