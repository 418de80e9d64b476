using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Keeps a display over its head, upright before whoever looks and on whole pixels, so that letters stay sharp. Among others
/// it goes up until it hides none of those before it, or to a side, and beside the panes of the interface; where that is too far from its head, it folds.</summary>
public sealed class HUDLookAtCamera : Behaviour
{
    private const float ScreenMargin = 100;
    private const float Speed = 12;
    private const float DefaultMaxLift = 46;

    /// <summary>In units: from words to a pane beside them. What is folded needs this much more room to come back, and for another way, so that it does not flicker.</summary>
    private const float PaneGap = 4;
    private const float ReturnMargin = 5;

    private static readonly Vector2[] Directions = [Vector2.UnitY, Vector2.UnitX, -Vector2.UnitX];

    private Vector2 _headPosition;
    private Vector2 _offset;
    private Vector4 _box;

    /// <summary>Where it went from those before it; null while it is folded.</summary>
    private Vector2? _direction = Vector2.UnitY;

    /// <summary>In units: the farthest that it goes up from its head.</summary>
    [NotSerialized] public float MaxLift = DefaultMaxLift;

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
    internal float HalfWidth;
    internal float Top;
    internal float Bottom;

    /// <summary>It is on the screen, or new.</summary>
    internal bool IsOnScreen { get; private set; } = true;

    internal bool IsFolded => _direction == null;

    /// <summary>A pane covers it: bars go with the words then.</summary>
    internal bool IsCovered { get; private set; }

    /// <summary>From the middle of the screen, in pixels.</summary>
    internal float Distance { get; private set; }

    /// <summary>Finds its head on the screen.</summary>
    internal void UpdateHeadPosition(Camera eye)
    {
        IsOnScreen = TryProject(eye, Anchor!.Position + new Vector3(0, baseHeight, 0) + Vector3.Transform(Shift, eye.Transform.Rotation), out var at)
            && !IsHidden && Anchor.Host.ActiveInHierarchy && (eye.CloseUpTarget == null || eye.CloseUpTarget == Anchor);
        if (Host.ActiveSelf != IsOnScreen) Host.SetActive(IsOnScreen);
        _headPosition = new Vector2(at.X, at.Y);
        Distance = GetDistanceToCenter(at);
    }

    /// <summary>How far a place on the screen is from its middle, in pixels.</summary>
    internal static float GetDistanceToCenter(Vector3 at) =>
        Vector2.Distance(new(at.X, at.Y), new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2);

    /// <summary>Whether a place of the world is on the screen, or just beside it, and where.</summary>
    internal static bool TryProject(Camera? eye, Vector3 place, out Vector3 at)
    {
        at = eye.Exists() ? eye.WorldToScreen(place) : default;
        return at.Z > 0 && at.X > -ScreenMargin && at.X < Screen.WindowWidth + ScreenMargin && at.Y > -ScreenMargin && at.Y < Screen.WindowHeight + ScreenMargin;
    }

    internal void ChoosePosition(List<Nameplate> all, int before, float unit)
    {
        var wasFolded = IsFolded;
        var place = FindFreePosition(all, before, unit);
        // The room that it needs to come back may lie in another place than the one where it would stand then: it has to find both, or it would flicker.
        if (wasFolded && !IsFolded) place = FindFreePosition(all, before, unit);
        _offset = new(Approach(_offset.X, place.X - _headPosition.X, 0.5f), Approach(_offset.Y, place.Y - _headPosition.Y, 0.5f));
    }

    private Vector2 FindFreePosition(List<Nameplate> all, int before, float unit)
    {
        var size = new Vector4(-HalfWidth, -Bottom, HalfWidth, Top) * unit;
        var far = (IsFolded ? ReturnMargin + PaneGap : PaneGap) * unit;
        IsCovered = !NameplateObstacle.TryAvoid(_headPosition, size + new Vector4(-far, -far, far, far),
            new Vector2(HalfWidth + PaneGap, Math.Min(MaxLift, DefaultMaxLift)) * unit, out var aside);
        var place = _headPosition + aside;
        var old = _direction;
        var least = float.MaxValue;
        _direction = null;
        foreach (var way in Directions)
        {
            // A bar says whose life it is by where it hangs.
            if (way.Y == 0 && (Bottom > 0 || _direction == Vector2.UnitY))
                break;
            var room = way == old ? 0 : ReturnMargin * unit;
            var step = ComputeShift(all, before, size + new Vector4(place.X - room, place.Y - room, place.X + room, place.Y + room), way,
                MaxLift * unit);
            if (step <= MaxLift * unit && step < least) (_direction, least) = (way, step);
        }
        if (_direction is { } found) place += found * least;
        _box = size + new Vector4(place, place.X, place.Y);
        IsCovered |= _direction != null && least > 0 && NameplateObstacle.Overlaps(_box);
        if (IsCovered) _direction = null;
        return place;
    }

    /// <summary>How far a box has to go this way until it hides none of those before it, or that it is too far.</summary>
    private static float ComputeShift(List<Nameplate> all, int before, Vector4 box, Vector2 way, float most)
    {
        var far = 0f;
        for (var i = 0; i < before && far <= most; i++)
        {
            if (all[i].lookAtCamera is not { IsOnScreen: true, IsFolded: false, HalfWidth: > 0, _box: var other })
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
    internal void ApplyPosition(Camera screen, int place)
    {
        Transform.Position = screen.ScreenToWorld(new Vector3(MathF.Round(_headPosition.X + _offset.X), MathF.Round(_headPosition.Y + _offset.Y), 0));
        Transform.LocalPosition = Transform.LocalPosition with { Z = place };
    }

    internal void Reset() => (Anchor, Shift, IsHidden, Weight, MaxLift, _offset, _direction, IsOnScreen, Distance) =
        (null, Vector3.Zero, false, 0, DefaultMaxLift, default, Vector2.UnitY, true, 0);

    internal static float Approach(float from, float to, float close) =>
        MathF.Abs(from - to) < close ? to : float.Lerp(to, from, MathF.Exp(-Speed * GameTime.Delta));
}
