namespace Dawnmere.Game;

/// <summary>Draws an effect directly in front of a widget or behind it.</summary>
public class UIRenderQueue : Behaviour
{
    public enum RenderType { front, back }

    public UIWidget? padWidget;
    public RenderType mRenderType;

    /// <summary>The effect and its parent.</summary>
    public SceneObject? mEffect, mEffectParent;

    private Renderer[] _renderers = [];
    private int _lastRenderQueue;

    public bool ShowEffect
    {
        get;
        set
        {
            field = value;
            Host.SetActive(false);
            Host.SetActive(value);
        }
    }

    protected override void OnCreated()
    {
        if (mEffect.Exists())
            UITools.AddChild(mEffectParent.OrNull() ?? Host, mEffect);
    }

    /// <summary>Hides the effect until it is requested.</summary>
    protected override void OnStarted()
    {
        _renderers = [.. Host.GetComponentsInChildren<Renderer>(includeInactive: true)];
        Host.SetActive(ShowEffect);
    }

    protected override void OnEnabled() => Sort();

    /// <summary>Updates the order in each frame, because the widget's draw call moves when panels open or close.</summary>
    protected override void OnLateUpdate() => Sort();

    private void Sort()
    {
        if (padWidget.OrNull()?.drawCall is not { } call || _renderers.Length == 0)
            return;
        var queue = call.renderQueue + (mRenderType == RenderType.front ? 1 : -1);
        if (queue == _lastRenderQueue)
            return;
        _lastRenderQueue = queue;
        foreach (var renderer in _renderers)
            if (renderer.Exists() && renderer.Material is { } own)
                own.RenderQueue = queue;
    }
}
