using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Interpolation that never goes past its end, even after a long frame.</summary>
public static class Clamped
{
    public static float Lerp(float from, float to, float amount) => float.Lerp(from, to, Math.Clamp(amount, 0, 1));

    public static Vector3 Lerp(Vector3 from, Vector3 to, float amount) => Vector3.Lerp(from, to, Math.Clamp(amount, 0, 1));

    /// <summary>Spherical interpolation on the shorter way.</summary>
    public static Quaternion Slerp(Quaternion from, Quaternion to, float amount) => Quaternion.Slerp(from, to, Math.Clamp(amount, 0, 1));

    /// <summary>Returns the position of `value` between `from` and `to`, from 0 to 1.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);
}
