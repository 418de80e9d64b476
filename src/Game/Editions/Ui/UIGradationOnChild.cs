using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Scales the entries of a scrolled row by their distance from its centre.</summary>
public sealed class UIGradationOnChild : Behaviour
{
    /// <summary>Offset of the centre, in world units.</summary>
    public Vector3 offect;

    /// <summary>Squared distance at which the curve ends.</summary>
    public float ScaleDist;

    /// <summary>Scale. The curve is read at the squared distance divided by <see cref="ScaleDist"/>.</summary>
    public Curve aniCurve = new();

    [NotSerialized] public UIScrollView? mScrollView;
    [NotSerialized] public bool Draging = true;
    [NotSerialized] public Vector3 Center;

    public void OnDragStarted()
    {
        if (Enabled)
            Draging = true;
    }

    public void OnStoppedMoving()
    {
        if (Enabled)
            Draging = false;
    }

    public void RefreshChildren()
    {
        if (!mScrollView.Exists() && !FindView())
            return;
        if (mScrollView!.panel is not { } panel || Transform.ChildCount == 0)
            return;
        var corners = panel.worldCorners;
        Center = (corners[2] + corners[0]) / 2 + offect;
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i) is var child && child.Host.ActiveInHierarchy)
                SetScale(child, Vector3.DistanceSquared(child.Position, Center));
    }

    public void SetScale(Transform TR, float Dist)
    {
        var part = ScaleDist > 0 ? Math.Clamp(Dist / ScaleDist, 0, 1) : Dist > 0 ? 1 : 0;
        TR.LocalScale = new Vector3(aniCurve.Evaluate(part));
    }

    /// <summary>Does nothing. Scripts still call it.</summary>
    public void SetAlpha(UIWidget UW, float Dist)
    {
    }

    protected override void OnUpdate()
    {
        if (Draging)
            RefreshChildren();
    }

    private bool FindView()
    {
        mScrollView = GetComponentInParent<UIScrollView>();
        if (mScrollView == null)
        {
            OBDebug.LogWarning(nameof(UIGradationOnChild) + " requires " + nameof(UIScrollView) + " on a parent object in order to work");
            Enabled = false;
            return false;
        }
        mScrollView.onDragStarted += OnDragStarted;
        mScrollView.onStoppedMoving += OnStoppedMoving;
        return true;
    }
}
