/*
 * Checks that LandPieces.Cut replaces one large mesh by child renderers, grouped by tree or by
 * ground square depending on the object's name and on which side of z = 0 it lies.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Scene;

public sealed class LandPiecesTests : IDisposable
{
    public void Dispose() => World.Clear(survivorsToo: true);

    /// <summary>Each tree is a trunk and a crown that do not touch, of 120 triangles each.</summary>
    [Theory]
    [InlineData("tree_far_2", -1, 4, 240)]      // south of the land, before the eye
    [InlineData("tree_far_0", 1, 2, 480)]       // two squares of 8 m
    [InlineData("grass_0", -1, 2, 480)]
    public void A_wood_before_the_eye_is_cut_into_trees_and_all_else_into_squares(string name, int z, int pieces, int triangles)
    {
        var mesh = new Mesh();
        // Eight clusters of 120 triangles make 960. Trees join both heights at one x: 4 pieces of
        // 240. Squares of 8 join x 1 with 5 and 18 with 22: 2 pieces of 480.
        foreach (var x in new[] { 1, 5, 22, 18 })
            foreach (var y in new[] { 0, 3 })
                for (var i = 0; i < 120; i++)
                {
                    mesh.Triangles.AddRange([mesh.Positions.Count, mesh.Positions.Count + 1, mesh.Positions.Count + 2]);
                    // Triangles share no vertex index, only the positions of one edge.
                    mesh.Positions.AddRange([new(x, y, z), new(x + 0.5f, y, z + i / 240f), new(x, y + 1, z)]);
                }
        mesh.RecalculateBounds();
        var wood = new SceneObject(name).AddComponent(new MeshRenderer { Mesh = mesh });
        LandPieces.Cut(wood);
        Assert.False(wood.Enabled);
        Assert.Equal(Enumerable.Repeat(triangles, pieces), wood.Host.GetComponentsInChildren<MeshRenderer>().Where(part => part != wood).Select(static part => part.Mesh!.Triangles.Count / 3));
    }
}
