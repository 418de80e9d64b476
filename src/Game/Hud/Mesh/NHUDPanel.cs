namespace Dawnmere.Game;

/// <summary>Draws the labels, pictures and bars that scripts hang below it, between the panels of the interface.</summary>
public sealed class NHUDPanel : Behaviour
{
    /// <summary>Its place among the panels.</summary>
    [field: Bound]
    public int depth
    {
        get;
        set
        {
            field = value;
            if (Host?.GetComponent<UIPanel>() is { } panel) panel.depth = value;
        }
    }

    protected override void OnCreated() => Host.GetOrAddComponent<UIPanel>().depth = depth;
}
