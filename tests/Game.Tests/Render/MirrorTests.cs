/*
 * Tests the mirror camera of ReflectWater, the choice between fine and plain water, and the fog
 * that UnderWaterEffect sets during a dive. The reflection tests share one camera and the _surface
 * material, from which Project reads the matrices that the mirror writes. Frames runs the loop so
 * that components can react. Quality and fog are static, so Dispose resets them before it ends the
 * host.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Reflections, water quality, and the fog under water.</summary>
public sealed class MirrorTests : IDisposable
{
    private readonly Camera _camera;
    private readonly Material _surface = new("Artist/Scene/ReflectWater");

    public MirrorTests()
    {
        World.Clear(survivorsToo: true);
        _camera = new SceneObject("camera") { Tag = "MainCamera" }.AddComponent(new Camera { FieldOfView = 50 });
        _camera.Transform.Position = new Vector3(2, 6, -8);
        _camera.Transform.LocalEulerAngles = new Vector3(35, 10, 0);
        // Excluding a layer here shows later that the mirror camera combines this mask with
        // MirrorLayer.
        _camera.CullingMask = ~Layers.Mask("OBUI");
    }

    public void Dispose()
    {
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        Atmosphere.Reset();
        GameHost.End();
    }

    [Fact]
    public void Reflection_appears_at_the_mirrored_position()
    {
        const float Level = 1;
        var water = AddWater(Level);
        Frames(4);
        Assert.Equal(~Layers.Mask("OBUI", "Water"),
            SceneObject.FindAll<Camera>().Single(static camera => camera.Host.Name == "MirrorCamera").CullingMask);
        var point = new Vector3(1, 3.5f, 2);
        // The reflection is visible where the line from the camera to the mirrored point crosses the water.
        var origin = _camera.Transform.Position;
        // Mirroring at level 1 turns height 3.5 into 2 - 3.5 = -1.5. The camera is at height 6, so
        // the line crosses the water after (6 - 1) / (6 + 1.5) = 2/3 of its length, at about
        // (1.33, 1, -1.33).
        var image = point with { Y = 2 * Level - point.Y };
        var crossing = Vector3.Lerp(origin, image, (origin.Y - Level) / (origin.Y - image.Y));
        Assert.True(Vector2.Distance(ProjectToScreen(crossing), ProjectToScreen(point)) < 0.001f);
        // Depth from -1 to 1 is inside the view volume; less than -1 is in front of the near
        // plane, which must therefore cut at the water surface.
        Assert.InRange(Depth(point), -1, 1);
        Assert.True(Depth(point with { Y = Level - 0.5f }) < -1); // points below the surface are not reflected

        // An unchanged version means that nothing was written to the material while the camera
        // stood still. A single frame after the move must be enough to update it.
        var version = _surface.Version;
        Frames(3);
        Assert.Equal(version, _surface.Version);
        _camera.Transform.Position += Vector3.UnitX;
        Frames(1);
        Assert.NotEqual(version, _surface.Version);

        // A positive pitch looks down, so -60 turns the view upwards and the water leaves it. The
        // mirror camera must then stop drawing.
        _camera.Transform.LocalEulerAngles = new Vector3(-60, 10, 0); // looks at the sky
        Frames(3);
        Assert.False(SceneObject.FindAll<Camera>().Single(static camera => camera.Host.Name == "MirrorCamera").Enabled);
        // The mirror camera is an object of its own, so the water has to take it along when it is
        // destroyed.
        EngineObject.Destroy(water);
        Frames(2);
        Assert.Null(SceneObject.Find("MirrorCamera"));
    }

    [Fact]
    public void Reflection_returns_when_it_is_enabled_again()
    {
        var mirror = AddWater(0).GetComponent<ReflectWater>()!;
        Frames(3);
        // The camera is fetched once, so the test requires this same object to be switched off and
        // on again, not replaced.
        var mirrorCamera = SceneObject.FindAll<Camera>().Single(static camera => camera.Host.Name == "MirrorCamera");
        foreach (var on in new[] { false, true })
        {
            mirror.Enabled = on;
            Frames(2);
            Assert.Equal(on, mirrorCamera.Enabled);
        }
    }

    [Theory]
    [InlineData(KyQualitySetting.High, KyDeviceLevel.High, true)]
    [InlineData(KyQualitySetting.Middle, KyDeviceLevel.High, true)]
    [InlineData(KyQualitySetting.Low, KyDeviceLevel.High, false)]
    [InlineData(KyQualitySetting.High, KyDeviceLevel.Low, false)]   // no graphics card
    public void Water_quality_depends_on_setting_and_device(KyQualitySetting setting, KyDeviceLevel device, bool isFine)
    {
        QdQualityManager.InitDeviceLevel(device);
        QdQualityManager.QualitySetting = setting;
        var fine = new SceneObject("fine");
        var plain = new SceneObject("plain");
        new SceneObject("lake").AddComponent(new SVWaterQualityController { high = [fine], low = [plain] });
        // No frame runs, so the controller must have chosen when it was added. The static device
        // level is put back before the assertion, because a failure would otherwise leave it
        // changed.
        QdQualityManager.InitDeviceLevel(KyDeviceLevel.High);
        Assert.Equal((isFine, !isFine), (fine.ActiveSelf, plain.ActiveSelf));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]  // the water is destroyed during the dive
    public void Fog_is_restored_after_diving(bool isDestroyed)
    {
        Atmosphere.Fog = true;
        Atmosphere.FogColor = Color.White;
        var water = new SceneObject("water");
        // The box reaches from -2 to 2, so the diver starts inside at the origin and is outside at
        // x = 9.
        water.AddComponent(new BoxCollider { Size = new Vector3(4), IsTrigger = true });
        water.AddComponent<UnderWaterEffect>();
        var diver = new SceneObject("diver") { Tag = "WaterColler" };
        diver.AddComponent<BoxCollider>();
        diver.AddComponent<TriggerActivator>();
        Frames(3);
        Assert.Equal((new Color(0, 0.4f, 0.7f, 0.6f), 0.04f), (Atmosphere.FogColor, Atmosphere.FogDensity));
        if (isDestroyed)
            EngineObject.Destroy(water);
        else
            diver.Transform.Position = new Vector3(9, 0, 0);
        Frames(3);
        // Fog density was never set here, so 0 is the value from before the dive.
        Assert.Equal((true, Color.White, 0), (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogDensity));
    }

    private static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step(0.1);
    }

    private SceneObject AddWater(float level)
    {
        var water = new SceneObject("water") { Layer = Layers.ByName("Water") };
        // The object is at height 0 and its mesh at the water level, as in the game's models.
        var mesh = new Mesh().SetQuad(new Vector3(-6, level, -3), Vector3.UnitX * 14, Vector3.UnitZ * 12);
        // The quad covers x from -6 to 8 and z from -3 to 9. As only the mesh is raised, the
        // mirror cannot take its level from the object's position.
        water.AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterial = _surface });
        water.AddComponent(new ReflectWater { mCamera = _camera, MirrorLayer = ~Layers.Mask("Water") });
        return water;
    }

    /// <summary>
    /// System.Numerics multiplies row vectors from the left, so _ProjMat1 is applied first and
    /// _ProjMat second. The result is not yet divided by W.
    /// </summary>
    private Vector4 Project(Vector3 point) =>
        Vector4.Transform(Vector4.Transform(new Vector4(point, 1), _surface.GetMatrix("_ProjMat1")), _surface.GetMatrix("_ProjMat"));

    /// <summary>
    /// "is var" matches any value and serves to name the result, so the default branch is not
    /// reached.
    /// </summary>
    private Vector2 ProjectToScreen(Vector3 point) =>
        Project(point) is var projected ? new Vector2(projected.X, projected.Y) / projected.W : default;

    private float Depth(Vector3 point) => Project(point) is var projected ? projected.Z / projected.W : 0;
}
