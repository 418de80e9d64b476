namespace Dawnmere.Engine;

/// <summary>Ray casts against colliders by layer, and the moments of triggers. Nothing falls or bounces here.</summary>
public static class Physics
{
    /// <summary>The nearest hit within the length on layers of the mask.</summary>
    [Pending]
    public static bool Raycast(Ray ray, float length, int mask, out RayHit hit)
    {
        hit = default;
        return false;
    }

    /// <summary>Every hit, unordered, into the buffer; returns how many.</summary>
    [Pending]
    public static int RaycastAll(Ray ray, float length, int mask, Span<RayHit> hits) => 0;

    /// <summary>The first hit on the way from one point to another.</summary>
    public static bool Linecast(System.Numerics.Vector3 from, System.Numerics.Vector3 to, int mask, out RayHit hit)
    {
        var way = to - from;
        return Raycast(new Ray(from, System.Numerics.Vector3.Normalize(way)), way.Length(), mask, out hit);
    }

    [Pending]
    internal static void RaiseTriggers()
    {
    }
}
