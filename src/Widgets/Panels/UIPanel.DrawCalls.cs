namespace Dawnmere.Widgets;

/// <summary>Updates the draw calls of all panels with the widgets that have changed.</summary>
public sealed partial class UIPanel
{
    /// <summary>Distance between the render queues of two draw calls, so that effects can be drawn before and after each.</summary>
    private const int QueueStep = 2;

    /// <summary>Free render queues between two panels, for models and effects that belong to the first.</summary>
    private const int PanelGap = 4;

    private const int FirstQueue = 3000;

    private const string ParticleShader = "Artist/Tint Particle";

    /// <summary>Widgets to be added to their parent panel. Those without an active one stay here.</summary>
    private static readonly List<UIWidget> WithoutPanel = [];

    private static readonly Geometry ScratchGeometry = new();
    private static readonly Comparison<UIWidget> ByDrawOrder = static (a, b) =>
        a.depth != b.depth ? a.depth.CompareTo(b.depth)
        : a.DrawRank != b.DrawRank ? a.DrawRank.CompareTo(b.DrawRank)
        : a.MaterialKey != b.MaterialKey ? a.MaterialKey.CompareTo(b.MaterialKey)
        : a.CreationNumber.CompareTo(b.CreationNumber);

    private static bool _orderChanged;
    private static int _lastPassFrame = -1, _nextNumber;

    private readonly List<UIWidget> _widgets = [];
    private readonly List<UIWidget> _recheckedWidgets = [], _changed = [];
    private List<UIDrawCall> _drawCalls = [], _oldDrawCalls = [];
    private bool _needsRegroup, _needsSort;
    private int _number, _treeVersion = -1;
    private Camera? _camera;

    /// <summary>Compares the drawing order of two panels. Positive if the first is in front. Also decides which one gets clicks and keys.
    /// Null is behind all panels.</summary>
    public static int Compare(UIPanel? one, UIPanel? other) =>
        one == null || other == null ? (one != null).CompareTo(other != null)
        : one.depth != other.depth ? one.depth.CompareTo(other.depth) : one._number.CompareTo(other._number);

    internal static void UpdateAll()
    {
        _lastPassFrame = GameTime.Frame;
        foreach (var panel in list)
            panel.FindChanges();
        AssignToPanels();
        SortPanels();
        var queue = FirstQueue;
        for (var i = 0; i < list.Count; i++)
        {
            var panel = list[i];
            panel.UpdateDrawCalls(queue);
            queue += panel._drawCalls.Count * QueueStep + PanelGap;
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

    internal void MarkForSort(UIWidget widget)
    {
        _needsSort = _needsRegroup = true;
        widget.IsChanged = true;
    }

    internal void MarkForRegroup() => _needsSort = _needsRegroup = true;

    internal void Remove(UIWidget widget)
    {
        widget.Owner = null;
        widget.DrawCall = null;
        _needsRegroup = true;
        _widgets.Remove(widget);
    }

    internal void RefreshWidget(UIWidget widget)
    {
        UpdateWidgetState(widget);
        if (widget.IsChanged && widget.DrawCall != null && !_needsRegroup)
            RefillWidget(widget);
    }

    /// <summary>Marks the widget as changed again in the next frame, to check whether its scale has settled.</summary>
    internal void RecheckNextFrame(UIWidget widget) => _recheckedWidgets.Add(widget);

    protected override void OnEnabled()
    {
        GameLoop.UpdateLayout ??= static () =>
        {
            if (_lastPassFrame != GameTime.Frame)
                UpdateAll();
        };
        _number = _nextNumber++;
        _orderChanged = true;
        list.Add(this);
        AlphaVersion++;
        // The new panel may be between existing widgets and their previous panel.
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
            widget.DrawCall = null;
            AwaitPanel(widget);
        }
        _widgets.Clear();
        foreach (var call in _drawCalls)
            call.Return();
        _drawCalls.Clear();
    }

    /// <summary>Sorts by depth. Panels of equal depth stay in the order in which they were enabled, but parents come before
    /// children.</summary>
    private static void SortPanels()
    {
        foreach (var panel in list)
            if (panel._treeVersion != panel.Transform.TreeVersion)
            {
                panel._treeVersion = panel.Transform.TreeVersion;
                _orderChanged = true;
                panel.MoveInFrontOfParent();
            }
        if (!_orderChanged)
            return;
        _orderChanged = false;
        list.Sort(Compare);
    }

    private void MoveInFrontOfParent()
    {
        if (parentPanel is not { } parent)
            return;
        parent.MoveInFrontOfParent();
        if (parent._number > _number)
            _number = _nextNumber++;
    }

    /// <summary>Queues a widget to be added to its parent panel, as soon as there is one.</summary>
    internal static void AwaitPanel(UIWidget widget)
    {
        if (widget.AwaitsPanel)
            return;
        widget.AwaitsPanel = true;
        WithoutPanel.Add(widget);
    }

    private static void AssignToPanels()
    {
        var left = 0;
        for (var i = 0; i < WithoutPanel.Count; i++)
        {
            var widget = WithoutPanel[i];
            if (widget.IsActiveAndEnabled && widget.Owner == null)
            {
                if (widget.panel is not { IsActiveAndEnabled: true } panel)
                {
                    WithoutPanel[left++] = widget;
                    continue;
                }
                panel.AddWidget(widget);
            }
            widget.AwaitsPanel = false;
        }
        WithoutPanel.RemoveRange(left, WithoutPanel.Count - left);
    }

    private void AddWidget(UIWidget widget)
    {
        widget.Owner = this;
        widget.CreationNumber = _nextNumber++;
        widget.SeenVersion = -1;
        UpdateWidgetState(widget);
        widget.IsChanged = true;
        _widgets.Add(widget);
        _needsSort = _needsRegroup = true;
    }

    /// <summary>Collects the widgets that have changed or moved, and removes those that have another parent panel now.</summary>
    private void FindChanges()
    {
        _camera = LayerView.CameraOf(Host.Layer);
        MeasurePixels();
        for (var i = 0; i < _recheckedWidgets.Count; i++)
            _recheckedWidgets[i].IsChanged = true;
        _recheckedWidgets.Clear();
        _changed.Clear();
        for (var i = _widgets.Count - 1; i >= 0; i--)
        {
            var widget = _widgets[i];
            if (!widget.IsChanged && widget.SeenAlpha == AlphaVersion && widget.SeenVersion == widget.CachedTransform.Version)
                continue;
            if (UpdateWidgetState(widget) && widget.IsChanged)
                _changed.Add(widget);
        }
    }

    private void UpdateDrawCalls(int queue)
    {
        MeasureClip();
        foreach (var widget in _changed)
            if (!_needsRegroup && widget.IsChanged && widget.Owner == this)
                if (widget.DrawCall != null && widget.DrawCall.Matches(widget))
                    RefillWidget(widget);
                else if (widget.DrawCall != null || widget.IsDrawable)
                    _needsSort = _needsRegroup = true;
        _changed.Clear();
        if (_needsRegroup)
            RebuildDrawCalls();
        UpdateRenderQueue(queue);
        var position = SnappedPosition();
        for (var i = 0; i < _drawCalls.Count; i++)
            _drawCalls[i].Finish(this, position, queue + i * QueueStep);
    }

    /// <summary>Updates position and transparency of a widget. Returns false if it has left this panel.</summary>
    private bool UpdateWidgetState(UIWidget widget)
    {
        if (widget.SeenVersion != widget.CachedTransform.Version)
        {
            widget.SeenVersion = widget.CachedTransform.Version;
            // Reading the matrix lets the transform report later changes of its parents.
            _ = widget.CachedTransform.ToWorld;
            if (widget.panel != this)
            {
                Remove(widget);
                AwaitPanel(widget);
                return false;
            }
            var place = TransformToPanel(widget.CachedTransform);
            if (place != widget.ToPanel)
            {
                widget.ToPanel = place;
                widget.IsChanged = true;
            }
        }
        if (widget.SeenAlpha != AlphaVersion)
        {
            widget.SeenAlpha = AlphaVersion;
            if (widget.UsedAlpha != widget.finalAlpha)
                widget.IsChanged = true;
        }
        return true;
    }

    /// <summary>Returns the transform from a widget to this panel. Multiplied step by step, so that the result is exactly the same while
    /// only the panel moves.</summary>
    private Matrix4x4 TransformToPanel(Transform current)
    {
        var move = Vector3.Zero;
        var scale = Vector3.One;
        for (var step = current; step != Transform; step = step.Parent!)
        {
            if (!step.LocalRotation.IsIdentity)
                return RotatedTransformToPanel(current);
            move = move * step.LocalScale + step.LocalPosition;
            scale *= step.LocalScale;
        }
        return new Matrix4x4(scale.X, 0, 0, 0, 0, scale.Y, 0, 0, 0, 0, scale.Z, 0, move.X, move.Y, move.Z, 1);
    }

    private Matrix4x4 RotatedTransformToPanel(Transform current)
    {
        var place = Matrix4x4.Identity;
        for (var step = current; step != Transform; step = step.Parent!)
            place *= Matrix4x4.CreateScale(step.LocalScale) * Matrix4x4.CreateFromQuaternion(step.LocalRotation) *
                Matrix4x4.CreateTranslation(step.LocalPosition);
        return place;
    }

    private void RefillWidget(UIWidget widget)
    {
        BuildGeometry(widget);
        if (widget.DrawCall!.Matches(widget))
            widget.DrawCall.Replace(widget, ScratchGeometry);
        else
            widget.IsChanged = _needsSort = _needsRegroup = true;
    }

    /// <summary>Lets the widget create its vertices, and transforms them to the space of the panel.</summary>
    private static void BuildGeometry(UIWidget widget)
    {
        ScratchGeometry.Clear();
        widget.IsChanged = false;
        widget.UsedAlpha = widget.finalAlpha;
        if (widget.offScreen || widget.UsedAlpha < 0.002f)
            return;
        try
        {
            widget.OnFill(ScratchGeometry.Vertices, ScratchGeometry.Uvs, ScratchGeometry.Colors);
        }
        catch (Exception error)
        {
            // The widget stays empty until it changes. The others are still drawn.
            EngineLog.Exception(error, widget.Name);
            ScratchGeometry.Clear();
        }
        var corners = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(ScratchGeometry.Vertices);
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

    /// <summary>Distributes the widgets to draw calls again. Vertices of unchanged widgets are only copied.</summary>
    private void RebuildDrawCalls()
    {
        _needsRegroup = false;
        if (_needsSort)
        {
            _needsSort = false;
            for (var i = 0; i < _widgets.Count; i++)
                _widgets[i].MaterialKey = (_widgets[i].material?.Id ?? 0) * 31 + (_widgets[i].mainTexture?.Id ?? 0);
            _widgets.Sort(ByDrawOrder);
        }
        (_drawCalls, _oldDrawCalls) = (_oldDrawCalls, _drawCalls);
        UIDrawCall? call = null;
        for (var i = 0; i < _widgets.Count; i++)
        {
            var widget = _widgets[i];
            if (!widget.IsDrawable)
            {
                widget.DrawCall = null;
                continue;
            }
            var had = widget.DrawCall;
            var first = widget.FirstVertex;
            var count = widget.VertexCount;
            var anew = widget.IsChanged || had == null;
            if (anew)
                BuildGeometry(widget);
            if (call == null || !call.Matches(widget))
                _drawCalls.Add(call = UIDrawCall.Rent(widget));
            if (anew)
                call.Append(widget, ScratchGeometry);
            else
                call.AppendFrom(widget, had!, first, count);
        }
        foreach (var old in _oldDrawCalls)
            old.Return();
        _oldDrawCalls.Clear();
    }

    /// <summary>Draws a 3D model or an effect at this panel's place in the drawing order, also when the order changes later.</summary>
    public void KeepInRenderOrder(SceneObject sceneObject)
    {
        if (!reQueueObj.Contains(sceneObject)) reQueueObj.Add(sceneObject);
        SetRenderQueue(sceneObject);
    }

    private void UpdateRenderQueue(int queue)
    {
        if (startingRenderQueue == queue)
            return;
        startingRenderQueue = queue;
        reQueueObj.RemoveAll(static sceneObject => !sceneObject.Exists());
        reQueueObj.ForEach(SetRenderQueue);
    }

    /// <summary>Sets the render queue of all materials. Particles come after the rest of a model, in the order given by their
    /// "_QueueOffset".</summary>
    private void SetRenderQueue(SceneObject sceneObject)
    {
        foreach (var renderer in sceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
            foreach (var material in renderer.SharedMaterials)
                if (material.Exists())
                {
                    var offset = material.Shader?.Name == ParticleShader ? (int)material.GetFloat("_QueueOffset") + 1 : 0;
                    material.RenderQueue = startingRenderQueue + offset;
                }
    }
}
