using System.Numerics;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests ray casts against terrain and boxes, and trigger events.</summary>
public sealed class PhysicsTests : IDisposable
{
    private static readonly List<string> Events = [];

    public PhysicsTests() => Reset();

    public void Dispose() => Reset();

    private static void Reset()
    {
        World.Clear(survivorsToo: true);
        Events.Clear();
    }

    private sealed class Area : Behaviour
    {
        protected internal override void OnTriggerEnter(Collider other) => Events.Add("in " + other.Name);

        protected internal override void OnTriggerStay(Collider other) => Events.Add("stays");

        protected internal override void OnTriggerExit(Collider other) => Events.Add("out " + other.Name);
    }

    /// <summary>Returns a slope of 32 x 32 cells that rises by 0.5 m per metre to the east.</summary>
    private static Mesh Slope()
    {
        var mesh = new Mesh();
        for (var z = 0; z <= 32; z++)
            for (var x = 0; x <= 32; x++)
                mesh.Positions.Add(new Vector3(x, 10 + x * 0.5f, z));
        for (var z = 0; z < 32; z++)
            for (var x = 0; x < 32; x++)
            {
                var at = z * 33 + x;
                mesh.Triangles.AddRange([at, at + 33, at + 34, at, at + 34, at + 1]);
            }
        mesh.RecalculateBounds();
        return mesh;
    }

    [Fact]
    public void Ground_height_is_found_on_a_moved_and_rotated_mesh()
    {
        var land = new SceneObject("land") { Layer = Layers.ByName("Terrain") };
        land.AddComponent(new MeshCollider { Mesh = Slope() });
        for (var x = 0f; x <= 32; x += 0.5f)
            for (var z = 0f; z <= 32; z += 0.5f)
            {
                Assert.True(Physics.GroundHeight(x, z, out var height), $"{x}, {z}");
                Assert.Equal(10 + x * 0.5f, height, 1e-3f);
            }
        Assert.False(Physics.GroundHeight(40, 5, out _));
        Assert.False(Physics.GroundHeight(5, 5, out _, Layers.Mask("building")));
        land.Transform.Position = new Vector3(20, 1, 0);
        land.Transform.LocalEulerAngles = new Vector3(0, 90, 0);
        Assert.True(Physics.GroundHeight(25, -8, out var moved));
        Assert.Equal(11 + 8 * 0.5f, moved, 1e-3f);
    }

    [Fact]
    public void Ray_hits_the_nearest_of_rotated_and_scaled_boxes()
    {
        var near = new SceneObject("near") { Layer = Layers.ByName("Sprites") };
        near.AddComponent(new BoxCollider { Center = new Vector3(0, 1, 0), Size = new Vector3(1, 2, 1), IsTrigger = true });
        near.Transform.Position = new Vector3(0, 0, 10);
        near.Transform.LocalEulerAngles = new Vector3(0, 45, 0);
        near.Transform.LocalScale = new Vector3(2);
        var far = new SceneObject("far") { Layer = near.Layer };
        far.AddComponent<BoxCollider>();
        far.Transform.Position = new Vector3(0, 1, 20);
        var ray = new Ray(new Vector3(0, 1, 0), Vector3.UnitZ);
        Assert.True(Physics.Raycast(ray, 100, 1 << near.Layer, out var hit));
        Assert.Equal("near", hit.Object.Name);
        Assert.Equal(10 - MathF.Sqrt(2), hit.Distance, 1e-3f);
        Assert.Equal(2, Physics.RaycastAll(ray, 100, Layers.Everything, new RayHit[8]));
        Assert.False(Physics.Raycast(ray, 5, Layers.Everything, out _));
        near.SetActive(false);
        Assert.True(Physics.Linecast(ray.Origin, new Vector3(0, 1, 30), Layers.Everything, out hit));
        Assert.Equal(new Vector3(0, 0, -1), hit.Normal);
    }

    [Fact]
    public void Rotated_trigger_raises_enter_stay_and_exit()
    {
        var area = new SceneObject("area");
        area.AddComponent(new BoxCollider { Size = new Vector3(10, 2, 1), IsTrigger = true });
        area.AddComponent<Area>();
        area.Transform.LocalEulerAngles = new Vector3(0, 45, 0);
        var leader = new SceneObject("leader");
        leader.AddComponent(new BoxCollider { Size = new Vector3(0.2f), IsTrigger = true });
        leader.AddComponent<TriggerActivator>();
        foreach (var x in new[] { 2f, 0f, 0f, -2f, 0f })
        {
            leader.Transform.Position = new Vector3(x, 0, x);
            GameLoop.Step(0.1);
        }
        EngineObject.DestroyNow(leader);
        GameLoop.Step(0.1);
        Assert.Equal(["in leader", "stays", "out leader", "in leader", "out leader"], Events);
    }
}
