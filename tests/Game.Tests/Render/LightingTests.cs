using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Light that changes where the leader goes.</summary>
public sealed class LightingTests : IDisposable
{
    private readonly Light _sun;
    private readonly SceneObject _leader;

    public LightingTests()
    {
        World.Clear(survivorsToo: true);
        _sun = new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>();
        _leader = new SceneObject("Leader") { Tag = "Leader" };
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

    /// <summary>The leader stands two seconds at each place; the parts reach from 5 to 15 and from 14 to 18.</summary>
    [Theory]
    [InlineData("0", 1, LightKind.Directional)]
    [InlineData("0 10", 2, LightKind.Directional)]
    [InlineData("10 14.5", 3, LightKind.Point)]         // who comes last counts
    [InlineData("10 14.5 10", 2, LightKind.Directional)]
    [InlineData("17 14.5", 2, LightKind.Directional)]
    [InlineData("17 14.5 17 30", 1, LightKind.Directional)]
    public void The_part_that_was_entered_last_gives_the_light(string places, float intensity, LightKind kind)
    {
        foreach (var place in places.Split(' '))
        {
            _leader.Transform.Position = new Vector3(float.Parse(place, System.Globalization.CultureInfo.InvariantCulture), 0, 0);
            for (var i = 0; i < 20; i++)
                GameLoop.Step(0.1);
        }
        Assert.Equal((intensity, kind), (_sun.Intensity, _sun.Kind));
    }

    [Fact]
    public void High_above_a_part_its_light_does_not_count()
    {
        GameLoop.Step(0.1);
        _leader.Transform.Position = new Vector3(10, 40, 0);
        for (var i = 0; i < 20; i++) GameLoop.Step(0.1);
        Assert.Equal(1, _sun.Intensity);
    }

    [Fact]
    public void Between_sun_and_lamp_it_grows_dark()
    {
        GameLoop.Step(0.1);
        _leader.Transform.Position = new Vector3(17, 0, 0);
        var seen = new List<(float Intensity, LightKind Kind)>();
        for (var i = 0; i < 12; i++)
        {
            GameLoop.Step(0.1);
            seen.Add((_sun.Intensity, _sun.Kind));
        }
        Assert.InRange(seen.Min(static light => light.Intensity), 0, 0.25f);
        Assert.Equal([LightKind.Directional, LightKind.Point], seen.Select(static light => light.Kind).Distinct());
    }

    [Fact]
    public void A_stage_has_its_own_light_and_the_land_goes_on_afterwards()
    {
        GameLoop.Step(0.1);
        _leader.Transform.Position = new Vector3(10, 0, 0);
        for (var i = 0; i < 5; i++)
            GameLoop.Step(0.1); // half of the change
        var stage = new SceneObject("stage");
        stage.AddComponent(new CGLightSettings { lightIntensity = 7 });
        for (var i = 0; i < 15; i++)
            GameLoop.Step(0.1);
        Assert.Equal(7, _sun.Intensity);
        EngineObject.Destroy(stage);
        for (var i = 0; i < 2; i++)
            GameLoop.Step(0.1);
        Assert.Equal(2, _sun.Intensity);
    }

    [Fact]
    public void Things_find_their_pictures_of_light_whichever_come_first()
    {
        var day = new Texture2D(1, 1);
        var dusk = new Texture2D(1, 1);
        var way = new Texture2D(1, 1);
        var walls = Enumerable.Range(0, 3).Select(static _ => new SceneObject("wall")
            .AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/Mobile Specular Standard") })).ToArray();
        walls[0].Host.AddComponent(new lightMapIndex { index = 1 });
        new SceneObject("piece").AddComponent(new SceneSlice
        {
            lightmap = [new() { lightmapColor = day }, new() { lightmapColor = dusk }],
            meshRenderers = [null, walls[1], walls[2]],
            lightmapIndex = [0, 0, 7],
            lightmapOffset = [default, new(0.5f, 0.5f, 0, 0.5f), default],
        });
        new SceneObject("land").AddComponent(new SetShadowMap { shadowMaps = [way] });
        Assert.Equal([(dusk, null), (day, way), (null, null)],
            walls.Select(static wall => (wall.SharedMaterial!.GetTexture("_LightMap"), wall.SharedMaterial.GetTexture("_LightMapDir"))));
        Assert.Equal([true, true, false], walls.Select(static wall => wall.SharedMaterial!.IsKeywordEnabled("_LIGHT_MAP")));
    }
}
