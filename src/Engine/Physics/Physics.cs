using System.Numerics;
using System.Runtime.InteropServices;

namespace Dawnmere.Engine;

/// <summary>Ray casts against colliders by layer, and the moments of triggers. Nothing falls or bounces here.</summary>
public static class Physics
{
    private static readonly List<Collider> All = [];

    internal static ReadOnlySpan<Collider> Colliders => CollectionsMarshal.AsSpan(All);

    /// <summary>The nearest hit within the length on layers of the mask.</summary>
    public static bool Raycast(Ray ray, float length, int mask, out RayHit hit)
    {
        hit = default;
        var found = false;
        foreach (var collider in Colliders)
            if ((mask & 1 << collider.Host.Layer) != 0 && Hits(collider, ray, length, out var nearer))
            {
                hit = nearer;
                length = nearer.Distance;
                found = true;
            }
        return found;
    }

    /// <summary>One hit for each collider on the way, unordered, into the buffer; returns how many.</summary>
    public static int RaycastAll(Ray ray, float length, int mask, Span<RayHit> hits)
    {
        var count = 0;
        foreach (var collider in Colliders)
            if (count < hits.Length && (mask & 1 << collider.Host.Layer) != 0 && Hits(collider, ray, length, out var hit))
                hits[count++] = hit;
        return count;
    }

    /// <summary>The first hit on the way from one point to another.</summary>
    public static bool Linecast(Vector3 from, Vector3 to, int mask, out RayHit hit)
    {
        var way = to - from;
        var length = way.Length();
        hit = default;
        return length > 0 && Raycast(new Ray(from, way / length), length, mask, out hit);
    }

    /// <summary>How high the ground lies there; false where there is none between 0 and 100.</summary>
    public static bool GroundHeight(float x, float z, out float height, int mask = Layers.GroundMask)
    {
        var found = Raycast(new Ray(new Vector3(x, 100, z), -Vector3.UnitY), 100, mask, out var hit);
        height = hit.Point.Y;
        return found;
    }

    internal static void RaiseTriggers() => Triggers.Raise();

    internal static void Initialize() => LifeCycle.EnabledChanged += static (behaviour, on) =>
    {
        if (behaviour is not Collider collider)
            return;
        if (on)
        {
            collider.Index = All.Count;
            All.Add(collider);
            return;
        }
        var last = All[^1];
        (All[collider.Index], last.Index) = (last, collider.Index);
        All.RemoveAt(All.Count - 1);
    };

    private static bool Hits(Collider collider, in Ray ray, float length, out RayHit hit)
    {
        hit = default;
        var transform = collider.Transform;
        if (!IsNearRay(collider.WorldBounds, ray, length))
            return false;
        // Directions keep their length on the way into the object's space, so distances are the same there.
        var back = transform.ToLocal;
        var local = new Ray(Vector3.Transform(ray.Origin, back), Vector3.TransformNormal(ray.Direction, back));
        if (!collider.Hits(local, ref length, out var normal))
            return false;
        var outside = Vector3.TransformNormal(normal, Matrix4x4.Transpose(back));
        hit = new RayHit(collider, ray.At(length), Vector3.Normalize(outside), length);
        return true;
    }

    /// <summary>Whether the ray comes near the box: the sphere around it is enough to pass most by.</summary>
    private static bool IsNearRay(in Bounds box, in Ray ray, float length)
    {
        if (box.IsEmpty)
            return false;
        var to = (box.Min + box.Max) / 2 - ray.Origin;
        var reach = (box.Max - box.Min).LengthSquared() / 4;
        var along = Math.Clamp(Vector3.Dot(to, ray.Direction), 0, length);
        return (to - ray.Direction * along).LengthSquared() <= reach * 1.001f;
    }
}
