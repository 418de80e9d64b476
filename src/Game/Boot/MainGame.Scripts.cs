using System.Numerics;
using System.Reflection;

namespace Dawnmere.Game;

// What scripts ask of the component.
public partial class MainGame
{
    public StageSL? Stage => Global.MainStage;

    public Camera? MainCamera => Global.MainCamera;

    public Camera? UICamera => Global.UICamera;

    /// <summary>Whether a point of the window belongs to the interface.</summary>
    public static bool IsHasUITouch(float x, float y, float z) => Global.UICamera.Exists() && UIPointer.ObjectAt(new Vector2(x, y)) != null;

    /// <summary>Writes down what the machine is, for whoever looks for a fault.</summary>
    public static void DeviceInfo() => EngineLog.Info("设备信息 |" + string.Concat(
        typeof(Device).GetProperties(BindingFlags.Public | BindingFlags.Static).Select(static fact => $"\n{fact.Name}={fact.GetValue(null)}")));
}
