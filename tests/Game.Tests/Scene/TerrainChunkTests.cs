using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Scene;

public sealed class TerrainChunkTests : IDisposable
{
    public void Dispose() => World.Clear(survivorsToo: true);

    /// <summary>Each tree is a trunk and a crown that do not touch, with 120 triangles each.</summary>
    [Theory]
    [InlineData("tree_far_2", -1, 4, 240)]      // in the foreground, south of the map
    [InlineData("tree_far_0", 1, 2, 480)]       // two squares of 8 m
    [InlineData("grass_0", -1, 2, 480)]
    public void Foreground_woods_are_split_into_trees_and_other_meshes_into_squares(string name, int z, int parts, int triangles)
    {
        var mesh = new Mesh();
        foreach (var x in new[] { 1, 5, 22, 18 })
            foreach (var y in new[] { 0, 3 })
                for (var i = 0; i < 120; i++)
                {
                    mesh.Triangles.AddRange([mesh.Positions.Count, mesh.Positions.Count + 1, mesh.Positions.Count + 2]);
                    mesh.Positions.AddRange([new(x, y, z), new(x + 0.5f, y, z + i / 240f), new(x, y + 1, z)]);
                }
        mesh.RecalculateBounds();
        var wood = new SceneObject(name).AddComponent(new MeshRenderer { Mesh = mesh });
        TerrainChunks.Split(wood);
        Assert.False(wood.Enabled);
        Assert.Equal(Enumerable.Repeat(triangles, parts), wood.Host.GetComponentsInChildren<MeshRenderer>()
            .Where(part => part != wood).Select(static part => part.Mesh!.Triangles.Count / 3));
    }

    [Fact]
    public void Tree_on_a_hill_sways_like_one_in_a_valley()
    {
        var mesh = new Mesh();
        foreach (var (x, root) in new[] { (1, 2), (20, 30) })
            for (var i = 0; i < 200; i++)
            {
                mesh.Triangles.AddRange([mesh.Positions.Count, mesh.Positions.Count + 1, mesh.Positions.Count + 2]);
                mesh.Positions.AddRange([new(x, root, -1), new(x + 0.5f, root, -1 + i / 400f), new(x, root + 5, -1)]);
            }
        mesh.RecalculateBounds();
        var wood = new SceneObject("tree_far_2").AddComponent(new MeshRenderer { Mesh = mesh });
        TerrainChunks.Split(wood);
        // The wind moves a vertex by its height times its alpha.
        var bends = wood.Host.GetComponentsInChildren<MeshRenderer>().Where(part => part != wood)
            .Select(static part => part.Mesh!.Positions.Zip(part.Mesh.Colors, static (place, color) => place.Y * (color >> 24) / 255)
                .Max());
        Assert.All(bends, static bend => Assert.Equal(5, bend, 0.1));
    }
}
