using Xunit;

namespace Dawnmere.Game.Tests.Render;

/// <summary>What is drawn follows from the machine, and then from the player.</summary>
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
    public void ACardIsKnownByItsName(string name, KyDeviceLevel expected)
    {
        var list = XElement.Parse("""<C><HighLevel><GPU Name="GeForce"/></HighLevel><MiddleLevel><GPU Name="HD Graphics"/></MiddleLevel></C>""");
        Assert.Equal(expected, QdQualityManager.GetDeviceLevel(name, list));
    }

    [Fact]
    public void WithoutACardTheChoiceCannotBringBackWhatIsTooSlow()
    {
        var told = 0;
        QdQualityManager.OnQualitySettingChanged += Count;
        QdQualityManager.InitDeviceLevel(KyDeviceLevel.Low);
        Screen.SetWindowSize(1920, 1080);
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        Assert.Equal((false, false, false, 150, 1080),
            (QdQualityManager.ShadowEnabled, QdQualityManager.PostEffectEnabled, Rendering.SmoothEdges, Rendering.ShaderDetail,
                Screen.Height));
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        Assert.Equal(2, told);

        QdQualityManager.InitDeviceLevel(KyDeviceLevel.High);
        Assert.Equal((true, true, true, 300),
            (QdQualityManager.ShadowEnabled, QdQualityManager.PostEffectEnabled, Rendering.SmoothEdges, Rendering.ShaderDetail));
        QdQualityManager.OnQualitySettingChanged -= Count;

        void Count() => told++;
    }

    [Fact]
    public void AListThatIsTooShortKeepsTheRest()
    {
        var settings = new KyRenderSettings();
        settings.LoadFrom(XElement.Parse("""<Q Shadow="0,2,-1" ScreenScale="50" MaxRes=""/>"""));
        Assert.Equal([false, true, false, false], settings.ShadowEnable);
        Assert.Equal([0.5f, 1, 1, 0.7f], settings.ScreenScale);
        Assert.Equal([1080, 1080, 960, 720], settings.MaxScreenHeight);
    }

    [Theory]
    [InlineData(KyQualitySetting.High, true)]
    [InlineData(KyQualitySetting.Middle, false)]
    public void ReliefGoesWithTheDetailAndComesBack(KyQualitySetting chosen, bool hasRelief)
    {
        var relief = new Texture2D(1, 1);
        var wall = new Material("Artist/Mobile Specular Standard");
        wall.SetTexture("_BumpMap", relief);
        var scene = new SceneObject("scene");
        new SceneObject("wall", scene).AddComponent(new MeshRenderer { SharedMaterial = wall });
        QdQualityManager.CollectBumpMaps();
        QdQualityManager.QualitySetting = chosen;
        QdQualityManager.CollectBumpMaps(); // twice: what is away now is not forgotten
        Assert.Equal(hasRelief, wall.GetTexture("_BumpMap") == relief);
        QdQualityManager.QualitySetting = KyQualitySetting.High;
        Assert.Same(relief, wall.GetTexture("_BumpMap"));
        QdQualityManager.ClearBumpMaps();
        EngineObject.DestroyNow(scene);
    }

    [Theory]
    [InlineData(KyQualitySetting.High, true, true)]
    [InlineData(KyQualitySetting.Middle, false, true)]
    [InlineData(KyQualitySetting.Low, false, false)]
    public void TheNextLandLeavesOutSmallThingsToo(KyQualitySetting chosen, bool showsTiny, bool showsSmall)
    {
        const int Land = 78;
        using var folders = new GameFolders();
        folders.Write("package/StreamingAssets/Map/moor.awb", BundleWriter.Write([("scene.prefab", "<Object name='scene'/>"u8.ToArray())]));
        ConfigSettings.GetSettingsMapVODict()[Land] = new SettingMapVO { Code = Land, ResName = "moor.awb" };
        var host = GameHost.Start("en");
        QdQualityManager.QualitySetting = chosen;
        var loading = host.StartTask(LoadedMap.Load(Land));
        for (var i = 0; i < 500 && !loading.IsDone; i++)
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
        var seen = Global.MainCamera!.CullingMask;
        LoadedMap.Clear();
        ConfigSettings.GetSettingsMapVODict().Remove(Land);
        GameHost.End();
        Assert.Equal((showsTiny, showsSmall), ((seen & Layers.Mask("HighLOD")) != 0, (seen & Layers.Mask("MiddleLOD")) != 0));
    }
}
