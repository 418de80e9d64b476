using System.Numerics;

namespace Dawnmere.Game;

/// <summary>One number over somebody who was hit. Its place follows the world, its clip moves it from there.</summary>
public sealed class DmgInfo : Behaviour
{
    public UILabel? lab_Value, lab_Type;
    public UISprite? spr_WX;
    public ClipPlayer? mAnimation;

    /// <summary>How much room a number needs, in units, and where one goes that finds its place taken.</summary>
    private static readonly Vector2 Room = new(44, 22);
    private static readonly Vector2[] Asides = [new(0, 0), new(46, 8), new(-46, 8), new(0, 26), new(50, 34), new(-50, 34), new(0, 50)];

    private Vector3 _place;
    private Vector2 _aside;

    /// <summary>Game time at which its clip has run.</summary>
    internal double End { get; private set; }

    /// <summary>Where its digits are now.</summary>
    private Vector2 Spot => Transform.LocalPosition.AsVector2() + (lab_Value?.Transform.LocalPosition.AsVector2() ?? Vector2.Zero);

    internal void Show(Vector3 place, string value, string kind, Vector3 kindPlace, string element, NumberLook look, string clip)
    {
        (_place, _aside) = (place, Vector2.Zero);
        Host.SetActive(true);
        if (lab_Value != null)
        {
            // The clip before this one may have left it anywhere.
            lab_Value.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            (lab_Value.text, lab_Value.fontSize, lab_Value.gradientTop, lab_Value.gradientBottom) = (value, look.size, look.top, look.bottom);
        }
        if (lab_Type != null)
            (lab_Type.text, lab_Type.color, lab_Type.Transform.LocalPosition) = (kind, look.top, kindPlace);
        if (spr_WX != null && lab_Value != null)
            (spr_WX.spriteName, spr_WX.Transform.LocalPosition) = (element, new Vector3(-lab_Value.width / 2f - spr_WX.width / 2f - 2, 0, 0));
        End = GameTime.Time + (mAnimation?[clip]?.Length ?? 1);
        mAnimation?.Play(clip);
        Follow();
    }

    /// <summary>Blows fall quickly in a crowd: a number does not begin on top of another one.</summary>
    internal void StepAside(List<DmgInfo> others)
    {
        foreach (var aside in Asides)
        {
            _aside = aside;
            Follow();
            if (!others.Exists(IsInTheWay))
                return;
        }

        bool IsInTheWay(DmgInfo other) => Vector2.Abs(other.Spot - Spot) is var way && way.X < Room.X && way.Y < Room.Y;
    }

    /// <summary>Keeps it over its place in the world while the camera moves.</summary>
    internal void Follow()
    {
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        var at = Global.MainCamera.WorldToScreen(_place);
        Transform.Position = Global.UICamera.ScreenToWorld(new Vector3(at.X, at.Y, 0));
        var place = Transform.LocalPosition;
        Transform.LocalPosition = new Vector3(place.X + _aside.X, place.Y + _aside.Y, at.Z > 0 ? 0 : 1e6f);
    }
}
