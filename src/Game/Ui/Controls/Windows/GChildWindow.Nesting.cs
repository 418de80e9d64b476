namespace Dawnmere.Game;

// How deep windows lie in each other, for scripts that place things by it.
public partial class GChildWindow
{
    /// <summary>From a window to one that opens above it; a modal one leaves room for whatever it darkens.</summary>
    public static int Step4 = 4, Step1000 = 1000;

    /// <summary>How near the topmost window is.</summary>
    public static int ZZ = 100;

    /// <summary>The steps of the windows that are open in each other.</summary>
    public static readonly Stack<int> NestStepZs = [];

    private static int TopStep => NestStepZs.TryPeek(out var step) ? step : Step4;

    /// <summary>A window opens above the others.</summary>
    public static void PushZ(bool isShowModal)
    {
        ZZ += TopStep;
        NestStepZs.Push(isShowModal ? Step1000 : Step4);
    }

    /// <summary>The topmost closes.</summary>
    public static void PopZ()
    {
        if (NestStepZs.TryPop(out _)) ZZ -= TopStep;
    }

    /// <summary>Moves a thing and all below it to a layer.</summary>
    public void ResetLayer(Transform trans, string layerName)
    {
        foreach (var part in trans.Host.GetComponentsInChildren<Transform>(includeInactive: true))
            part.Host.Layer = Layers.ByName(layerName);
        trans.LocalPosition = new(0, 0, trans.LocalPosition.Z);
    }
}
