using System.Numerics;
using System.Runtime.InteropServices;

namespace Dawnmere.Engine;

/// <summary>Ray casts and trigger events. There is no simulation of forces.</summary>
public static class Physics
{
    private static readonly List<Collider> All = [];

    internal static ReadOnlySpan<Collider> Colliders => CollectionsMarshal.AsSpan(All);

    /// <summary>Finds the nearest hit within `length` on the layers of the mask.</summary>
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

    /// <summary>Fills the buffer with one hit for each collider on the ray, in no particular order. Returns their number.</summary>
    public static int RaycastAll(Ray ray, float length, int mask, Span<RayHit> hits)
    {
        var count = 0;
        foreach (var collider in Colliders)
            if (count < hits.Length && (mask & 1 << collider.Host.Layer) != 0 && Hits(collider, ray, length, out var hit))
                hits[count++] = hit;
        return count;
    }

    /// <summary>Finds the first hit between two points.</summary>
    public static bool Linecast(Vector3 from, Vector3 to, int mask, out RayHit hit)
    {
        var offset = to - from;
        var length = offset.Length();
        hit = default;
        return length > 0 && Raycast(new Ray(from, offset / length), length, mask, out hit);
    }

    /// <summary>Finds the height of the terrain at a position. Returns false if there is none between the heights 0 and 100.</summary>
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
        // Directions are transformed without normalising, so that distances along the ray stay the same.
        var inverse = transform.ToLocal;
        var local = new Ray(Vector3.Transform(ray.Origin, inverse), Vector3.TransformNormal(ray.Direction, inverse));
        if (!collider.Hits(local, ref length, out var normal))
            return false;
        var outside = Vector3.TransformNormal(normal, Matrix4x4.Transpose(inverse));
        hit = new RayHit(collider, ray.At(length), Vector3.Normalize(outside), length);
        return true;
    }

    /// <summary>Quick test with the sphere around the box, which excludes most colliders.</summary>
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
