namespace Dawnmere.Game;

// Nesting depth of open windows. Scripts can place objects by it.
public partial class GChildWindow
{
    /// <summary>Distance between two nested windows. A modal window uses the large step.</summary>
    public static int Step4 = 4, Step1000 = 1000;

    /// <summary>Position of the topmost window.</summary>
    public static int ZZ = 100;

    /// <summary>Distance from each open window to the next one.</summary>
    public static readonly Stack<int> NestStepZs = [];

    private static int TopStep => NestStepZs.TryPeek(out var step) ? step : Step4;

    /// <summary>Call this when a window opens above the others.</summary>
    public static void PushZ(bool isShowModal)
    {
        ZZ += TopStep;
        NestStepZs.Push(isShowModal ? Step1000 : Step4);
    }

    /// <summary>Call this when the topmost window closes.</summary>
    public static void PopZ()
    {
        if (NestStepZs.TryPop(out _)) ZZ -= TopStep;
    }

    /// <summary>Moves an object with all its children to a layer, and centres it.</summary>
    public void ResetLayer(Transform trans, string layerName)
    {
        foreach (var part in trans.Host.GetComponentsInChildren<Transform>(includeInactive: true))
            part.Host.Layer = Layers.ByName(layerName);
        trans.LocalPosition = new(0, 0, trans.LocalPosition.Z);
    }
}
