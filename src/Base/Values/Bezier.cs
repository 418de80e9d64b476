using System.Numerics;

namespace Dawnmere.Base;

/// <summary>A cubic Bézier curve from `p0` to `p3`. The handles `p1` and `p2` are offsets from these end points.</summary>
public sealed class Bezier(Vector3 start, Vector3 startHandle, Vector3 endHandle, Vector3 end)
{
    public Vector3 p0 = start;
    public Vector3 p1 = startHandle;
    public Vector3 p2 = endHandle;
    public Vector3 p3 = end;

    public Vector3 GetPointAtTime(float t)
    {
        var c = 3 * p1;
        var b = 3 * (p3 + p2 - p0 - p1) - c;
        var a = p3 - p0 - c - b;
        return p0 + ((a * t + b) * t + c) * t;
    }
}
