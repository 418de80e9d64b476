using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Keeps a display over its head, upright before whoever looks and on whole pixels, so that letters stay sharp. Among others
/// it goes up until it hides none of those before it, or to a side, and beside the panes of the interface; where that is too far from its head, it folds.</summary>
public sealed class HUDLookAtCamera : Behaviour
{
    private const float Rim = 100, Speed = 12, UsualLift = 46;

    /// <summary>In units: from words to a pane beside them. What is folded needs this much more room to come back, and for another way, so that it does not flicker.</summary>
    private const float Beside = 4, ToReturn = 5;

    private static readonly Vector2[] Ways = [Vector2.UnitY, Vector2.UnitX, -Vector2.UnitX];

    private Vector2 _head, _aside;
    private Vector4 _box;

    /// <summary>Where it went from those before it; null while it is folded.</summary>
    private Vector2? _way = Vector2.UnitY;

    /// <summary>In units: the farthest that it goes up from its head.</summary>
    [NotSerialized] public float MostLift = UsualLift;

    /// <summary>Whom it hangs over, and how many metres above his place.</summary>
    [NotSerialized] public Transform? Anchor;
    [NotSerialized] public float baseHeight;

    /// <summary>In metres, as the camera sees it: how far it stands from there.</summary>
    [NotSerialized] public Vector3 Shift;

    /// <summary>Somebody has switched it off.</summary>
    [NotSerialized] public bool IsHidden;

    /// <summary>Where displays would hide each other, those of more weight keep their place.</summary>
    [NotSerialized] public int Weight;

    /// <summary>In units: how far it reaches to both sides, up and down.</summary>
    internal float Half, Top, Bottom;

    /// <summary>It is on the screen, or new.</summary>
    internal bool IsSeen { get; private set; } = true;

    internal bool IsFolded => _way == null;

    /// <summary>A pane covers it: bars go with the words then.</summary>
    internal bool IsCovered { get; private set; }

    /// <summary>From the middle of the screen, in pixels.</summary>
    internal float Distance { get; private set; }

    /// <summary>Finds its head on the screen.</summary>
    internal void Look(Camera eye)
    {
        IsSeen = Sees(eye, Anchor!.Position + new Vector3(0, baseHeight, 0) + Vector3.Transform(Shift, eye.Transform.Rotation), out var at)
            && !IsHidden && Anchor.Host.ActiveInHierarchy && (eye.Face == null || eye.Face == Anchor);
        if (Host.ActiveSelf != IsSeen) Host.SetActive(IsSeen);
        _head = new Vector2(at.X, at.Y);
        Distance = FromMiddle(at);
    }

    /// <summary>How far a place on the screen is from its middle, in pixels.</summary>
    internal static float FromMiddle(Vector3 at) => Vector2.Distance(new(at.X, at.Y), new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2);

    /// <summary>Whether a place of the world is on the screen, or just beside it, and where.</summary>
    internal static bool Sees(Camera? eye, Vector3 place, out Vector3 at)
    {
        at = eye.Exists() ? eye.WorldToScreen(place) : default;
        return at.Z > 0 && at.X > -Rim && at.X < Screen.WindowWidth + Rim && at.Y > -Rim && at.Y < Screen.WindowHeight + Rim;
    }

    internal void FindRoom(List<Nameplate> all, int before, float unit)
    {
        var wasFolded = IsFolded;
        var place = FindPlace(all, before, unit);
        // The room that it needs to come back may lie in another place than the one where it would stand then: it has to find both, or it would flicker.
        if (wasFolded && !IsFolded) place = FindPlace(all, before, unit);
        _aside = new(Towards(_aside.X, place.X - _head.X, 0.5f), Towards(_aside.Y, place.Y - _head.Y, 0.5f));
    }

    private Vector2 FindPlace(List<Nameplate> all, int before, float unit)
    {
        var size = new Vector4(-Half, -Bottom, Half, Top) * unit;
        var far = (IsFolded ? ToReturn + Beside : Beside) * unit;
        IsCovered = !NameplateObstacle.FindWay(_head, size + new Vector4(-far, -far, far, far), new Vector2(Half + Beside, Math.Min(MostLift, UsualLift)) * unit, out var aside);
        var place = _head + aside;
        var old = _way;
        var least = float.MaxValue;
        _way = null;
        foreach (var way in Ways)
        {
            // A bar says whose life it is by where it hangs.
            if (way.Y == 0 && (Bottom > 0 || _way == Vector2.UnitY))
                break;
            var room = way == old ? 0 : ToReturn * unit;
            var step = Pass(all, before, size + new Vector4(place.X - room, place.Y - room, place.X + room, place.Y + room), way, MostLift * unit);
            if (step <= MostLift * unit && step < least) (_way, least) = (way, step);
        }
        if (_way is { } found) place += found * least;
        _box = size + new Vector4(place, place.X, place.Y);
        IsCovered |= _way != null && least > 0 && NameplateObstacle.Hides(_box);
        if (IsCovered) _way = null;
        return place;
    }

    /// <summary>How far a box has to go this way until it hides none of those before it, or that it is too far.</summary>
    private static float Pass(List<Nameplate> all, int before, Vector4 box, Vector2 way, float most)
    {
        var far = 0f;
        for (var i = 0; i < before && far <= most; i++)
        {
            if (all[i].lookAtCamera is not { IsSeen: true, IsFolded: false, Half: > 0, _box: var other })
                continue;
            var here = box + new Vector4(way, way.X, way.Y) * far;
            if (here.X >= other.Z || here.Z <= other.X || here.Y >= other.W || here.W <= other.Y)
                continue;
            far = 1 + (way.Y > 0 ? other.W - box.Y : way.X > 0 ? other.Z - box.X : box.Z - other.X);
            i = -1;
        }
        return far;
    }

    /// <summary>The first stand before the others.</summary>
    internal void Stand(Camera screen, int place)
    {
        Transform.Position = screen.ScreenToWorld(new Vector3(MathF.Round(_head.X + _aside.X), MathF.Round(_head.Y + _aside.Y), 0));
        Transform.LocalPosition = Transform.LocalPosition with { Z = place };
    }

    internal void Forget() => (Anchor, Shift, IsHidden, Weight, MostLift, _aside, _way, IsSeen, Distance) =
        (null, Vector3.Zero, false, 0, UsualLift, default, Vector2.UnitY, true, 0);

    internal static float Towards(float from, float to, float close) => MathF.Abs(from - to) < close ? to : float.Lerp(to, from, MathF.Exp(-Speed * GameTime.Delta));
}
