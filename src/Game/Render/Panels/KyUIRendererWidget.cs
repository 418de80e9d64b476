using System.Collections;

namespace Dawnmere.Game;

/// <summary>On an effect in a panel: sets its drawing order among the widgets.</summary>
public sealed class KyUIRendererWidget : Behaviour
{
    /// <summary>The widget that the effect is in front of or behind. Without one, the nearest image above it in the hierarchy.</summary>
    public UIWidget? backWidget;

    public KyUIRendererQueue queue;

    /// <summary>Whether to search for the widget again each time the effect is shown.</summary>
    public bool disableClearWidget;

    /// <summary>Whether to clip the effect already in its first frame.</summary>
    public bool IsForceRefresh;

    /// <summary>Whether to hide the effect until its drawing order is set.</summary>
    public bool AvoidFlashAtFirst;

    [NotSerialized] public KyUIRendererDrawcall? drawcall;
    [NotSerialized] public KyUIRendererPanel? panel;
    [NotSerialized] public Renderer? render;

    /// <summary>Waits until the effect has a parent panel, and registers with it.</summary>
    public IEnumerator AddToPanel()
    {
        yield return WaitForEndOfFrame.Instance;
        render = GetComponent<Renderer>();
        if (render == null)
            yield break;
        if (queue is KyUIRendererQueue.InFrontOfWidget or KyUIRendererQueue.BehindWidget)
            FindWidget();
        while (!panel.Exists())
        {
            if (FindPanel() is { } found)
                panel = found.Host.GetOrAddComponent<KyUIRendererPanel>();
            else
                yield return WaitForEndOfFrame.Instance;
        }
        panel.AddWidget(this);
        if (IsForceRefresh)
            panel.Refresh();
        if (AvoidFlashAtFirst)
            Host.Layer = Layers.ByName("OBUI");
    }

    protected override void OnEnabled()
    {
        if (AvoidFlashAtFirst)
            Host.Layer = Layers.Default;
        StartTask(AddToPanel());
    }

    protected override void OnDisabled()
    {
        StopAllTasks();
        panel?.RemoveWidget(this);
        panel = null;
        if (disableClearWidget)
            backWidget = null;
    }

    /// <summary>Returns the panel of the effect. An overlay effect uses the topmost panel of its window.</summary>
    private UIPanel? FindPanel()
    {
        var nearest = Host.GetComponentInParent<UIPanel>();
        return queue == KyUIRendererQueue.Overlay ? nearest?.GetComponent<UIPanelContain>()?.GetLastUIPanel() ?? nearest : nearest;
    }

    private void FindWidget()
    {
        for (var current = Transform.Parent; current != null && !backWidget.Exists(); current = current.Parent)
            if (current.Host.GetComponent<UIWidget>() is UITexture or UISprite { isValid: true })
                backWidget = current.Host.GetComponent<UIWidget>();
        if (!backWidget.Exists())
            queue = KyUIRendererQueue.Overlay;
    }
}
