using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Makes the entries of a scrolled row smaller or larger the further they are from its middle.</summary>
public sealed class UIGradationOnChild : Behaviour
{
    /// <summary>Moves the middle, in units of the world.</summary>
    public Vector3 offect;

    /// <summary>The squared distance at which the curve ends.</summary>
    public float ScaleDist;

    /// <summary>Size by distance.</summary>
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

    /// <summary>Kept for the scripts: entries do not fade.</summary>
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
