using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Keeps a nameplate above a character's head, aligned to whole pixels so that letters stay sharp. It moves up or sideways to
/// avoid other nameplates and UI panes. If that would take it too far from the head, its texts fade out.</summary>
public sealed class HUDLookAtCamera : Behaviour
{
    private const float ScreenMargin = 100;
    private const float Speed = 12;
    private const float DefaultMaxLift = 46;

    /// <summary>In units: gap between a nameplate and a pane beside it.</summary>
    private const float PaneGap = 4;
    /// <summary>In units: extra space that a folded nameplate needs to come back, or to avoid others in a new direction. Prevents
    /// flickering.</summary>
    private const float ReturnMargin = 5;

    private static readonly Vector2[] Directions = [Vector2.UnitY, Vector2.UnitX, -Vector2.UnitX];

    private Vector2 _headPosition;
    private Vector2 _offset;
    private Vector4 _box;

    /// <summary>Direction in which it avoids other nameplates. Null while it is folded.</summary>
    private Vector2? _direction = Vector2.UnitY;

    /// <summary>In units: the maximum distance to the head.</summary>
    [NotSerialized] public float MaxLift = DefaultMaxLift;

    /// <summary>The character's transform, and the height of the nameplate above it in metres.</summary>
    [NotSerialized] public Transform? Anchor;
    [NotSerialized] public float baseHeight;

    /// <summary>In metres, relative to the camera: offset from the position above the head.</summary>
    [NotSerialized] public Vector3 Shift;

    /// <summary>Whether the nameplate was hidden by a caller.</summary>
    [NotSerialized] public bool IsHidden;

    /// <summary>Nameplates with a higher weight keep their position when two overlap.</summary>
    [NotSerialized] public int Weight;

    /// <summary>In units: distances from the head position to the sides, the top and the bottom of the nameplate.</summary>
    internal float HalfWidth;
    internal float Top;
    internal float Bottom;

    /// <summary>Whether the head is on the screen. True for new nameplates.</summary>
    internal bool IsOnScreen { get; private set; } = true;

    internal bool IsFolded => _direction == null;

    /// <summary>Whether a UI pane covers the nameplate. Then its bars are hidden as well.</summary>
    internal bool IsCovered { get; private set; }

    /// <summary>Distance to the centre of the screen in pixels.</summary>
    internal float Distance { get; private set; }

    /// <summary>Computes the screen position of the head and hides the nameplate if it is off-screen.</summary>
    internal void UpdateHeadPosition(Camera eye)
    {
        IsOnScreen = TryProject(eye, Anchor!.Position + new Vector3(0, baseHeight, 0) + Vector3.Transform(Shift, eye.Transform.Rotation), out var at)
            && !IsHidden && Anchor.Host.ActiveInHierarchy && (eye.CloseUpTarget == null || eye.CloseUpTarget == Anchor);
        if (Host.ActiveSelf != IsOnScreen) Host.SetActive(IsOnScreen);
        _headPosition = new Vector2(at.X, at.Y);
        Distance = GetDistanceToCenter(at);
    }

    /// <summary>Returns the distance of a screen position to the centre of the screen, in pixels.</summary>
    internal static float GetDistanceToCenter(Vector3 at) =>
        Vector2.Distance(new(at.X, at.Y), new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2);

    /// <summary>Returns whether a place in the world is on the screen or just beside it.</summary>
    /// <param name="at">Its screen position.</param>
    internal static bool TryProject(Camera? eye, Vector3 place, out Vector3 at)
    {
        at = eye.Exists() ? eye.WorldToScreen(place) : default;
        return at.Z > 0 && at.X > -ScreenMargin && at.X < Screen.WindowWidth + ScreenMargin && at.Y > -ScreenMargin && at.Y < Screen.WindowHeight + ScreenMargin;
    }

    internal void ChoosePosition(List<Nameplate> all, int before, float unit)
    {
        var wasFolded = IsFolded;
        var place = FindFreePosition(all, before, unit);
        // The larger space that it needs to come back may be free in another place than its normal space. Check both, or it would flicker.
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
            // A nameplate with a life bar only moves up, because the bar must stay above its owner.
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

    /// <summary>Returns how far a nameplate has to move in this direction to avoid all that come before it. Stops as soon as the distance
    /// is too large.</summary>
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

    /// <summary>Applies the position. Nameplates that come first in the list are drawn on top.</summary>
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
