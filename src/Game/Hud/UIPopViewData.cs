using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>A few words that pop up beside a being, for whoever shows them.</summary>
public class UIPopViewData
{
    /// <summary>Called when it closes.</summary>
    public Action? OnClose;

    public GSprite? Sprite { get; set; }
    public Vector3 OffSet { get; set; }
    public string? PopText { get; set; }

    /// <summary>Seconds.</summary>
    public float Times { get; set; }

    /// <summary>What it says at this moment, null when it is over: for words whose end is not known yet.</summary>
    public Func<string?>? CurrentText { get; set; }

    /// <summary>One of the signs over heads, above the words or in their place.</summary>
    public string? Icon { get; set; }

    // What lies behind the words.
    public string? BakSprite_AtlasName { get; set; }
    public string? BakSprite_Name { get; set; }
}
