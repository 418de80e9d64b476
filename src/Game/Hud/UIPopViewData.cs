using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Content of a speech bubble.</summary>
public class UIPopViewData
{
    /// <summary>Called when the bubble closes.</summary>
    public Action? OnClose;

    public GSprite? Sprite { get; set; }
    public Vector3 OffSet { get; set; }
    public string? PopText { get; set; }

    /// <summary>In seconds.</summary>
    public float Times { get; set; }

    /// <summary>Returns the current text, or null to close the bubble. For texts that change or have no fixed duration.</summary>
    public Func<string?>? CurrentText { get; set; }

    /// <summary>Icon above the text, or in its place.</summary>
    public string? Icon { get; set; }

    // The background of the text.
    public string? BakSprite_AtlasName { get; set; }
    public string? BakSprite_Name { get; set; }
}
