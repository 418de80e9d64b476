namespace Dawnmere.Game;

/// <summary>Where an effect inside a panel lies to the widgets there.</summary>
public enum KyUIRendererQueue { InFrontOfWidget, BehindWidget, Background, Overlay }

/// <summary>Gives one renderer of an effect its place among the widgets of its panel.</summary>
[Pending]
public partial class KyUIRendererWidget : Behaviour
{
    public KyUIRendererQueue queue;
    public UIWidget? backWidget;
}
