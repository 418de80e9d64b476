namespace Dawnmere.Game;

// Layers that the main camera shows at each quality. Small objects are on two layers of their own.
public partial class MainGame
{
    private static Camera? _configuredCamera;

    /// <summary>Layers that the main camera shows while none is hidden.</summary>
    public static int MainCameraCullingMask { get; private set; }

    /// <summary>Applies the quality to the main camera. If its layers were changed for a while, they stay as they are until they are
    /// restored.</summary>
    internal static void ApplyQualityLayers()
    {
        if (!Global.MainCamera.Exists())
            return;
        if (_configuredCamera != Global.MainCamera)
        {
            _configuredCamera = Global.MainCamera;
            MainCameraCullingMask = Global.MainCamera.CullingMask;
        }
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

    /// <summary>Shows all layers again.</summary>
    internal static void OpenSceneCamera()
    {
        if (_configuredCamera.Exists() && _configuredCamera == Global.MainCamera) _configuredCamera.CullingMask = MainCameraCullingMask;
    }
}
