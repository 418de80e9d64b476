using System.Globalization;
using System.Numerics;
using System.Text;

namespace ZaVidaRideva.GameEngine.Logic;

public static class DebugHelper
{
    /// <summary>Lists the objects at the root of the scene, without the interface.</summary>
    public static string ShowAllObjects()
    {
        var text = new StringBuilder();
        foreach (var sceneObject in World.RootObjects)
            if (sceneObject.Layer != Layers.ByName("UI"))
                text.Append(CultureInfo.InvariantCulture,
                    $"Object.Name={sceneObject.Name}, Active={sceneObject.ActiveSelf}, "
                    + $"Position={Text(sceneObject.Transform.LocalPosition)}, ")
                    .Append(CultureInfo.InvariantCulture,
                        $"Roation={Text(sceneObject.Transform.LocalRotation.AsVector4())}, "
                        + $"Scale={Text(sceneObject.Transform.LocalScale)}, ChildCount={sceneObject.Transform.ChildCount}\n");
        var count = World.RootObjects
            .Sum(static sceneObject => sceneObject.GetComponentsInChildren<Transform>(includeInactive: true).Count());
        return text.Append(CultureInfo.InvariantCulture, $"{count} - objects\n").ToString();
    }

    /// <summary>Writes a vector as "(1.0, 2.5, 0.0)".</summary>
    internal static string Text(IFormattable vector) =>
        vector.ToString("0.0", CultureInfo.InvariantCulture).Replace('<', '(').Replace('>', ')');
}
