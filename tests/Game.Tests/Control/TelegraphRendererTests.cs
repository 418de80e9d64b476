/*
 * Checks the mesh that a telegraph renderer builds from danger circles, without drawing it. Both
 * tests attach the renderer to a fresh scene object, call Show and read the mesh straight
 * afterwards. One samples a grid of places and counts the ground triangles over each, with IsIn as
 * its point test; the other compares corner heights with a floor.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class TelegraphRendererTests
{
    /// <param name="circles">Position and radius of each circle, in cm.</param>
    [Theory]
    [InlineData("a ring", 250, 0, 150, -125, 216, 150, -125, -216, 150)]
    [InlineData("a lane", 0, 0, 150, 200, 0, 150, 400, 0, 150)]
    [InlineData("two attacks", 0, 0, 300, 250, 100, 150, 0, 50, 200)] // the last circle lies completely within the first one
    [InlineData("twice the same", 0, 0, 200, 0, 0, 200, 0, 0, 200)]
    public void Overlapping_circles_cover_each_place_once(string what, params int[] circles)
    {
        TelegraphCircle[] dangers = [.. circles.Chunk(3)
            .Select((circle, i) => new TelegraphCircle(new Point(circle[0], circle[1]), circle[2], 0, 1000, i % 2))];
        var host = new SceneObject("dangers");
        // The inner AddComponent runs first, so the mesh renderer is on the host before the
        // telegraph that refers to it.
        var shape = host.AddComponent(new TelegraphRenderer { Renderer = host.AddComponent<MeshRenderer>() });
        shape.Show(dangers, 500);
        var mesh = shape.Renderer.Mesh!;
        var paint = shape.GroundColor.ToRgba32();
        // Only triangles with all three corners in the ground colour count; any others in the mesh
        // are left out.
        var pieces = mesh.Triangles.Chunk(3).Where(corners => Array.TrueForAll(corners, corner => mesh.Colors[corner] == paint))
            .Select(corners => Array.ConvertAll(corners, corner => mesh.Positions[corner])).ToArray();
        for (var x = -700; x <= 700; x += 37)
            for (var y = -700; y <= 700; y += 37)
                // The rim is a polygon, so points close to it are skipped.
                if (Array.TrueForAll(dangers,
                    danger => Math.Abs(Global.GetTwoPointDistance(danger.Center, new Point(x, y)) - danger.Radius) > 6))
                    Assert.Equal((what, x, y, dangers.Any(danger => danger.Contains(new Point(x, y))) ? 1 : 0),
                        (what, x, y, pieces.Count(piece => IsIn(piece, x / 100f, y / 100f))));
        EngineObject.DestroyNow(host);
    }

    /// <summary>There is no ground below a wall of rock. The telegraph in front of it stays above the floor.</summary>
    [Fact]
    public void Circle_beside_rock_stays_above_the_ground()
    {
        const float floor = 10;
        var land = new SceneObject("land") { Layer = Layers.ByName("Terrain") };
        // The top lies at 9.5 + 0.5 = 10, the floor. The box spans x from 0 to 10 m, while the
        // circle reaches from -3 to 5 m, so part of it has no ground below.
        land.AddComponent(new BoxCollider { Center = new Vector3(5, floor - 0.5f, 0), Size = new Vector3(10, 1, 10) });
        var host = new SceneObject("dangers");
        var shape = host.AddComponent(new TelegraphRenderer { Renderer = host.AddComponent<MeshRenderer>() });
        shape.Show([new TelegraphCircle(new Point(100, 0), 400, 0, 1000, 0)], 500);
        Assert.All(shape.Renderer.Mesh!.Positions, static corner => Assert.InRange(corner.Y, floor, floor + 5));
        EngineObject.DestroyNow(host);
        EngineObject.DestroyNow(land);
    }

    private static bool IsIn(Vector3[] piece, float x, float z)
    {
        // Cross products tell on which side of each edge the point lies; height is ignored. For
        // corners (0,0), (1,0), (0,1) and point (0.25,0.25) they are 0.25, 0.5 and 0.25: inside.
        var sides = new[] { 0, 1, 2 }
            .Select(i => (Start: piece[i], End: piece[(i + 1) % 3]))
            .Select(side => (side.End.X - side.Start.X) * (z - side.Start.Z) - (side.End.Z - side.Start.Z) * (x - side.Start.X)).ToArray();
        // Either winding is accepted. A point exactly on an edge gives 0 and counts as outside.
        return Array.TrueForAll(sides, static side => side > 0) || Array.TrueForAll(sides, static side => side < 0);
    }
}
