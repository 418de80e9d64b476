namespace ZaVidaRideva.GameEngine.Logic;

public static partial class EngineUtils
{
    /// <summary>Far enough behind the camera to hide a panel.</summary>
    private const float HiddenDepth = -100000;

    /// <summary>Moves a panel out of the visible area, or back to a depth.</summary>
    public static void HidePanel(Transform? panel, bool hide, float value)
    {
        if (panel.Exists())
            panel.LocalPosition = panel.LocalPosition with { Z = hide ? HiddenDepth : value };
    }

    /// <summary>Returns a colour as "rrggbb" for text tags, without its opacity.</summary>
    public static string ConvertToWidgetColor(uint color) => (color & 0xffffff).ToString("x6");
}
