namespace Dawnmere.Game;

/// <summary>Draws a soft outline around the renderer on the same object while it is visible.</summary>
public sealed class FxOutlineRenderer : Behaviour
{
    public Color color = Color.White;

    private Renderer? _renderer;
    private Color _drawn;

    /// <summary>The image effect that currently draws the outline. Each scene has its own.</summary>
    private BlurOutlineManager? _drawnBy;

    protected override void OnCreated() => _renderer = GetComponent<Renderer>();

    protected override void OnEnabled() => Draw(true);

    protected override void OnBecameVisible() => Draw(Enabled);

    protected override void OnDisabled() => Draw(false);

    protected override void OnBecameInvisible() => Draw(false);

    private void Draw(bool draw)
    {
        if (draw == _drawnBy.Exists() || _renderer == null)
            return;
        _drawnBy.OrNull()?.RemoveRenderer(_renderer, _drawn);
        _drawnBy = draw ? BlurOutlineManager.Instance : null;
        _drawnBy?.AddRenderer(_renderer, _drawn = color);
    }
}
