using System.Numerics;

namespace Dawnmere.Game;

// After a drag the nearest item comes to the corner of the view. Templates call this from the scroll view.
public partial class ListBox
{
    public float springStrength = 8;
    [NotSerialized] public Action? onFinished;

    /// <summary>The item that was brought to the corner last.</summary>
    [NotSerialized] public SceneObject? mCenteredObject;

    public void SpringPositionProc()
    {
        if (GetComponentInParent<UIScrollView>() is not { panel: { } panel } view)
            return;
        var clip = panel.finalClipRegion;
        var node = panel.Transform;
        var corner = new Vector3(clip.X - clip.Z / 2 + cellWidth / 2, clip.Y - clip.W / 2 + cellHeight / 2, 0);
        // Where the content would have glided to.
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
        var way = node.InverseTransformPoint(nearest.Position) - corner;
        way = new Vector3(view.movement == UIScrollMovement.Vertical ? 0 : way.X, view.movement == UIScrollMovement.Horizontal
            ? 0 : way.Y, 0);
        SpringPanel.Begin(view.Host, node.LocalPosition - way, springStrength).onFinished = onFinished;
    }
}
