using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What is written on a signpost or a board, or how a place is called. Like the name of a gate it stands over it while the leader is near, or the
/// player points there.</summary>
public sealed class Signpost : Behaviour
{
    /// <summary>In metres: the middle of the post is so far below its words, and one points at it from so far beside.</summary>
    private const float TextHeight = 1, PointingRange = 0.9f;

    public string Text = "";

    private bool IsPointedAt
    {
        get
        {
            if (!UIPointer.isOverScene || Global.MainCamera.OrNull() is not { } eye)
                return false;
            var ray = eye.ScreenRay(Input.PointerPosition);
            return Vector3.Cross(Vector3.Normalize(ray.Direction), Transform.Position - Vector3.UnitY * TextHeight - ray.Origin).Length() < PointingRange;
        }
    }

    protected override void OnUpdate()
    {
        var place = Transform.Position * 100;
        var isShown = Nameplates.Instance?.Find(this) != null;
        if ((GTeleport.IsLabelVisibleAt(place.X, place.Z) || IsPointedAt) == isShown)
            return;
        if (isShown) Nameplates.Instance!.Release(this);
        else HUDTextManager.Instance.ShowSignpost(this);
    }
}
