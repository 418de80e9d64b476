namespace Dawnmere.Game;

/// <summary>Drawing order of an effect relative to the widgets of its panel.</summary>
public enum KyUIRendererQueue
{
    InFrontOfWidget,
    BehindWidget,
    Background,
    Overlay,
}

/// <summary>Effects of a panel with the same material. They share one copy of it.</summary>
public sealed class KyUIRendererDrawcall(Material source, KyUIRendererQueue queue)
{
    /// <summary>The drawing order of the first effect. It applies to all.</summary>
    public readonly KyUIRendererQueue queue = queue;

    public readonly Material sharedMaterial = source, replacedMaterial = new(source);
    public readonly List<KyUIRendererWidget> renderers = [];
}

/// <summary>Draws effects between the widgets of a panel and clips them to the panel.</summary>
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

    /// <summary>Updates the clipping of all effects.</summary>
    public void Refresh()
    {
        if (_panel.Exists())
            foreach (var call in _drawcalls.Values)
                _panel.Clip(call.replacedMaterial, call.sharedMaterial.Shader);
    }

    /// <summary>Multiplies the alpha of all effects by this value.</summary>
    public void CloseRefreshApha(float value)
    {
        foreach (var call in _drawcalls.Values)
        {
            var own = call.sharedMaterial.GetColor(TintProperty);
            call.replacedMaterial.SetColor(TintProperty, own.WithAlpha(own.A * value));
        }
    }

    /// <summary>Called when the drawing order of the widgets has changed.</summary>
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
        // If no widget is drawn, an effect behind it has no limit. Draw it in front of everything.
        return call.queue == KyUIRendererQueue.BehindWidget ? Math.Min(first, 5000) - 1 : last + 1;
    }
}
