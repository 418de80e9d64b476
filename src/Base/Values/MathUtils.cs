using System.Numerics;

namespace ZaVidaRideva.GameEngine.Common;

/// <summary>Minimum and maximum, quaternion interpolation, and easing.</summary>
public static class MathUtils
{
    private const float Small = 0.0001f;
    private const float TwoByPi = 2 / MathF.PI;

    public static int GMin(int l, int r) => Math.Min(l, r);
    public static int GMax(int l, int r) => Math.Max(l, r);

    /// <summary>Returns `r` if `l` is NaN.</summary>
    public static double GMin(double l, double r) => l <= r ? l : r;

    /// <summary>Returns `r` if `l` is NaN.</summary>
    public static double GMax(double l, double r) => l >= r ? l : r;

    public static float GetQuatLength(Quaternion q) => q.Length();

    public static Quaternion GetQuatConjugate(Quaternion q) => Quaternion.Conjugate(q);

    public static Quaternion GetQuatLog(Quaternion q)
    {
        var scale = 1f;
        if (MathF.Abs(q.W) < 1)
        {
            var angle = MathF.Acos(q.W);
            var sine = MathF.Sin(angle);
            if (MathF.Abs(sine) > Small)
                scale = angle / sine;
        }
        return new Quaternion(q.X * scale, q.Y * scale, q.Z * scale, 0);
    }

    public static Quaternion GetQuatExp(Quaternion q)
    {
        var angle = new Vector3(q.X, q.Y, q.Z).Length();
        var sine = MathF.Sin(angle);
        var scale = MathF.Abs(sine) > Small ? sine / angle : 1;
        return new Quaternion(q.X * scale, q.Y * scale, q.Z * scale, MathF.Cos(angle));
    }

    /// <summary>Spherical interpolation without choosing the shorter way. The result is not normalised.</summary>
    public static Quaternion Slerp(Quaternion p, Quaternion q, float t)
    {
        const float near = 0.00001f;
        var cosine = Quaternion.Dot(p, q);
        if (1 + cosine <= near)
        {
            // Between opposite rotations there is no unique way: go by one perpendicular to the first.
            var aside = new Quaternion(-p.Y, p.X, -p.W, p.Z);
            return p * MathF.Sin((1 - t) * MathF.PI / 2) + aside * MathF.Sin(t * MathF.PI / 2);
        }
        if (1 - cosine <= near)
            return p * (1 - t) + q * t;
        var angle = MathF.Acos(cosine);
        var sine = MathF.Sin(angle);
        return p * (MathF.Sin((1 - t) * angle) / sine) + q * (MathF.Sin(t * angle) / sine);
    }

    /// <summary>Spherical cubic interpolation (squad) from `q0` to `q1` with the control rotations `a0` and `a1`.</summary>
    public static Quaternion GetQuatSquad(float t, Quaternion q0, Quaternion q1, Quaternion a0, Quaternion a1) =>
        Slerp(Slerp(q0, q1, t), Slerp(a0, a1, t), 2 * t * (1 - t));

    /// <summary>Returns the squad control rotation for the key `q1` between its neighbours.</summary>
    public static Quaternion GetSquadIntermediate(Quaternion q0, Quaternion q1, Quaternion q2)
    {
        var back = Quaternion.Conjugate(q1);
        return q1 * GetQuatExp((GetQuatLog(back * q0) + GetQuatLog(back * q2)) * -0.25f);
    }

    /// <summary>Easing: accelerates until `k1`, moves steadily until `k2`, then slows down until 1. Returns the part of the way at time
    /// `t`.</summary>
    public static float Ease(float t, float k1, float k2)
    {
        var whole = k1 * TwoByPi + k2 - k1 + (1 - k2) * TwoByPi;
        float way;
        if (t < k1)
            way = k1 * TwoByPi * (MathF.Sin(t / k1 * MathF.PI / 2 - MathF.PI / 2) + 1);
        else if (t < k2)
            way = k1 * TwoByPi + t - k1;
        else
            way = k1 * TwoByPi + k2 - k1 + (k2 < 1 ? (1 - k2) * TwoByPi * MathF.Sin((t - k2) / (1 - k2) * MathF.PI / 2) : 0);
        return way / whole;
    }
}
