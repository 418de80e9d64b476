using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Water and looking-glasses show what is before them; under water one sees blue.</summary>
public sealed class MirrorTests : IDisposable
{
    private readonly Camera _eye;
    private readonly Material _surface = new("Artist/Scene/ReflectWater");

    public MirrorTests()
    {
        World.Clear(survivorsToo: true);
        _eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { FieldOfView = 50 });
        _eye.Transform.Position = new Vector3(2, 6, -8);
        _eye.Transform.LocalEulerAngles = new Vector3(35, 10, 0);
        _eye.CullingMask = ~Layers.Mask("OBUI");
    }

    public void Dispose()
    {
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        Atmosphere.Reset();
        GameHost.End();
    }

    [Fact]
    public void A_thing_is_seen_where_its_image_under_the_surface_would_be()
    {
        const float Level = 1;
        var water = Fill(Level);
        Frames(4);
        Assert.Equal(~Layers.Mask("OBUI", "Water"),
            SceneObject.FindAll<Camera>().Single(static camera => camera.Host.Name == "MirrorCamera").CullingMask);
        var thing = new Vector3(1, 3.5f, 2);
        // The straight line from the eye to the image meets the surface there.
        var eye = _eye.Transform.Position;
        var image = thing with { Y = 2 * Level - thing.Y };
        var met = Vector3.Lerp(eye, image, (eye.Y - Level) / (eye.Y - image.Y));
        Assert.True(Vector2.Distance(Seen(met), Seen(thing)) < 0.001f);
        Assert.InRange(Depth(thing), -1, 1);
        Assert.True(Depth(thing with { Y = Level - 0.5f }) < -1); // what has sunk is not mirrored

        var version = _surface.Version;
        Frames(3);
        Assert.Equal(version, _surface.Version);
        _eye.Transform.Position += Vector3.UnitX;
        Frames(1);
        Assert.NotEqual(version, _surface.Version);

        _eye.Transform.LocalEulerAngles = new Vector3(-60, 10, 0); // looks at the sky
        Frames(3);
        Assert.False(SceneObject.FindAll<Camera>().Single(static camera => camera.Host.Name == "MirrorCamera").Enabled);
        EngineObject.Destroy(water);
        Frames(2);
        Assert.Null(SceneObject.Find("MirrorCamera"));
    }

    [Fact]
    public void A_surface_that_was_switched_off_mirrors_again()
    {
        var mirror = Fill(0).GetComponent<ReflectWater>()!;
        Frames(3);
        var eye = SceneObject.FindAll<Camera>().Single(static camera => camera.Host.Name == "MirrorCamera");
        foreach (var on in new[] { false, true })
        {
            mirror.Enabled = on;
            Frames(2);
            Assert.Equal(on, eye.Enabled);
        }
    }

    [Theory]
    [InlineData(KyQualitySetting.High, KyDeviceLevel.High, true)]
    [InlineData(KyQualitySetting.Middle, KyDeviceLevel.High, true)]
    [InlineData(KyQualitySetting.Low, KyDeviceLevel.High, false)]
    [InlineData(KyQualitySetting.High, KyDeviceLevel.Low, false)]   // no card: nothing is drawn twice
    public void Fine_water_is_for_those_who_can_afford_it(KyQualitySetting chosen, KyDeviceLevel machine, bool isFine)
    {
        QdQualityManager.InitDeviceLevel(machine);
        QdQualityManager.QualitySetting = chosen;
        var fine = new SceneObject("fine");
        var plain = new SceneObject("plain");
        new SceneObject("lake").AddComponent(new SVWaterQualityController { high = [fine], low = [plain] });
        QdQualityManager.InitDeviceLevel(KyDeviceLevel.High);
        Assert.Equal((isFine, !isFine), (fine.ActiveSelf, plain.ActiveSelf));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]  // he leaves the land while he dives
    public void Who_comes_up_again_sees_the_air_as_it_was_at_first(bool leaves)
    {
        Atmosphere.Fog = true;
        Atmosphere.FogColor = Color.White;
        var water = new SceneObject("water");
        water.AddComponent(new BoxCollider { Size = new Vector3(4), IsTrigger = true });
        water.AddComponent<UnderWaterEffect>();
        var diver = new SceneObject("diver") { Tag = "WaterColler" };
        diver.AddComponent<BoxCollider>();
        diver.AddComponent<TriggerActivator>();
        Frames(3);
        Assert.Equal((new Color(0, 0.4f, 0.7f, 0.6f), 0.04f), (Atmosphere.FogColor, Atmosphere.FogDensity));
        if (leaves)
            EngineObject.Destroy(water);
        else
            diver.Transform.Position = new Vector3(9, 0, 0);
        Frames(3);
        Assert.Equal((true, Color.White, 0), (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogDensity));
    }

    private static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step(0.1);
    }

    private SceneObject Fill(float level)
    {
        var water = new SceneObject("water") { Layer = Layers.ByName("Water") };
        // As models have it: the level is in the mesh.
        var mesh = new Mesh().SetQuad(new Vector3(-6, level, -3), Vector3.UnitX * 14, Vector3.UnitZ * 12);
        water.AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterial = _surface });
        water.AddComponent(new ReflectWater { mCamera = _eye, MirrorLayer = ~Layers.Mask("Water") });
        return water;
    }

    private Vector4 Through(Vector3 point) =>
        Vector4.Transform(Vector4.Transform(new Vector4(point, 1), _surface.GetMatrix("_ProjMat1")), _surface.GetMatrix("_ProjMat"));

    private Vector2 Seen(Vector3 point) => Through(point) is var at ? new Vector2(at.X, at.Y) / at.W : default;

    private float Depth(Vector3 point) => Through(point) is var at ? at.Z / at.W : 0;
}
