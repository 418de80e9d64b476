namespace Dawnmere.Game;

/// <summary>Creates meshes from parts of others.</summary>
public static partial class MeshHelper
{
    /// <summary>Creates a mesh with only the vertices that some triangles use, in the order of their use.</summary>
    public static Mesh CreateMesh(Mesh source, List<int> triangles)
    {
        var copy = new Mesh { Name = source.Name };
        var places = new Dictionary<int, int>();
        foreach (var corner in triangles)
        {
            if (!places.TryGetValue(corner, out var place))
            {
                places[corner] = place = places.Count;
                Copy(source.Positions, copy.Positions, corner);
                Copy(source.Normals, copy.Normals, corner);
                Copy(source.Uv, copy.Uv, corner);
                Copy(source.Uv2, copy.Uv2, corner);
                Copy(source.Colors, copy.Colors, corner);
                Copy(source.BoneIndices, copy.BoneIndices, corner);
                Copy(source.BoneWeights, copy.BoneWeights, corner);
            }
            copy.Triangles.Add(place);
        }
        copy.RecalculateBounds();
        copy.MarkChanged();
        return copy;

        static void Copy<T>(List<T> from, List<T> to, int place)
        {
            if (place < from.Count) to.Add(from[place]);
        }
    }
}
