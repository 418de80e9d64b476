using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class EngineUtils
{
    /// <summary>Moves a panel out of sight, or back to a depth.</summary>
    public static void HidePanel(Transform? panel, bool hide, float value)
    {
        if (panel.Exists())
            panel.LocalPosition = panel.LocalPosition with { Z = hide ? Hidden : value };
    }

    /// <summary>A colour as the tags of texts want it: "rrggbb", whatever its opacity.</summary>
    public static string ConvertToWidgetColor(uint color) => (color & 0xffffff).ToString("x6");
}
