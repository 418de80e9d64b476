using System.Numerics;
using System.Runtime.InteropServices;

namespace Dawnmere.Game;

/// <summary>Cuts land that reaches far beyond the view into squares, and woods into trees: a frame then works out only the corners of those that are
/// seen, and a tree that hides somebody can make way alone.</summary>
internal static class TerrainChunks
{
    /// <summary>Metres; the follow camera sees about twice as many.</summary>
    private const float Wide = 8;

    /// <summary>Metres: trees stand twice as far from each other.</summary>
    private const float Apart = 1.5f;

    /// <summary>Smaller things cost less as they are than as several.</summary>
    private const int FewestTriangles = 300;

    public static void Cut(MeshRenderer whole)
    {
        if (whole.Mesh is not { SubMeshes.Count: 1 } mesh || mesh.Triangles.Count < FewestTriangles * 3 || Math.Max(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) < Wide * 2)
            return;
        foreach (var triangles in whole.Name.StartsWith("tree", StringComparison.Ordinal) ? Trees(mesh) : Squares(mesh))
        {
            var part = new SceneObject(whole.Name, whole.Host) { Layer = whole.Host.Layer };
            part.AddComponent(new MeshRenderer
            { Mesh = MeshHelper.CreateMesh(mesh, triangles), SharedMaterials = whole.SharedMaterials, SortingOrder = whole.SortingOrder, CastsShadows = whole.CastsShadows });
        }
        whole.Enabled = false;
    }

    private static (int, int) SquareOf(Vector2 place) => ((int)MathF.Floor(place.X / Wide), (int)MathF.Floor(place.Y / Wide));

    private static IEnumerable<List<int>> Squares(Mesh mesh)
    {
        var squares = new Dictionary<(int, int), List<int>>();
        var corners = CollectionsMarshal.AsSpan(mesh.Triangles);
        for (var i = 0; i < corners.Length; i += 3)
        {
            var middle = (mesh.Positions[corners[i]] + mesh.Positions[corners[i + 1]] + mesh.Positions[corners[i + 2]]) / 3;
            squares.ListOf(SquareOf(new(middle.X, middle.Z))).AddRange(corners.Slice(i, 3));
        }
        return squares.Values;
    }

    /// <summary>What hangs together is a trunk or a part of a crown, and those that stand above each other are a tree. The eye is always south-west of
    /// the leader: only there can trees beyond the land hide him, and the others stay together.</summary>
    private static IEnumerable<List<int>> Trees(Mesh mesh)
    {
        var places = new Dictionary<Vector3, int>();
        var over = new int[mesh.Positions.Count];
        for (var i = 0; i < over.Length; i++)
            over[i] = places.TryGetValue(mesh.Positions[i], out var first) ? first : places[mesh.Positions[i]] = i;
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
            over[Top(mesh.Triangles[i + 1])] = over[Top(mesh.Triangles[i + 2])] = Top(mesh.Triangles[i]);
        var parts = new Dictionary<int, List<int>>();
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
            parts.ListOf(Top(mesh.Triangles[i])).AddRange([mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]]);
        var trees = new List<(Vector2 Place, List<int> Triangles)>();
        foreach (var part in parts.Values)
        {
            var box = part.Aggregate(Bounds.Empty, (box, corner) => box.With(mesh.Positions[corner]));
            var middle = new Vector2(box.Center.X, box.Center.Z);
            if (trees.Find(tree => Vector2.Distance(tree.Place, middle) < Apart).Triangles is { } tree) tree.AddRange(part);
            else trees.Add((middle, part));
        }
        SetRoots(mesh, trees.Select(static tree => tree.Triangles));
        return trees.GroupBy(static tree => tree.Place is { X: >= 0, Y: >= 0 } ? SquareOf(tree.Place) : ((int, int)?)null)
            .SelectMany(static square => square.Key == null ? square.Select(static tree => tree.Triangles) : [[.. square.SelectMany(static tree => tree.Triangles)]]);

        int Top(int corner)
        {
            while (over[corner] != corner)
                corner = over[corner] = over[over[corner]];
            return corner;
        }
    }

    /// <summary>A corner sways as far as it stands above its own tree's root, not above the land's zero: its alpha tells which part of its height that is.</summary>
    private static void SetRoots(Mesh mesh, IEnumerable<List<int>> trees)
    {
        mesh.Colors.Clear();
        mesh.Colors.AddRange(Enumerable.Repeat(uint.MaxValue, mesh.Positions.Count));
        foreach (var tree in trees)
        {
            var root = Math.Max(0, tree.Min(corner => mesh.Positions[corner].Y));
            foreach (var corner in tree)
                mesh.Colors[corner] = new Color(1, 1, 1, (mesh.Positions[corner].Y - root) / Math.Max(mesh.Positions[corner].Y, 0.01f)).ToRgba32();
        }
    }
}
