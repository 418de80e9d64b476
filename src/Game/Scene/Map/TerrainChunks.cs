using System.Numerics;
using System.Runtime.InteropServices;

namespace Dawnmere.Game;

/// <summary>Splits terrain that is larger than the view into squares, and woods into trees. So only the visible parts are processed, and a
/// tree that hides a sprite can fade alone.</summary>
internal static class TerrainChunks
{
    /// <summary>Size of a square in m.</summary>
    private const float ChunkSize = 8;

    /// <summary>In m: parts of a mesh that are closer to each other belong to the same tree.</summary>
    private const float TreeSpacing = 1.5f;

    /// <summary>Smaller meshes are not split, because several parts would cost more.</summary>
    private const int MinTriangles = 300;

    public static void Split(MeshRenderer renderer)
    {
        if (renderer.Mesh is not { SubMeshes.Count: 1 } mesh || mesh.Triangles.Count < MinTriangles * 3
            || Math.Max(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) < ChunkSize * 2)
            return;
        foreach (var triangles in renderer.Name.StartsWith("tree", StringComparison.Ordinal) ? SplitIntoTrees(mesh) : SplitIntoChunks(mesh))
        {
            var part = new SceneObject(renderer.Name, renderer.Host) { Layer = renderer.Host.Layer };
            part.AddComponent(new MeshRenderer
            {
                Mesh = MeshHelper.CreateMesh(mesh, triangles),
                SharedMaterials = renderer.SharedMaterials,
                SortingOrder = renderer.SortingOrder,
                CastsShadows = renderer.CastsShadows
            });
        }
        renderer.Enabled = false;
    }

    private static (int, int) ChunkOf(Vector2 place) => ((int)MathF.Floor(place.X / ChunkSize), (int)MathF.Floor(place.Y / ChunkSize));

    private static IEnumerable<List<int>> SplitIntoChunks(Mesh mesh)
    {
        var squares = new Dictionary<(int, int), List<int>>();
        var corners = CollectionsMarshal.AsSpan(mesh.Triangles);
        for (var i = 0; i < corners.Length; i += 3)
        {
            var middle = (mesh.Positions[corners[i]] + mesh.Positions[corners[i + 1]] + mesh.Positions[corners[i + 2]]) / 3;
            squares.ListOf(ChunkOf(new(middle.X, middle.Z))).AddRange(corners.Slice(i, 3));
        }
        return squares.Values;
    }

    /// <summary>Splits a wood into trees. Connected triangles are a trunk or a part of a crown, and parts above each other form a tree. The
    /// camera follows the leader from the south-west. So only trees beyond the southern and western edge can hide him, and all others stay
    /// together in squares.</summary>
    private static IEnumerable<List<int>> SplitIntoTrees(Mesh mesh)
    {
        var places = new Dictionary<Vector3, int>();
        var parents = new int[mesh.Positions.Count];
        for (var i = 0; i < parents.Length; i++)
            parents[i] = places.TryGetValue(mesh.Positions[i], out var first) ? first : places[mesh.Positions[i]] = i;
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
            parents[Top(mesh.Triangles[i + 1])] = parents[Top(mesh.Triangles[i + 2])] = Top(mesh.Triangles[i]);
        var parts = new Dictionary<int, List<int>>();
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
            parts.ListOf(Top(mesh.Triangles[i])).AddRange([mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]]);
        var trees = new List<(Vector2 Place, List<int> Triangles)>();
        foreach (var part in parts.Values)
        {
            var box = part.Aggregate(Bounds.Empty, (box, corner) => box.With(mesh.Positions[corner]));
            var middle = new Vector2(box.Center.X, box.Center.Z);
            if (trees.Find(tree => Vector2.Distance(tree.Place, middle) < TreeSpacing).Triangles is { } tree) tree.AddRange(part);
            else trees.Add((middle, part));
        }
        SetSwayAmounts(mesh, trees.Select(static tree => tree.Triangles));
        return trees.GroupBy(static tree => tree.Place is { X: >= 0, Y: >= 0 } ? ChunkOf(tree.Place) : ((int, int)?)null)
            .SelectMany(static square => square.Key == null
                ? square.Select(static tree => tree.Triangles) : [[.. square.SelectMany(static tree => tree.Triangles)]]);

        int Top(int corner)
        {
            while (parents[corner] != corner)
                corner = parents[corner] = parents[parents[corner]];
            return corner;
        }
    }

    /// <summary>Stores in the alpha of each vertex how much it sways. This depends on its height above the root of its own tree, not on its
    /// absolute height.</summary>
    private static void SetSwayAmounts(Mesh mesh, IEnumerable<List<int>> trees)
    {
        mesh.Colors.Clear();
        mesh.Colors.AddRange(Enumerable.Repeat(uint.MaxValue, mesh.Positions.Count));
        foreach (var tree in trees)
        {
            var root = Math.Max(0, tree.Min(corner => mesh.Positions[corner].Y));
            foreach (var corner in tree)
                mesh.Colors[corner] = new Color(1, 1, 1,
                    (mesh.Positions[corner].Y - root) / Math.Max(mesh.Positions[corner].Y, 0.01f)).ToRgba32();
        }
    }
}
