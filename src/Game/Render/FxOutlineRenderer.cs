/*
 * Adds the renderer on its object to the outline manager when the behaviour is enabled or comes
 * into view, and removes it when it is disabled or goes out of view.
 */
namespace Dawnmere.Game;

/// <summary>Draws a soft outline around the renderer on its object, while that is seen.</summary>
public sealed class FxOutlineRenderer : Behaviour
{
    public Color color = Color.White;

    private Renderer? _renderer;
    private bool _isDrawn;

    protected override void OnCreated() => _renderer = GetComponent<Renderer>();

    protected override void OnEnabled() => Draw(true);

    protected override void OnBecameVisible() => Draw(Enabled);

    protected override void OnDisabled() => Draw(false);

    protected override void OnBecameInvisible() => Draw(false);

    private void Draw(bool draw)
    {
        // Without a manager _isDrawn keeps its value, so the next event tries again.
        if (draw == _isDrawn || _renderer == null || BlurOutlineManager.Instance is not { } outlines)
            return;
        _isDrawn = draw;
        if (draw)
            outlines.AddRenderer(_renderer, color);
        else
            outlines.RemoveRenderer(_renderer, color);
    }
}
