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
        var squares = new Dictionary<(int, int), Piece>();
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
        {
            var middle = (mesh.Positions[mesh.Triangles[i]] + mesh.Positions[mesh.Triangles[i + 1]] + mesh.Positions[mesh.Triangles[i + 2]]) / 3 / Wide;
            var square = ((int)MathF.Floor(middle.X), (int)MathF.Floor(middle.Z));
            if (!squares.TryGetValue(square, out var piece))
                squares[square] = piece = new Piece(mesh);
            for (var corner = i; corner < i + 3; corner++) piece.Add(mesh.Triangles[corner]);
        }
        foreach (var piece in squares.Values)
        {
            var part = new SceneObject(whole.Name, whole.Host) { Layer = whole.Host.Layer };
            part.AddComponent(new MeshRenderer
            { Mesh = piece.Finish(), SharedMaterials = whole.SharedMaterials, SortingOrder = whole.SortingOrder, CastsShadows = whole.CastsShadows });
        }
        whole.Enabled = false;
    }

    private sealed class Piece(Mesh whole)
    {
        private readonly Mesh _mesh = new() { Name = whole.Name };
        private readonly Dictionary<int, int> _places = [];

        public void Add(int corner)
        {
            if (!_places.TryGetValue(corner, out var place))
            {
                _places[corner] = place = _places.Count;
                Copy(whole.Positions, _mesh.Positions, corner);
                Copy(whole.Normals, _mesh.Normals, corner);
                Copy(whole.Uv, _mesh.Uv, corner);
                Copy(whole.Uv2, _mesh.Uv2, corner);
                Copy(whole.Colors, _mesh.Colors, corner);
            }
            _mesh.Triangles.Add(place);
        }

        public Mesh Finish()
        {
            _mesh.RecalculateBounds();
            _mesh.MarkChanged();
            return _mesh;
        }

        private static void Copy<T>(List<T> from, List<T> to, int corner)
        {
            if (corner < from.Count) to.Add(from[corner]);
        }
    }
}
