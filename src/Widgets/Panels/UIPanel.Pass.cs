namespace Dawnmere.Widgets;

/// <summary>The pass: finds what changed since the last one and puts it into the draw calls.</summary>
public sealed partial class UIPanel
{
    /// <summary>Draw calls stand this far apart, so that an effect fits before and behind each of them.</summary>
    private const int QueueStep = 2;

    /// <summary>Free numbers between two panels, for models and effects that belong to the first.</summary>
    private const int PanelGap = 4;

    private const int FirstQueue = 3000;

    private const string Particles = "Artist/Tint Particle";

    /// <summary>Widgets that are switched on and stand below no live panel yet; each pass looks again.</summary>
    private static readonly List<UIWidget> Homeless = [];

    private static readonly Geometry Scratch = new();
    private static readonly Comparison<UIWidget> ByLook = static (a, b) =>
        a.depth != b.depth ? a.depth.CompareTo(b.depth)
        : a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank)
        : a.LookId != b.LookId ? a.LookId.CompareTo(b.LookId)
        : a.Number.CompareTo(b.Number);

    private static bool _orderChanged;
    private static int _passedFrame = -1, _numbers;

    private readonly List<UIWidget> _widgets = [];
    private readonly List<UIWidget> _unsettled = [], _changed = [];
    private List<UIDrawCall> _calls = [], _oldCalls = [];
    private bool _regroup, _sort;
    private int _number, _tree = -1;
    private Camera? _camera;

    /// <summary>Which of two panels lies before the other: above 0 for the first. Drawing, clicks and keys all ask here. What stands in no panel lies behind all.</summary>
    public static int Compare(UIPanel? one, UIPanel? other) =>
        one == null || other == null ? (one != null).CompareTo(other != null)
        : one.depth != other.depth ? one.depth.CompareTo(other.depth) : one._number.CompareTo(other._number);

    internal static void UpdateAll()
    {
        _passedFrame = GameTime.Frame;
        foreach (var panel in list)
            panel.FindChanges();
        FindHomes();
        SortPanels();
        var queue = FirstQueue;
        for (var i = 0; i < list.Count; i++)
        {
            var panel = list[i];
            panel.UpdateDrawCalls(queue);
            queue += panel._calls.Count * QueueStep + PanelGap;
            try
            {
                panel.onDrawcallUpdated?.Invoke();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, panel.Name);
            }
        }
    }

    internal void Reorder(UIWidget widget)
    {
        _sort = _regroup = true;
        widget.Changed = true;
    }

    internal void Regroup() => _sort = _regroup = true;

    internal void Remove(UIWidget widget)
    {
        widget.Owner = null;
        widget.Call = null;
        _regroup = true;
        _widgets.Remove(widget);
    }

    internal void RefreshWidget(UIWidget widget)
    {
        Look(widget);
        if (widget.Changed && widget.Call != null && !_regroup)
            Fill(widget);
    }

    /// <summary>Asks for the widget again in the next frame, to see whether it has come to rest.</summary>
    internal void LookAgain(UIWidget widget) => _unsettled.Add(widget);

    protected override void OnEnabled()
    {
        GameLoop.Layout ??= static () =>
        {
            if (_passedFrame != GameTime.Frame)
                UpdateAll();
        };
        _number = _numbers++;
        _orderChanged = true;
        list.Add(this);
        AlphaVersion++;
        // It may have come between widgets and the panel that had them.
        foreach (var widget in Host.GetComponentsInChildren<UIWidget>())
            if (widget.Owner != null && widget.Owner != widget.panel)
            {
                widget.Owner.Remove(widget);
                AwaitPanel(widget);
            }
    }

    protected override void OnDisabled()
    {
        list.Remove(this);
        foreach (var widget in _widgets)
        {
            widget.Owner = null;
            widget.Call = null;
            AwaitPanel(widget);
        }
        _widgets.Clear();
        foreach (var call in _calls)
            call.GiveBack();
        _calls.Clear();
    }

    /// <summary>By depth; of equal ones the older first, but never a child before its parent.</summary>
    private static void SortPanels()
    {
        foreach (var panel in list)
            if (panel._tree != panel.Transform.TreeVersion)
            {
                panel._tree = panel.Transform.TreeVersion;
                _orderChanged = true;
                if (panel.parentPanel is { } parent && parent._number > panel._number)
                    panel._number = _numbers++;
            }
        if (!_orderChanged)
            return;
        _orderChanged = false;
        list.Sort(Compare);
    }

    /// <summary>Takes up a widget as soon as it stands below a panel.</summary>
    internal static void AwaitPanel(UIWidget widget)
    {
        if (widget.IsHomeless)
            return;
        widget.IsHomeless = true;
        Homeless.Add(widget);
    }

    private static void FindHomes()
    {
        var left = 0;
        for (var i = 0; i < Homeless.Count; i++)
        {
            var widget = Homeless[i];
            if (widget.IsActiveAndEnabled && widget.Owner == null)
            {
                if (widget.panel is not { IsActiveAndEnabled: true } panel)
                {
                    Homeless[left++] = widget;
                    continue;
                }
                panel.Take(widget);
            }
            widget.IsHomeless = false;
        }
        Homeless.RemoveRange(left, Homeless.Count - left);
    }

    private void Take(UIWidget widget)
    {
        widget.Owner = this;
        widget.Number = _numbers++;
        widget.SeenVersion = -1;
        Look(widget);
        widget.Changed = true;
        _widgets.Add(widget);
        _sort = _regroup = true;
    }

    /// <summary>Lists the widgets that look different or stand elsewhere, and lets go of those that hang below another panel now.</summary>
    private void FindChanges()
    {
        _camera = LayerView.CameraOf(Host.Layer);
        MeasurePixels();
        for (var i = 0; i < _unsettled.Count; i++)
            _unsettled[i].Changed = true;
        _unsettled.Clear();
        _changed.Clear();
        for (var i = _widgets.Count - 1; i >= 0; i--)
        {
            var widget = _widgets[i];
            if (!widget.Changed && widget.SeenAlpha == AlphaVersion && widget.SeenVersion == widget.Place3D.Version)
                continue;
            if (Look(widget) && widget.Changed)
                _changed.Add(widget);
        }
    }

    private void UpdateDrawCalls(int queue)
    {
        MeasureClip();
        foreach (var widget in _changed)
            if (!_regroup && widget.Changed && widget.Owner == this)
                if (widget.Call != null && widget.Call.Fits(widget))
                    Fill(widget);
                else if (widget.Call != null || widget.IsDrawable)
                    _sort = _regroup = true;
        _changed.Clear();
        if (_regroup)
            Build();
        SetQueue(queue);
        var place = SnappedPosition();
        for (var i = 0; i < _calls.Count; i++)
            _calls[i].Finish(this, place, queue + i * QueueStep);
    }

    /// <summary>Notes where the widget stands and how visible it is; false when it has left this panel.</summary>
    private bool Look(UIWidget widget)
    {
        if (widget.SeenVersion != widget.Place3D.Version)
        {
            widget.SeenVersion = widget.Place3D.Version;
            // A transform tells of moves above it only after it was read.
            _ = widget.Place3D.ToWorld;
            if (widget.panel != this)
            {
                Remove(widget);
                AwaitPanel(widget);
                return false;
            }
            var place = PlaceIn(widget.Place3D);
            if (place != widget.ToPanel)
            {
                widget.ToPanel = place;
                widget.Changed = true;
            }
        }
        if (widget.SeenAlpha != AlphaVersion)
        {
            widget.SeenAlpha = AlphaVersion;
            if (widget.UsedAlpha != widget.finalAlpha)
                widget.Changed = true;
        }
        return true;
    }

    /// <summary>From a widget's space into this panel's. It is put together from the steps between them, so that it
    /// stays the same to the bit while the panel itself moves.</summary>
    private Matrix4x4 PlaceIn(Transform at)
    {
        var move = Vector3.Zero;
        var scale = Vector3.One;
        for (var step = at; step != Transform; step = step.Parent!)
        {
            if (!step.LocalRotation.IsIdentity)
                return Turned(at);
            move = move * step.LocalScale + step.LocalPosition;
            scale *= step.LocalScale;
        }
        return new Matrix4x4(scale.X, 0, 0, 0, 0, scale.Y, 0, 0, 0, 0, scale.Z, 0, move.X, move.Y, move.Z, 1);
    }

    private Matrix4x4 Turned(Transform at)
    {
        var place = Matrix4x4.Identity;
        for (var step = at; step != Transform; step = step.Parent!)
            place *= Matrix4x4.CreateScale(step.LocalScale) * Matrix4x4.CreateFromQuaternion(step.LocalRotation) *
                Matrix4x4.CreateTranslation(step.LocalPosition);
        return place;
    }

    private void Fill(UIWidget widget)
    {
        Make(widget);
        if (widget.Call!.Fits(widget))
            widget.Call.Replace(widget, Scratch);
        else
            widget.Changed = _sort = _regroup = true;
    }

    /// <summary>Lets the widget make its corners and brings them into this panel's space.</summary>
    private static void Make(UIWidget widget)
    {
        Scratch.Clear();
        widget.Changed = false;
        widget.UsedAlpha = widget.finalAlpha;
        if (widget.offScreen || widget.UsedAlpha < 0.002f)
            return;
        try
        {
            widget.OnFill(Scratch.Verts, Scratch.Uvs, Scratch.Colors);
        }
        catch (Exception error)
        {
            // It stays empty until it changes; the others are drawn.
            EngineLog.Exception(error, widget.Name);
            Scratch.Clear();
        }
        var corners = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Scratch.Verts);
        ref readonly var place = ref widget.ToPanel;
        if (place.M12 == 0 && place.M21 == 0 && place.M13 == 0 && place.M31 == 0)
        {
            var scale = new Vector3(place.M11, place.M22, place.M33);
            var move = place.Translation;
            for (var i = 0; i < corners.Length; i++)
                corners[i] = corners[i] * scale + move;
        }
        else
            for (var i = 0; i < corners.Length; i++)
                corners[i] = Vector3.Transform(corners[i], place);
    }

    /// <summary>Groups the widgets into draw calls anew. Corners that did not change are only moved over.</summary>
    private void Build()
    {
        _regroup = false;
        if (_sort)
        {
            _sort = false;
            for (var i = 0; i < _widgets.Count; i++)
                _widgets[i].LookId = (_widgets[i].material?.Id ?? 0) * 31 + (_widgets[i].mainTexture?.Id ?? 0);
            _widgets.Sort(ByLook);
        }
        (_calls, _oldCalls) = (_oldCalls, _calls);
        UIDrawCall? call = null;
        for (var i = 0; i < _widgets.Count; i++)
        {
            var widget = _widgets[i];
            if (!widget.IsDrawable)
            {
                widget.Call = null;
                continue;
            }
            var had = widget.Call;
            var first = widget.FirstCorner;
            var count = widget.CornerCount;
            var anew = widget.Changed || had == null;
            if (anew)
                Make(widget);
            if (call == null || !call.Fits(widget))
                _calls.Add(call = UIDrawCall.Take(widget));
            if (anew)
                call.Append(widget, Scratch);
            else
                call.AppendFrom(widget, had!, first, count);
        }
        foreach (var old in _oldCalls)
            old.GiveBack();
        _oldCalls.Clear();
    }

    /// <summary>Draws a model or an effect in the panel's place, now and whenever that changes.</summary>
    public void Carry(SceneObject thing)
    {
        if (!reQueueObj.Contains(thing)) reQueueObj.Add(thing);
        PutInOrder(thing);
    }

    private void SetQueue(int queue)
    {
        if (startingRenderQueue == queue)
            return;
        startingRenderQueue = queue;
        reQueueObj.RemoveAll(static thing => !thing.Exists());
        reQueueObj.ForEach(PutInOrder);
    }

    /// <summary>Particles come after the rest of a model, in the order that they ask for.</summary>
    private void PutInOrder(SceneObject thing)
    {
        foreach (var renderer in thing.GetComponentsInChildren<Renderer>(includeInactive: true))
            foreach (var material in renderer.SharedMaterials)
                if (material.Exists())
                    material.RenderQueue = startingRenderQueue + (material.Shader?.Name == Particles ? (int)material.GetFloat("_QueueOffset") + 1 : 0);
    }
}
