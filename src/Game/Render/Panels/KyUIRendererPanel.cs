namespace Dawnmere.Game;

/// <summary>Where an effect stands among the widgets of its panel.</summary>
public enum KyUIRendererQueue
{
    InFrontOfWidget,
    BehindWidget,
    Background,
    Overlay,
}

/// <summary>The effects of a panel that share a material: they are drawn with one copy of it.</summary>
public sealed class KyUIRendererDrawcall(Material source, KyUIRendererQueue queue)
{
    /// <summary>As the first of them wanted it.</summary>
    public readonly KyUIRendererQueue queue = queue;

    public readonly Material sharedMaterial = source, replacedMaterial = new(source);
    public readonly List<KyUIRendererWidget> renderers = [];
}

/// <summary>Draws the effects of a panel among its widgets, and ends them where the panel ends.</summary>
public sealed class KyUIRendererPanel : Behaviour
{
    private const string TintProperty = "_TintColor";

    private readonly Dictionary<Material, KyUIRendererDrawcall> _drawcalls = [];
    private UIPanel? _panel;

    public void AddWidget(KyUIRendererWidget? widget)
    {
        if (widget is not { drawcall: null, render.SharedMaterial: { } source })
            return;
        if (!_drawcalls.TryGetValue(source, out var call))
            _drawcalls[source] = call = new KyUIRendererDrawcall(source, widget.queue);
        call.renderers.Add(widget);
        widget.drawcall = call;
        widget.render.SharedMaterial = call.replacedMaterial;
    }

    public void RemoveWidget(KyUIRendererWidget widget)
    {
        if (widget.drawcall is not { } call)
            return;
        widget.drawcall = null;
        if (widget.render.Exists())
            widget.render.SharedMaterial = call.sharedMaterial;
        call.renderers.Remove(widget);
        if (call.renderers.Count > 0)
            return;
        _drawcalls.Remove(call.sharedMaterial);
        Destroy(call.replacedMaterial);
    }

    /// <summary>Brings all copies to the panel's edges now.</summary>
    public void Refresh()
    {
        if (_panel.Exists())
            foreach (var call in _drawcalls.Values)
                _panel.Clip(call.replacedMaterial, call.sharedMaterial.Shader);
    }

    /// <summary>Shows the effects with a part of their own alpha.</summary>
    public void CloseRefreshApha(float value)
    {
        foreach (var call in _drawcalls.Values)
        {
            var own = call.sharedMaterial.GetColor(TintProperty);
            call.replacedMaterial.SetColor(TintProperty, own.WithAlpha(own.A * value));
        }
    }

    /// <summary>The widgets have their places in the picture's order: the effects take theirs.</summary>
    public void OnDrawcallUpdated()
    {
        Refresh();
        foreach (var call in _drawcalls.Values)
            if (GetRenderQueue(call) is var queue && call.replacedMaterial.RenderQueue != queue)
                call.replacedMaterial.RenderQueue = queue;
    }

    protected override void OnCreated()
    {
        _panel = GetComponent<UIPanel>();
        if (_panel != null)
            _panel.onDrawcallUpdated += OnDrawcallUpdated;
    }

    protected override void OnStarted() => Host.GetComponentInParent<AutomaticResetTweenToBeginning>()?.AddPanel(this);

    protected override void OnDestroyed()
    {
        if (_panel != null)
            _panel.onDrawcallUpdated -= OnDrawcallUpdated;
    }

    private int GetRenderQueue(KyUIRendererDrawcall call)
    {
        var first = int.MaxValue;
        var last = _panel!.startingRenderQueue;
        if (call.queue == KyUIRendererQueue.Background)
            return last;
        if (call.queue == KyUIRendererQueue.Overlay)
        {
            for (var i = 0; i < _panel.drawCalls.Count; i++)
                last = Math.Max(last, _panel.drawCalls[i].renderQueue);
            return last + 1;
        }
        foreach (var widget in call.renderers)
            if (widget.backWidget.OrNull()?.drawCall is { renderQueue: var queue })
                (first, last) = (Math.Min(first, queue), Math.Max(last, queue));
        // Behind nothing is before everything.
        return call.queue == KyUIRendererQueue.BehindWidget ? Math.Min(first, 5000) - 1 : last + 1;
    }
}
