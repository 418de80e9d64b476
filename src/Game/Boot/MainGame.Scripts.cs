using System.Numerics;
using System.Reflection;

namespace Dawnmere.Game;

// Access for the scripts, and information about the machine.
public partial class MainGame
{
    public StageSL? Stage => Global.MainStage;

    public Camera? MainCamera => Global.MainCamera;

    public Camera? UICamera => Global.UICamera;

    public UIJoystick? Joystick => Global.Joystick;

    public FxGrabBlurBackground? grabBlurBackgroud => Global.fxGrabBlurBackground;

    /// <summary>Whether a part of the interface is at this point of the window.</summary>
    public static bool IsHasUITouch(float x, float y, float z) => Global.UICamera.Exists() && UIPointer.ObjectAt(new Vector2(x, y)) != null;

    /// <summary>Moves the parts of the interface at an edge of the screen, so that a notch does not cover them.</summary>
    public static void OnScreenOrientationChange()
    {
        var screen = NotchScreenSolution.Instance;
        var notch = screen.SpecialAndroidModel(Device.Model)?.offsetVal ?? 0;
        MyUIAnchor.NotchOffset = screen.orientation switch
        {
            ScreenOrientation.LandscapeLeft => new Vector4(notch, 0, 0, 0),
            ScreenOrientation.LandscapeRight => new Vector4(0, 0, notch, 0),
            _ => default,
        };
    }

    /// <summary>Writes all properties of the machine to the log.</summary>
    public static void DeviceInfo() => EngineLog.Info("设备信息 |unsupportedIdentifier=n/a" + string.Concat(
        typeof(Device).GetProperties(BindingFlags.Public | BindingFlags.Static)
            .Select(static fact => $"\n{fact.Name}={fact.GetValue(null)}")));
}
