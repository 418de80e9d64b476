/*
 * Checks how a graphics card name and a quality setting turn into effects, screen height, texture
 * use and the camera's culling mask. The quality manager, Screen and map settings are static, so a
 * value set in one test would reach the next; Dispose and the clean-up inside the tests put them
 * back. Most tests set the device level or the setting first and then read the results.
 */
using Xunit;

namespace Dawnmere.Game.Tests.Render;

/// <summary>Graphics quality by device and by the setting of the player.</summary>
public sealed class QualityTests : IDisposable
{
    public void Dispose()
    {
        QdQualityManager.InitDeviceLevel(KyDeviceLevel.High);
        Screen.SetWindowSize(1280, 720);
        Screen.SetResolution(0, 0);
    }

    [Theory]
    [InlineData("Adreno (TM) 540", KyDeviceLevel.High)]
    [InlineData("Adreno 530", KyDeviceLevel.Middle)]
    [InlineData("Adreno 429", KyDeviceLevel.Low)]
    [InlineData("Mali-T880", KyDeviceLevel.Middle)]
    [InlineData("Mali-T720", KyDeviceLevel.Low)]
    [InlineData("Mali-G71", KyDeviceLevel.Middle)]
    [InlineData("NVIDIA GeForce GTX 1060/PCIe/SSE2", KyDeviceLevel.High)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", KyDeviceLevel.Middle)]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", KyDeviceLevel.Low)]
    public void Device_level_is_detected_by_the_name_of_the_graphics_card(string name, KyDeviceLevel expected)
    {
        // The list names a card for the high and the middle level, and neither entry matches an
        // Adreno or Mali name, so those cases must be decided without it. The llvmpipe case
        // matches nothing here and is expected to end at Low.
        var list = XElement.Parse("""
            <C><HighLevel><GPU Name="GeForce"/></HighLevel><MiddleLevel><GPU Name="HD Graphics"/></MiddleLevel></C>
            """);
        Assert.Equal(expected, QdQualityManager.GetDeviceLevel(name, list));
    }

    [Fact]
    public void Setting_cannot_enable_expensive_effects_on_a_weak_device()
    {
        var changes = 0;
        QdQualityManager.OnQualitySettingChanged += Count;
        QdQualityManager.InitDeviceLevel(KyDeviceLevel.Low);
        Screen.SetWindowSize(1920, 1080);
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        // The player asks for High, but the device level Low wins: shadows, post effects and
        // smooth edges stay off and the shader detail is 150. The height still equals the full
        // 1080 of the window.
        Assert.Equal((false, false, false, 150, 1080),
            (QdQualityManager.ShadowEnabled, QdQualityManager.PostEffectEnabled, Rendering.SmoothEdges, Rendering.ShaderDetail,
                Screen.Height));
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        // The count covers the level change and both assignments of High together.
        Assert.Equal(2, changes);

        // The setting is not assigned again, so the manager must remember High and apply it as
        // soon as the device level allows it.
        QdQualityManager.InitDeviceLevel(KyDeviceLevel.High);
        Assert.Equal((true, true, true, 300),
            (QdQualityManager.ShadowEnabled, QdQualityManager.PostEffectEnabled, Rendering.SmoothEdges, Rendering.ShaderDetail));
        // The event is static and would otherwise go on calling Count after this test.
        QdQualityManager.OnQualitySettingChanged -= Count;

        void Count() => changes++;
    }

    [Fact]
    public void Short_list_keeps_the_other_default_values()
    {
        var settings = new KyRenderSettings();
        // Shadow gives three numbers for four places, expected as false, true, false, and the
        // fourth keeps its default. ScreenScale is a percentage, so 50 becomes 0.5 in the first
        // place alone. The empty MaxRes changes nothing.
        settings.LoadFrom(XElement.Parse("""<Q Shadow="0,2,-1" ScreenScale="50" MaxRes=""/>"""));
        Assert.Equal([false, true, false, false], settings.ShadowEnable);
        Assert.Equal([0.5f, 1, 1, 0.7f], settings.ScreenScale);
        Assert.Equal([1080, 1080, 960, 720], settings.MaxScreenHeight);
    }

    [Theory]
    [InlineData(KyQualitySetting.High, true)]
    [InlineData(KyQualitySetting.Middle, false)]
    public void Bump_maps_are_removed_at_lower_quality_and_restored(KyQualitySetting setting, bool hasBumpMap)
    {
        var bumpMap = new Texture2D(1, 1);
        var wall = new Material("Artist/Mobile Specular Standard");
        wall.SetTexture("_BumpMap", bumpMap);
        var scene = new SceneObject("scene");
        new SceneObject("wall", scene).AddComponent(new MeshRenderer { SharedMaterial = wall });
        QdQualityManager.CollectBumpMaps();
        QdQualityManager.QualitySetting = setting;
        QdQualityManager.CollectBumpMaps(); // the second call must not forget the removed maps
        Assert.Equal(hasBumpMap, wall.GetTexture("_BumpMap") == bumpMap);
        // Going back to High must return the very same texture object, which works only if the
        // manager still holds it while the material does not.
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        Assert.Same(bumpMap, wall.GetTexture("_BumpMap"));
        QdQualityManager.ClearBumpMaps();
        EngineObject.DestroyNow(scene);
    }

    [Theory]
    [InlineData(KyQualitySetting.High, true, true)]
    [InlineData(KyQualitySetting.Middle, false, true)]
    [InlineData(KyQualitySetting.Low, false, false)]
    public void Quality_setting_hides_small_objects_on_the_next_map(KyQualitySetting setting, bool showsTiny, bool showsSmall)
    {
        const int MapCode = 78;
        using var folders = new GameFolders();
        folders.Write("package/StreamingAssets/Map/moor.awb", BundleWriter.Write([("scene.prefab", "<Object name='scene'/>"u8.ToArray())]));
        ConfigSettings.GetSettingsMapVODict()[MapCode] = new SettingMapVO { Code = MapCode, ResName = "moor.awb" };
        var host = GameHost.Start("en");
        // The setting has to be in place before loading begins, because the mask is read from the
        // camera after the map has loaded.
        QdQualityManager.QualitySetting = setting;
        var loading = host.StartTask(LoadedMap.Load(MapCode));
        // Loading needs steps of the game loop as well as real time, hence the short sleep. The
        // limit of 500 rounds turns a load that hangs into a failed test.
        for (var i = 0; i < 500 && !loading.IsDone; i++)
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
        // The mask is copied first so that the map, its settings row and the host are gone before
        // the assertion can throw.
        var cullingMask = Global.MainCamera!.CullingMask;
        LoadedMap.Clear();
        ConfigSettings.GetSettingsMapVODict().Remove(MapCode);
        GameHost.End();
        Assert.Equal((showsTiny, showsSmall), ((cullingMask & Layers.Mask("HighLOD")) != 0, (cullingMask & Layers.Mask("MiddleLOD")) != 0));
    }
}
