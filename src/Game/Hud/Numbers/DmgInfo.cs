using System.Numerics;

namespace Dawnmere.Game;

/// <summary>One number over somebody who was hit. Its place follows the world, its clip moves it from there.</summary>
public sealed class DmgInfo : Behaviour
{
    public UILabel? lab_Value, lab_Type;
    public ClipPlayer? mAnimation;

    private Vector3 _place;

    /// <summary>Game time at which its clip has run.</summary>
    internal double End { get; private set; }

    internal void Show(Vector3 place, string value, string kind, Vector3 kindPlace, NumberLook look, string clip)
    {
        _place = place;
        Host.SetActive(true);
        if (lab_Value != null)
        {
            // The clip before this one may have left it anywhere.
            lab_Value.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            (lab_Value.text, lab_Value.fontSize, lab_Value.gradientTop, lab_Value.gradientBottom) = (value, look.size, look.top, look.bottom);
        }
        if (lab_Type != null)
            (lab_Type.text, lab_Type.color, lab_Type.Transform.LocalPosition) = (kind, look.top, kindPlace);
        End = GameTime.Time + (mAnimation?[clip]?.Length ?? 1);
        mAnimation?.Play(clip);
        Follow();
    }

    /// <summary>Keeps it over its place in the world while the camera moves.</summary>
    internal void Follow()
    {
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        var at = Global.MainCamera.WorldToScreen(_place);
        Transform.Position = Global.UICamera.ScreenToWorld(new Vector3(at.X, at.Y, 0));
        Transform.LocalPosition = Transform.LocalPosition with { Z = at.Z > 0 ? 0 : 1e6f };
    }
}
