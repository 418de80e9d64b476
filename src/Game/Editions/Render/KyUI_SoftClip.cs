/*
 * Copies the panel's clip range and arguments into the materials of child renderers that have the
 * clip property, and repeats this when the panel reports updated draw calls with changed values.
 */
namespace Dawnmere.Game;

/// <summary>On a UI panel: clips the effects below it at the panel's edges, without changing their order.</summary>
public sealed class KyUI_SoftClip : Behaviour
{
    private UIPanel? _panel;
    private (System.Numerics.Vector4, System.Numerics.Vector4) _shown;

    public void ForceUpdate() => Refresh();

    public void Refresh()
    {
        if (!_panel.Exists())
            return;
        // Remembered so that later draw call updates with the same clip skip the walk over all
        // renderers. Effects added while the clip stays the same therefore need an explicit
        // refresh.
        _shown = (_panel.ClipRange, _panel.ClipArgs);
        foreach (var renderer in Host.GetComponentsInChildren<Renderer>())
            foreach (var material in renderer.Materials)
                if (material?.HasProperty("_ClipRange0") == true)
                {
                    material.SetVector("_ClipRange0", _panel.ClipRange);
                    material.SetVector("_ClipArgs0", _panel.ClipArgs);
                }
    }

    protected override void OnCreated()
    {
        _panel = GetComponent<UIPanel>();
        if (_panel != null)
            _panel.onDrawcallUpdated += RefreshIfClipChanged;
    }

    protected override void OnDestroyed()
    {
        if (_panel != null)
            _panel.onDrawcallUpdated -= RefreshIfClipChanged;
    }

    private void RefreshIfClipChanged()
    {
        // The handler is only registered once a panel was found, hence no null check.
        if (_shown != (_panel!.ClipRange, _panel.ClipArgs))
            Refresh();
    }
}
