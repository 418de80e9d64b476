using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Corners and triangles. The clockwise side is the front. Lists that are not used stay empty.</summary>
public sealed class Mesh : EngineObject
{
    public List<Vector3> Positions { get; } = [];

    public List<Vector3> Normals { get; } = [];

    /// <summary>Places in the picture: 0, 0 is its bottom left, 1, 1 its top right.</summary>
    public List<Vector2> Uv { get; } = [];

    /// <summary>A second set: the head text of characters and the soft clip of panels use it.</summary>
    public List<Vector2> Uv2 { get; } = [];

    /// <summary>As <see cref="Color.ToRgba32"/> gives them.</summary>
    public List<uint> Colors { get; } = [];

    /// <summary>For skinned meshes: four bones (a byte each) and their weights (a byte each, 255 in all).</summary>
    public List<uint> BoneIndices { get; } = [];

    public List<uint> BoneWeights { get; } = [];

    /// <summary>Corner numbers, three a triangle, one list for each sub-mesh.</summary>
    public List<List<int>> SubMeshes { get; } = [[]];

    /// <summary>The triangles of the only sub-mesh.</summary>
    public List<int> Triangles => SubMeshes[0];

    /// <summary>The only sub-mesh again in fewer and fewer triangles, for bodies that look small.</summary>
    public List<List<int>> LodTriangles { get; } = [];

    public Bounds Bounds { get; set; } = Bounds.Empty;

    /// <summary>Rebuilt every few frames: the renderer keeps such meshes in a buffer made for it.</summary>
    public bool IsDynamic { get; set; }

    public int Version { get; private set; }

    internal MeshBuffers? Buffers { get; set; }

    /// <summary>For rays, made when the first one comes.</summary>
    internal TriangleBvh Bvh => field?.Version == Version ? field : field = new TriangleBvh(this);

    /// <summary>The box around a ball that is spread as far as its surface, made when first asked for: antlers and lances
    /// hardly count.</summary>
    internal Bounds ThickBounds
    {
        get
        {
            if (_thickVersion != Version)
                (_thickVersion, field) = (Version, ComputeThickBounds());
            return field;
        }
    }

    private int _thickVersion = -1;

    /// <summary>The corners written since the last upload, while nothing else changed; else null.</summary>
    internal (int First, int End)? ChangedVertices { get; set; }

    public void Clear()
    {
        Positions.Clear();
        Normals.Clear();
        Uv.Clear();
        Uv2.Clear();
        Colors.Clear();
        BoneIndices.Clear();
        BoneWeights.Clear();
        while (SubMeshes.Count > 1)
            SubMeshes.RemoveAt(SubMeshes.Count - 1);
        Triangles.Clear();
        LodTriangles.Clear();
    }

    /// <summary>Makes it one square for a whole picture: its bottom left corner, and the ways along its lower and its left edge.</summary>
    public Mesh SetQuad(Vector3 corner, Vector3 right, Vector3 up)
    {
        Clear();
        Positions.AddRange([corner, corner + up, corner + up + right, corner + right]);
        Uv.AddRange([new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        Triangles.AddRange([0, 1, 2, 0, 2, 3]);
        RecalculateBounds();
        MarkChanged();
        return this;
    }

    /// <summary>Says that the lists were written: the next drawing uploads them.</summary>
    public void MarkChanged()
    {
        Version++;
        ChangedVertices = null;
    }

    /// <summary>Says that only some corners were written: only they are uploaded.</summary>
    public void MarkChanged(int first, int count)
    {
        Version++;
        if (ChangedVertices is var (from, end))
            ChangedVertices = end == 0 ? (first, first + count) : (Math.Min(from, first), Math.Max(end, first + count));
    }

    public void RecalculateBounds()
    {
        var bounds = Bounds.Empty;
        foreach (var position in Positions)
            bounds = bounds.With(position);
        Bounds = bounds;
    }

    private Bounds ComputeThickBounds()
    {
        var surface = 0f;
        var middle = Vector3.Zero;
        var squares = Vector3.Zero;
        foreach (var corners in SubMeshes)
            for (var i = 0; i + 2 < corners.Count; i += 3)
            {
                var a = Positions[corners[i]];
                var b = Positions[corners[i + 1]];
                var c = Positions[corners[i + 2]];
                var size = Vector3.Cross(b - a, c - a).Length();
                var sum = a + b + c;
                surface += size;
                middle += sum * (size / 3);
                squares += (a * a + b * b + c * c + sum * sum) * (size / 12);
            }
        if (surface == 0)
            return Bounds;
        middle /= surface;
        // On a ball's surface the mean square of one direction is a third of its radius squared.
        var reach = Vector3.SquareRoot(Vector3.Max(Vector3.Zero, squares / surface - middle * middle) * 3);
        return new Bounds(middle - reach, middle + reach);
    }

    protected internal override void FreeAsset()
    {
        Buffers?.Free();
        Buffers = null;
    }
}
