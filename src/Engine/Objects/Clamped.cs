using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Ways between two values that stop at their ends, however long a frame took.</summary>
public static class Clamped
{
    public static float Lerp(float from, float to, float way) => float.Lerp(from, to, Math.Clamp(way, 0, 1));

    public static Vector3 Lerp(Vector3 from, Vector3 to, float way) => Vector3.Lerp(from, to, Math.Clamp(way, 0, 1));

    /// <summary>Along the arc, on its shorter side.</summary>
    public static Quaternion Slerp(Quaternion from, Quaternion to, float way) => Quaternion.Slerp(from, to, Math.Clamp(way, 0, 1));

    /// <summary>The way back: how far a value is from one end to the other.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);
}
