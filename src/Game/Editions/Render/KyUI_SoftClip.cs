namespace Dawnmere.Game;

/// <summary>On a panel: ends the effects below it at its edges and leaves their order alone.</summary>
public sealed class KyUI_SoftClip : Behaviour
{
    private UIPanel? mPanel;
    private (System.Numerics.Vector4, System.Numerics.Vector4) _shown;

    public void ForceUpdate() => Refresh();

    public void Refresh()
    {
        if (!mPanel.Exists())
            return;
        _shown = (mPanel.ClipRange, mPanel.ClipArgs);
        foreach (var renderer in Host.GetComponentsInChildren<Renderer>())
            foreach (var material in renderer.Materials)
                if (material?.HasProperty("_ClipRange0") == true)
                {
                    material.SetVector("_ClipRange0", mPanel.ClipRange);
                    material.SetVector("_ClipArgs0", mPanel.ClipArgs);
                }
    }

    protected override void OnCreated()
    {
        mPanel = GetComponent<UIPanel>();
        if (mPanel != null)
            mPanel.onDrawcallUpdated += Follow;
    }

    protected override void OnDestroyed()
    {
        if (mPanel != null)
            mPanel.onDrawcallUpdated -= Follow;
    }

    private void Follow()
    {
        if (_shown != (mPanel!.ClipRange, mPanel.ClipArgs))
            Refresh();
    }
}
