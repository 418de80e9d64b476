using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Text of a signpost or board, or the name of a place. It is visible above the object while the leader is near or the mouse
/// points there.</summary>
public sealed class Signpost : Behaviour
{
    /// <summary>In m: height of the text above the centre of the post, and how close to this centre the mouse must point.</summary>
    private const float TextHeight = 1, PointingRange = 0.9f;

    public string Text = "";

    private bool IsPointedAt
    {
        get
        {
            if (!UIPointer.isOverScene || Global.MainCamera.OrNull() is not { } camera)
                return false;
            var ray = camera.ScreenRay(Input.PointerPosition);
            return Vector3.Cross(Vector3.Normalize(ray.Direction),
                Transform.Position - Vector3.UnitY * TextHeight - ray.Origin).Length() < PointingRange;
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
