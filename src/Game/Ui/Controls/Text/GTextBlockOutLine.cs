/*
 * Extends TextBlock with properties that only store what is set, and a click hook that does
 * nothing unless a subclass overrides it.
 */
namespace Dawnmere.Game;

/// <summary>A text, with more properties that older screens set.</summary>
public class GTextBlockOutLine : TextBlock
{
    /// <summary>
    /// Hides the inherited member, so code holding a TextBlock reference does not reach this value.
    /// </summary>
    public new uint fontBorder { get; set; }
    public double TextSize { get; set; }
    public bool TextUnderLine { get; set; }
    public SolidColorBrush? TextColor { get; set; }
    public double BodyWidth { get; set; }
    public double TextWidth { get; set; }
    public double TextHeight { get; set; }
    public bool center { get; set; }

    public virtual void OnClick(string key)
    {
    }
}
