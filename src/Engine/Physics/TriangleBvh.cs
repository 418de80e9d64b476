using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Bounding-volume hierarchy over the triangles of a mesh, for fast ray casts.</summary>
internal sealed class TriangleBvh
{
    private const int LeafSize = 4;

    /// <summary>A leaf holds `Count` triangles from index `First` on. An inner node has a `Count` of 0 and two children: the next node, and
    /// the one at index `First`.</summary>
    private struct Node
    {
        public Bounds Box;
        public int First, Count;
    }

    private readonly Vector3[] _vertices;
    private readonly Node[] _nodes;
    private int _nodeCount;

    public TriangleBvh(Mesh mesh)
    {
        Version = mesh.Version;
        var count = mesh.SubMeshes.Sum(static part => part.Count / 3);
        var triangles = new (Vector3 A, Vector3 B, Vector3 C)[count];
        var index = 0;
        foreach (var part in mesh.SubMeshes)
            for (var i = 0; i + 2 < part.Count; i += 3)
                triangles[index++] = (mesh.Positions[part[i]], mesh.Positions[part[i + 1]], mesh.Positions[part[i + 2]]);
        _nodes = new Node[Math.Max(1, count * 2)];
        if (count > 0)
            Build(triangles, 0, count);
        _vertices = new Vector3[count * 3];
        for (var i = 0; i < count; i++)
            (_vertices[i * 3], _vertices[i * 3 + 1], _vertices[i * 3 + 2]) = triangles[i];
    }

    /// <summary>Version of the mesh that the hierarchy was built from.</summary>
    public int Version { get; }

    public bool Hits(in Ray ray, ref float distance, out Vector3 normal)
    {
        normal = default;
        if (_vertices.Length == 0)
            return false;
        var found = -1;
        var inverse = Vector3.One / ray.Direction;
        Span<int> waiting = stackalloc int[64];
        var count = 0;
        waiting[count++] = 0;
        while (count > 0)
        {
            var index = waiting[--count];
            ref var node = ref _nodes[index];
            if (!node.Box.IntersectsRay(ray.Origin, inverse, distance))
                continue;
            if (node.Count == 0)
            {
                waiting[count++] = node.First;
                waiting[count++] = index + 1;
                continue;
            }
            for (var i = node.First; i < node.First + node.Count; i++)
                if (HitsTriangle(ray, i * 3, ref distance))
                    found = i;
        }
        if (found < 0)
            return false;
        var a = _vertices[found * 3];
        normal = Vector3.Normalize(Vector3.Cross(_vertices[found * 3 + 1] - a, _vertices[found * 3 + 2] - a));
        if (Vector3.Dot(normal, ray.Direction) > 0)
            normal = -normal;
        return true;
    }

    private int Build((Vector3 A, Vector3 B, Vector3 C)[] triangles, int first, int count)
    {
        var index = _nodeCount++;
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        foreach (var (a, b, c) in triangles.AsSpan(first, count))
        {
            min = Vector3.Min(min, Vector3.Min(a, Vector3.Min(b, c)));
            max = Vector3.Max(max, Vector3.Max(a, Vector3.Max(b, c)));
        }
        _nodes[index] = new Node { Box = new Bounds(min, max), First = first, Count = count };
        if (count <= LeafSize)
            return index;
        var size = max - min;
        Partition(triangles.AsSpan(first, count), count / 2, size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2);
        Build(triangles, first, count / 2);
        _nodes[index].First = Build(triangles, first + count / 2, count - count / 2);
        _nodes[index].Count = 0;
        return index;
    }

    /// <summary>Partitions the triangles so that the first half lies below the second on this axis. Neither half is sorted.</summary>
    private static void Partition(Span<(Vector3 A, Vector3 B, Vector3 C)> triangles, int half, int axis)
    {
        for (var (first, last) = (0, triangles.Length - 1); first < last;)
        {
            var from = first;
            var to = last;
            var middle = Place(triangles[(first + last) / 2], axis);
            while (from <= to)
            {
                while (Place(triangles[from], axis) < middle) from++;
                while (Place(triangles[to], axis) > middle) to--;
                if (from <= to)
                {
                    (triangles[from], triangles[to]) = (triangles[to], triangles[from]);
                    from++;
                    to--;
                }
            }
            if (half <= to) last = to;
            else if (half >= from) first = from;
            else return;
        }

        static float Place((Vector3 A, Vector3 B, Vector3 C) triangle, int axis) => triangle.A[axis] + triangle.B[axis] + triangle.C[axis];
    }

    private bool HitsTriangle(in Ray ray, int corner, ref float distance)
    {
        var a = _vertices[corner];
        var ab = _vertices[corner + 1] - a;
        var ac = _vertices[corner + 2] - a;
        var across = Vector3.Cross(ray.Direction, ac);
        var slant = Vector3.Dot(ab, across);
        if (MathF.Abs(slant) < 1e-12f)
            return false;
        var from = ray.Origin - a;
        var u = Vector3.Dot(from, across) / slant;
        var over = Vector3.Cross(from, ab);
        var v = Vector3.Dot(ray.Direction, over) / slant;
        // Slightly enlarged, so that rays cannot pass between two adjacent triangles.
        if (u < -1e-5f || v < -1e-5f || u + v > 1 + 1e-5f)
            return false;
        var far = Vector3.Dot(ac, over) / slant;
        if (far < 0 || far >= distance)
            return false;
        distance = far;
        return true;
    }
}
