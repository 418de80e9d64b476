using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Vertices and triangles. Front faces are clockwise. Unused vertex lists stay empty.</summary>
public sealed class Mesh : EngineObject
{
    public List<Vector3> Positions { get; } = [];

    public List<Vector3> Normals { get; } = [];

    /// <summary>Texture coordinates. (0, 0) is the bottom left, (1, 1) the top right.</summary>
    public List<Vector2> Uv { get; } = [];

    /// <summary>A second set of texture coordinates, used by nameplates and light maps.</summary>
    public List<Vector2> Uv2 { get; } = [];

    /// <summary>In the format of <see cref="Color.ToRgba32"/>.</summary>
    public List<uint> Colors { get; } = [];

    /// <summary>For skinned meshes: indices of four bones, a byte each. Their <see cref="BoneWeights"/> are a byte each, too, and add up to
    /// 255.</summary>
    public List<uint> BoneIndices { get; } = [];

    public List<uint> BoneWeights { get; } = [];

    /// <summary>Vertex indices, three for each triangle, one list for each sub-mesh.</summary>
    public List<List<int>> SubMeshes { get; } = [[]];

    /// <summary>Triangles of the first sub-mesh.</summary>
    public List<int> Triangles => SubMeshes[0];

    /// <summary>Levels of detail: the first sub-mesh with fewer and fewer triangles, for characters that look small.</summary>
    public List<List<int>> LodTriangles { get; } = [];

    public Bounds Bounds { get; set; } = Bounds.Empty;

    /// <summary>Set it for meshes that change every few frames. They get a GPU buffer for frequent writes.</summary>
    public bool IsDynamic { get; set; }

    public int Version { get; private set; }

    internal MeshBuffers? Buffers { get; set; }

    /// <summary>For ray casts. Built when first needed.</summary>
    internal TriangleBvh Bvh => field?.Version == Version ? field : field = new TriangleBvh(this);

    /// <summary>Bounding box of the bulk of the mesh, computed when first needed. Thin parts such as antlers and lances hardly
    /// count.</summary>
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

    /// <summary>Range of vertices written since the last upload, if nothing else has changed, else null.</summary>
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

    /// <summary>Replaces the mesh by a quad that shows a whole texture. `right` and `up` are its lower and its left edge, starting at
    /// `corner`.</summary>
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

    /// <summary>Marks everything as changed. Call it after writing to the lists.</summary>
    public void MarkChanged()
    {
        Version++;
        ChangedVertices = null;
    }

    /// <summary>Marks a range of vertices as changed, so that only these are uploaded.</summary>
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
        // On the surface of a sphere, the mean square of one coordinate is a third of the squared radius.
        var reach = Vector3.SquareRoot(Vector3.Max(Vector3.Zero, squares / surface - middle * middle) * 3);
        return new Bounds(middle - reach, middle + reach);
    }

    protected internal override void FreeAsset()
    {
        Buffers?.Free();
        Buffers = null;
    }
}
