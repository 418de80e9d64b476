/*
 * Applies the loading screen variant of the quality settings, sets the resolution and derives the
 * device level from the chip name.
 */
namespace ZaVidaRideva.GameEngine.Logic;

public static partial class QdQualityManager
{
    /// <summary>Applies reduced settings for loading screens.</summary>
    public static void ApplyLoaderSceneSettingsEx()
    {
        var level = (int)CurrentQuality;
        // The loading value for the current quality can lower the shader detail but not exceed the
        // maximum.
        Rendering.ShaderDetail = Math.Min(_settings.ShaderLODOnLoading[level], _maxShaderDetail);
        ParticleEnabled = _settings.ParticleEnabledOnLoading[level];
        PostEffectEnabled = GPULevel != KyDeviceLevel.Low;
        WaterDistortEnabled = false;
        // Raised last, so that listeners read the values set above.
        OnPostEffectSettingChanged?.Invoke();
    }

    public static void ApplySetResolution()
    {
        ApplyLoaderSceneSettingsEx();
        ResetResolution();
    }

    public static void ResetResolutionEx() => ResetResolution();

    public static void Init_SetResolution(int width, int height, bool fullScreen) => Screen.SetResolution(width, height);

    /// <summary>Detects the level by the version number of the chip.</summary>
    public static void InitDeviceByIOS()
    {
        var version = ParseDigits(Device.GraphicsName);
        // Both limits are exclusive: 11 gives High, 9 and 10 give Middle, 8 gives Low.
        GPULevel = DeviceLevel = version > 10 ? KyDeviceLevel.High : version > 8 ? KyDeviceLevel.Middle : KyDeviceLevel.Low;
        OBDebug.Log($"Chip version {version}: device level {DeviceLevel}");
        TargetFPS = 30;
    }
}
