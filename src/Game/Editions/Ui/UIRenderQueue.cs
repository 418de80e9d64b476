namespace Dawnmere.Game;

/// <summary>Draws an effect just before a widget or just behind it.</summary>
public class UIRenderQueue : Behaviour
{
    public enum RenderType { front, back }

    public UIWidget? padWidget;
    public RenderType mRenderType;

    /// <summary>What is shown, and what it hangs below.</summary>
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

    /// <summary>Hidden until it is wanted.</summary>
    protected override void OnStarted()
    {
        _renderers = [.. Host.GetComponentsInChildren<Renderer>(includeInactive: true)];
        Host.SetActive(ShowEffect);
    }

    protected override void OnEnabled() => Sort();

    /// <summary>The draw call of a widget changes its place when panels open and close.</summary>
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
