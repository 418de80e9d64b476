using System.Collections;

namespace Dawnmere.Game;

/// <summary>On an effect in a panel: says where among the widgets it is drawn.</summary>
public sealed class KyUIRendererWidget : Behaviour
{
    /// <summary>The widget that it stands before or behind. Without one: the nearest picture above it.</summary>
    public UIWidget? backWidget;

    public KyUIRendererQueue queue;

    /// <summary>Looks for its widget anew each time it is shown.</summary>
    public bool disableClearWidget;

    /// <summary>Ends at the panel's edges from its first picture on.</summary>
    public bool IsForceRefresh;

    /// <summary>Is not seen before it has its place.</summary>
    public bool AvoidFlashAtFirst;

    [NotSerialized] public KyUIRendererDrawcall? drawcall;
    [NotSerialized] public KyUIRendererPanel? panel;
    [NotSerialized] public Renderer? render;

    /// <summary>Waits for a panel above it and joins that.</summary>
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

    /// <summary>What lies over everything lies over the last panel of its window too.</summary>
    private UIPanel? FindPanel()
    {
        var nearest = Host.GetComponentInParent<UIPanel>();
        return queue == KyUIRendererQueue.Overlay ? nearest?.GetComponent<UIPanelContain>()?.GetLastUIPanel() ?? nearest : nearest;
    }

    private void FindWidget()
    {
        for (var at = Transform.Parent; at != null && !backWidget.Exists(); at = at.Parent)
            if (at.Host.GetComponent<UIWidget>() is UITexture or UISprite { isValid: true })
                backWidget = at.Host.GetComponent<UIWidget>();
        if (!backWidget.Exists())
            queue = KyUIRendererQueue.Overlay;
    }
}
