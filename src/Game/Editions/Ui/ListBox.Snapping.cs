using System.Numerics;

namespace Dawnmere.Game;

// Snaps the nearest item to the corner of the view.
public partial class ListBox
{
    public float springStrength = 8;
    [NotSerialized] public Action? onFinished;

    /// <summary>The item that was snapped last.</summary>
    [NotSerialized] public SceneObject? mCenteredObject;

    public void SpringPositionProc()
    {
        if (GetComponentInParent<UIScrollView>() is not { panel: { } panel } view)
            return;
        var clip = panel.finalClipRegion;
        var node = panel.Transform;
        var corner = new Vector3(clip.X - clip.Z / 2 + cellWidth / 2, clip.Y - clip.W / 2 + cellHeight / 2, 0);
        // Where the scroll momentum would have ended.
        var target = corner - view.currentMomentum * (view.momentumAmount * 0.1f);
        view.currentMomentum = Vector3.Zero;
        var nearest = (Transform?)null;
        var best = float.MaxValue;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var away = Vector3.DistanceSquared(node.InverseTransformPoint(Transform.GetChild(i).Position), target);
            if (away < best)
                (nearest, best) = (Transform.GetChild(i), away);
        }
        mCenteredObject = nearest?.Host;
        if (nearest == null)
            return;
        var delta = node.InverseTransformPoint(nearest.Position) - corner;
        var x = view.movement == UIScrollMovement.Vertical ? 0 : delta.X;
        var y = view.movement == UIScrollMovement.Horizontal ? 0 : delta.Y;
        SpringPanel.Begin(view.Host, node.LocalPosition - new Vector3(x, y, 0), springStrength).onFinished = onFinished;
    }
}
