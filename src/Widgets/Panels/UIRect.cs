namespace Dawnmere.Widgets;

/// <summary>Base of panels and widgets: a rectangle. Its alpha also applies to all its children.</summary>
public abstract class UIRect : ManualUpdateBehaviour
{
    private UIRect? _parentRect;
    private UIPanel? _nearestPanel;
    private int _treeVersion = -1;

    /// <summary>Increases whenever an alpha changes that others inherit.</summary>
    internal static int AlphaVersion { get; private protected set; }

    /// <summary>The element's own alpha, from 0 to 1.</summary>
    public abstract float alpha { get; set; }

    /// <summary>The alpha multiplied by that of all parent widgets and panels.</summary>
    public float finalAlpha
    {
        get
        {
            var product = alpha;
            for (var current = ParentRect; current != null; current = current.ParentRect)
                product *= current.alpha;
            return product;
        }
    }

    /// <summary>Centre in world space.</summary>
    public Vector3 worldCenter => (worldCorners[0] + worldCorners[2]) / 2;

    /// <summary>Corners in world space: bottom left, top left, top right, bottom right.</summary>
    public abstract Vector3[] worldCorners { get; }

    /// <summary>The nearest parent widget or panel. For a widget it may be the panel on the same object.</summary>
    internal UIRect? ParentRect
    {
        get
        {
            Resolve();
            return _parentRect;
        }
    }

    /// <summary>The nearest parent panel. For a widget it may be the one on the same object.</summary>
    internal UIPanel? NearestPanel
    {
        get
        {
            Resolve();
            return _nearestPanel;
        }
    }

    protected override void OnCreated() => InvalidateBelow(Transform, this);

    protected override void OnDestroyed() => InvalidateBelow(Transform, this);

    private void Resolve()
    {
        if (_treeVersion == Transform.TreeVersion)
            return;
        _treeVersion = Transform.TreeVersion;
        _nearestPanel = this is UIPanel ? null : GetComponent<UIPanel>();
        _parentRect = _nearestPanel;
        for (var current = Transform.Parent; current != null && (_parentRect == null || _nearestPanel == null); current = current.Parent)
        {
            var panel = current.Host.GetComponent<UIPanel>();
            _parentRect ??= (UIRect?)current.Host.GetComponent<UIWidget>() ?? panel;
            _nearestPanel ??= panel;
        }
    }

    /// <summary>Makes all children look for their panel again, because a widget or panel was added or removed.</summary>
    private static void InvalidateBelow(Transform current, UIRect changed)
    {
        foreach (var component in current.Host.Components)
            if (component is UIRect rect && rect != changed)
                rect._treeVersion = -1;
        for (var i = 0; i < current.ChildCount; i++)
            if (current.GetChild(i) is var child && (child.Host.GetComponent<UIRect>() is not { } rect || rect._treeVersion != -1))
                InvalidateBelow(child, changed);
    }
}
