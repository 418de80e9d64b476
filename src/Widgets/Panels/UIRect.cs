namespace Dawnmere.Widgets;

/// <summary>What panels and widgets have in common: a rectangle in the tree whose alpha counts for all below it.</summary>
public abstract class UIRect : ManualUpdateBehaviour
{
    private UIRect? _parentRect;
    private UIPanel? _nearestPanel;
    private int _treeVersion = -1;

    /// <summary>Grows whenever an alpha changed that others may inherit.</summary>
    internal static int AlphaVersion { get; private protected set; }

    /// <summary>Its own alpha, from 0 to 1.</summary>
    public abstract float alpha { get; set; }

    /// <summary>Its alpha times that of every widget and panel above it.</summary>
    public float finalAlpha
    {
        get
        {
            var product = alpha;
            for (var at = ParentRect; at != null; at = at.ParentRect)
                product *= at.alpha;
            return product;
        }
    }

    /// <summary>The middle of the rectangle in the world.</summary>
    public Vector3 worldCenter => (worldCorners[0] + worldCorners[2]) / 2;

    /// <summary>Bottom left, top left, top right and bottom right in the world.</summary>
    public abstract Vector3[] worldCorners { get; }

    /// <summary>The nearest widget or panel above; for a widget that may be the panel on its own object.</summary>
    internal UIRect? ParentRect
    {
        get
        {
            Resolve();
            return _parentRect;
        }
    }

    /// <summary>The nearest panel; for a widget the one on its own object counts.</summary>
    internal UIPanel? NearestPanel
    {
        get
        {
            Resolve();
            return _nearestPanel;
        }
    }

    /// <summary>Copies inherit nothing of where the original stood.</summary>
    protected override void OnCreated() => InvalidateBelow(Transform, this);

    protected override void OnDestroyed() => InvalidateBelow(Transform, this);

    private void Resolve()
    {
        if (_treeVersion == Transform.TreeVersion)
            return;
        _treeVersion = Transform.TreeVersion;
        _nearestPanel = this is UIPanel ? null : GetComponent<UIPanel>();
        _parentRect = _nearestPanel;
        for (var at = Transform.Parent; at != null && (_parentRect == null || _nearestPanel == null); at = at.Parent)
        {
            var panel = at.Host.GetComponent<UIPanel>();
            _parentRect ??= (UIRect?)at.Host.GetComponent<UIWidget>() ?? panel;
            _nearestPanel ??= panel;
        }
    }

    /// <summary>A rectangle came or went: what hangs below must look up again.</summary>
    private static void InvalidateBelow(Transform at, UIRect changed)
    {
        foreach (var component in at.Host.Components)
            if (component is UIRect rect && rect != changed)
                rect._treeVersion = -1;
        for (var i = 0; i < at.ChildCount; i++)
            if (at.GetChild(i) is var child && (child.Host.GetComponent<UIRect>() is not { } rect || rect._treeVersion != -1))
                InvalidateBelow(child, changed);
    }
}
