using System.Numerics;
using System.Reflection;

namespace Dawnmere.Game;

// What the machine is like, for scripts and for whoever looks for a fault.
public partial class MainGame
{
    public StageSL? Stage => Global.MainStage;

    public Camera? MainCamera => Global.MainCamera;

    public Camera? UICamera => Global.UICamera;

    public UIJoystick? Joystick => Global.Joystick;

    public FxGrabBlurBackground? grabBlurBackgroud => Global.fxGrabBlurBackground;

    /// <summary>Whether a point of the window belongs to the interface.</summary>
    public static bool IsHasUITouch(float x, float y, float z) => Global.UICamera.Exists() && UIPointer.ObjectAt(new Vector2(x, y)) != null;

    /// <summary>Where a notch takes a piece of the screen, everything that is pinned to that edge stands beside it.</summary>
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

    /// <summary>Writes down what the machine is, for whoever looks for a fault.</summary>
    public static void DeviceInfo() => EngineLog.Info("设备信息 |" + string.Concat(
        typeof(Device).GetProperties(BindingFlags.Public | BindingFlags.Static).Select(static fact => $"\n{fact.Name}={fact.GetValue(null)}")));
}
