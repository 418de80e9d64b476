using System.Runtime.InteropServices;

namespace Dawnmere.Game;

/// <summary>Cuts land that reaches far beyond the view into squares: a frame then works out only the corners of those that are seen.</summary>
internal static class LandPieces
{
    /// <summary>Metres; the follow camera sees about twice as many.</summary>
    private const float Wide = 8;

    /// <summary>Smaller things cost less as they are than as several.</summary>
    private const int FewestTriangles = 300;

    public static void Cut(MeshRenderer whole)
    {
        if (whole.Mesh is not { SubMeshes.Count: 1 } mesh || mesh.Triangles.Count < FewestTriangles * 3 || Math.Max(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) < Wide * 2)
            return;
        var squares = new Dictionary<(int, int), List<int>>();
        var corners = CollectionsMarshal.AsSpan(mesh.Triangles);
        for (var i = 0; i < corners.Length; i += 3)
        {
            var middle = (mesh.Positions[corners[i]] + mesh.Positions[corners[i + 1]] + mesh.Positions[corners[i + 2]]) / 3 / Wide;
            var square = ((int)MathF.Floor(middle.X), (int)MathF.Floor(middle.Z));
            squares.ListOf(square).AddRange(corners.Slice(i, 3));
        }
        foreach (var triangles in squares.Values)
        {
            var part = new SceneObject(whole.Name, whole.Host) { Layer = whole.Host.Layer };
            part.AddComponent(new MeshRenderer
            { Mesh = MeshHelper.CreateMesh(mesh, triangles), SharedMaterials = whole.SharedMaterials, SortingOrder = whole.SortingOrder, CastsShadows = whole.CastsShadows });
        }
        whole.Enabled = false;
    }
}
