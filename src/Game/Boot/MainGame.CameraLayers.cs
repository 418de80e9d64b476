namespace Dawnmere.Game;

// What the camera of the world shows at the chosen quality: small things stand on two layers of their own.
public partial class MainGame
{
    private static Camera? _configuredCamera;

    /// <summary>The layers that it shows while nobody hides any of them.</summary>
    public static int MainCameraCullingMask { get; private set; }

    /// <summary>A camera that somebody has changed for a while stays as it is; he gives it back by himself.</summary>
    internal static void ApplyQualityLayers()
    {
        if (!Global.MainCamera.Exists())
            return;
        if (_configuredCamera != Global.MainCamera)
            (_configuredCamera, MainCameraCullingMask) = (Global.MainCamera, Global.MainCamera.CullingMask);
        var isOwn = Global.MainCamera.CullingMask == MainCameraCullingMask;
        var high = 1 << Layers.ByName("HighLOD");
        var middle = 1 << Layers.ByName("MiddleLOD");
        MainCameraCullingMask = MainCameraCullingMask & ~(high | middle) | QdQualityManager.CurrentQuality switch
        {
            KyRenderQuality.High => high | middle,
            KyRenderQuality.Middle => middle,
            _ => 0,
        };
        if (isOwn) Global.MainCamera.CullingMask = MainCameraCullingMask;
    }

    /// <summary>Shows everything again.</summary>
    internal static void OpenSceneCamera()
    {
        if (_configuredCamera.Exists() && _configuredCamera == Global.MainCamera) _configuredCamera.CullingMask = MainCameraCullingMask;
    }
}
