/*
 * Tests how LightingManager sets the main light from the leader's position, and how cutscene
 * lights and light maps are applied. The constructor builds a sun, a leader and a manager with a
 * default light of intensity 1 and two overlapping areas of intensity 2 and 3. Most tests move the
 * leader, run the loop in steps of 0.1 seconds and then read the sun. Changes fade over several
 * steps, so the number of steps before an assertion matters.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Light that changes with the area in which the leader is.</summary>
public sealed class LightingTests : IDisposable
{
    private readonly Light _sun;
    private readonly SceneObject _leader;

    public LightingTests()
    {
        World.Clear(survivorsToo: true);
        _sun = new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>();
        _leader = new SceneObject("Leader") { Tag = "Leader" };
        // Sizes count from the centre to the edge: 10 ± 5 gives 5 to 15. The second area is turned
        // by 90 degrees, so its z size of 2 lies along x, giving 14 to 18.
        new SceneObject("scene").AddComponent(new LightingManager
        {
            defaultLighting = new AreaLightSettings { lightIntensity = 1, usePointLight = false },
            areas =
            [
                new AreaLightSettings { lightIntensity = 2, usePointLight = false, position = new(10, 0, 0), size = new(5, 0, 5) },
                new AreaLightSettings { lightIntensity = 3, position = new(16, 0, 0), size = new(5, 0, 2), eularY = 90 },
            ],
        });
    }

    public void Dispose() => GameHost.End();

    /// <summary>The leader stays two seconds at each x position. The areas reach from 5 to 15 and from 14 to 18.</summary>
    [Theory]
    [InlineData("0", 1, LightKind.Directional)]
    [InlineData("0 10", 2, LightKind.Directional)]
    [InlineData("10 14.5", 3, LightKind.Point)]         // the area entered last counts
    [InlineData("10 14.5 10", 2, LightKind.Directional)]
    [InlineData("17 14.5", 2, LightKind.Directional)]
    [InlineData("17 14.5 17 30", 1, LightKind.Directional)]
    public void Last_entered_area_determines_the_light(string positions, float intensity, LightKind kind)
    {
        // At 14.5 both areas contain the leader, so the order of entry decides. Coming from 10,
        // the second area is newer and gives 3; coming from 17, the first is newer and gives 2.
        // Going from 14.5 back to 10 leaves the newer area, and the older one counts again.
        foreach (var position in positions.Split(' '))
        {
            // With the invariant culture, "14.5" is read the same on machines that use a decimal
            // comma.
            _leader.Transform.Position = new Vector3(float.Parse(position, System.Globalization.CultureInfo.InvariantCulture), 0, 0);
            for (var i = 0; i < 20; i++)
                GameLoop.Step(0.1);
        }
        Assert.Equal((intensity, kind), (_sun.Intensity, _sun.Kind));
    }

    [Fact]
    public void Area_light_does_not_apply_high_above_the_area()
    {
        GameLoop.Step(0.1);
        // x = 10 is the middle of the first area, so only the height can keep its intensity of 2
        // away.
        _leader.Transform.Position = new Vector3(10, 40, 0);
        for (var i = 0; i < 20; i++) GameLoop.Step(0.1);
        Assert.Equal(1, _sun.Intensity);
    }

    [Fact]
    public void Light_fades_out_between_sun_and_point_light()
    {
        // This step at the origin establishes the default light, so the move afterwards is a
        // transition.
        GameLoop.Step(0.1);
        _leader.Transform.Position = new Vector3(17, 0, 0);
        var values = new List<(float Intensity, LightKind Kind)>();
        for (var i = 0; i < 12; i++)
        {
            GameLoop.Step(0.1);
            values.Add((_sun.Intensity, _sun.Kind));
        }
        // Intensity goes from 1 to 3, so a value of 0.25 or less can only come from fading out in
        // between.
        Assert.InRange(values.Min(static light => light.Intensity), 0, 0.25f);
        Assert.Equal([LightKind.Directional, LightKind.Point], values.Select(static light => light.Kind).Distinct());
    }

    /// <summary>For example in a cutscene, or while the hero loads.</summary>
    [Fact]
    public void Point_light_without_a_hero_shines_where_the_camera_looks()
    {
        var ground = new SceneObject("land") { Layer = Layers.ByName("Terrain") };
        // The box is 1 high and centred at -0.5, so its top is at height 0. The camera looks
        // straight down from (7, 10, 3) and therefore meets the ground at (7, 0, 3).
        ground.AddComponent(new BoxCollider { Center = new Vector3(0, -0.5f, 0), Size = new Vector3(100, 1, 100) });
        Global.MainCamera = new SceneObject("camera").AddComponent<Camera>();
        Global.MainCamera.Transform.Position = new Vector3(7, 10, 3);
        Global.MainCamera.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
        EngineObject.DestroyNow(_leader);
        GameLoop.Step(0.1);
        var position = SceneObject.Find("scene")!.GetComponent<LightingManager>()!.GetLeaderWorldPos();
        Assert.InRange(Vector3.Distance(new Vector3(7, 0, 3), position), 0, 0.01f);
    }

    [Fact]
    public void Cutscene_light_replaces_the_area_light_until_destroyed()
    {
        GameLoop.Step(0.1);
        _leader.Transform.Position = new Vector3(10, 0, 0);
        for (var i = 0; i < 5; i++)
            GameLoop.Step(0.1); // half of the transition
        var cutscene = new SceneObject("cutscene");
        cutscene.AddComponent(new CGLightSettings { lightIntensity = 7 });
        for (var i = 0; i < 15; i++)
            GameLoop.Step(0.1);
        Assert.Equal(7, _sun.Intensity);
        EngineObject.Destroy(cutscene);
        // Two steps are fewer than the five that make half of a transition, so the area light has
        // to return without a full fade.
        for (var i = 0; i < 2; i++)
            GameLoop.Step(0.1);
        Assert.Equal(2, _sun.Intensity);
    }

    [Fact]
    public void Renderers_get_their_light_maps()
    {
        var day = new Texture2D(1, 1);
        var dusk = new Texture2D(1, 1);
        var direction = new Texture2D(1, 1);
        // Each wall needs its own material, since a shared one would hold only the light map set
        // last. ToArray keeps the lambda from creating new walls on each enumeration.
        var walls = Enumerable.Range(0, 3).Select(static _ => new SceneObject("wall")
            .AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/Mobile Specular Standard") })).ToArray();
        // Wall 0 gets its index before any light maps exist, so it must receive dusk when the
        // piece arrives.
        walls[0].Host.AddComponent(new lightMapIndex { index = 1 });
        // The three lists run in parallel. The null renderer must be skipped without shifting the
        // others, and index 7 lies beyond the two maps, so wall 2 gets no map and no keyword.
        new SceneObject("piece").AddComponent(new SceneSlice
        {
            lightmap = [new() { lightmapColor = day }, new() { lightmapColor = dusk }],
            meshRenderers = [null, walls[1], walls[2]],
            lightmapIndex = [0, 0, 7],
            lightmapOffset = [default, new(0.5f, 0.5f, 0, 0.5f), default],
        });
        // There is a direction map for index 0 only, so wall 1 gets one and wall 0 does not. It
        // comes after the light maps, and no step follows, so walls that are already lit must be
        // updated at once.
        new SceneObject("map").AddComponent(new SetShadowMap { shadowMaps = [direction] });
        Assert.Equal([(dusk, null), (day, direction), (null, null)],
            walls.Select(static wall => (wall.SharedMaterial!.GetTexture("_LightMap"), wall.SharedMaterial.GetTexture("_LightMapDir"))));
        Assert.Equal([true, true, false], walls.Select(static wall => wall.SharedMaterial!.IsKeywordEnabled("_LIGHT_MAP")));
    }
}
