using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Ray casts against colliders by layer, and the moments of triggers. Nothing falls or bounces here.</summary>
public static class Physics
{
    private static readonly List<BoxCollider> Boxes = [];

    static Physics() => World.Switched += static (component, on) =>
    {
        if (component is not BoxCollider box)
            return;
        if (on)
            Boxes.Add(box);
        else
            Boxes.Remove(box);
    };

    /// <summary>The nearest hit within the length on layers of the mask.</summary>
    public static bool Raycast(Ray ray, float length, int mask, out RayHit hit)
    {
        hit = default;
        var nearest = length;
        var found = false;
        foreach (var box in Boxes)
            if ((mask >> box.Host.Layer & 1) != 0 && Hit(box, ray, nearest, out var near))
            {
                (hit, nearest, found) = (near, near.Distance, true);
            }
        return RaycastMeshes(ray, nearest, mask, ref hit) || found;
    }

    /// <summary>Every box that is hit, unordered, into the buffer; returns how many.</summary>
    public static int RaycastAll(Ray ray, float length, int mask, Span<RayHit> hits)
    {
        var count = 0;
        foreach (var box in Boxes)
            if (count < hits.Length && (mask >> box.Host.Layer & 1) != 0 && Hit(box, ray, length, out var hit))
                hits[count++] = hit;
        return count;
    }

    /// <summary>The first hit on the way from one point to another.</summary>
    public static bool Linecast(Vector3 from, Vector3 to, int mask, out RayHit hit)
    {
        var way = to - from;
        return Raycast(new Ray(from, Vector3.Normalize(way)), way.Length(), mask, out hit);
    }

    /// <summary>Makes the list of colliders begin before the first of them is switched on.</summary>
    internal static void Watch()
    {
    }

    [Pending]
    internal static void RaiseTriggers()
    {
    }

    /// <summary>Takes a nearer hit on a mesh in place of the one there is.</summary>
    [Pending]
    private static bool RaycastMeshes(Ray ray, float length, int mask, ref RayHit hit) => false;

    /// <summary>A box may be flat: interface elements have no thickness.</summary>
    private static bool Hit(BoxCollider box, in Ray ray, float length, out RayHit hit)
    {
        hit = default;
        if (!Matrix4x4.Invert(box.Transform.ToWorld, out var toLocal))
            return false;
        var origin = Vector3.Transform(ray.Origin, toLocal) - box.Center;
        var way = Vector3.TransformNormal(ray.Direction, toLocal);
        var half = box.Size / 2;
        var (enter, leave, side) = (float.MinValue, float.MaxValue, 0);
        for (var axis = 0; axis < 3; axis++)
        {
            var edge = MathF.Abs(half[axis]);
            if (way[axis] == 0)
            {
                if (MathF.Abs(origin[axis]) > edge)
                    return false;
                continue;
            }
            var (a, b) = ((-edge - origin[axis]) / way[axis], (edge - origin[axis]) / way[axis]);
            if (Math.Min(a, b) > enter)
                (enter, side) = (Math.Min(a, b), axis);
            leave = Math.Min(leave, Math.Max(a, b));
        }
        if (enter > leave || leave < 0 || enter > length)
            return false;
        var distance = Math.Max(enter, 0);
        var normal = Vector3.Zero;
        normal[side] = way[side] > 0 ? -1 : 1;
        hit = new RayHit(box, ray.At(distance), box.Transform.TransformDirection(normal), distance);
        return true;
    }
}
