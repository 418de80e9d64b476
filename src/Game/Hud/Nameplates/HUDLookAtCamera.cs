using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Keeps a nameplate above a character's head, aligned to whole pixels so that letters stay sharp. It moves to avoid other
/// nameplates and UI panes. If that would take it too far from the head, its texts fade out.</summary>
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

    /// <summary>In units: how far it may move to avoid other nameplates.</summary>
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

    /// <summary>Whether the nameplate is shown: not if the head is off the screen, a caller has hidden it, or a close-up shows another
    /// character. True for new nameplates.</summary>
    internal bool IsOnScreen { get; private set; } = true;

    /// <summary>Whether the texts are hidden, because there is no room for them near the head.</summary>
    internal bool IsFolded => _direction == null;

    /// <summary>Whether a UI pane covers the nameplate. Then its bars are hidden as well.</summary>
    internal bool IsCovered { get; private set; }

    /// <summary>Distance to the centre of the screen in pixels.</summary>
    internal float Distance { get; private set; }

    /// <summary>Computes the screen position of the head, and shows or hides the nameplate.</summary>
    internal void UpdateHeadPosition(Camera camera)
    {
        var position = Anchor!.Position + new Vector3(0, baseHeight, 0) + Vector3.Transform(Shift, camera.Transform.Rotation);
        var isInView = TryProject(camera, position, out var point);
        var isAllowed = !IsHidden && (camera.CloseUpTarget == null || camera.CloseUpTarget == Anchor);
        IsOnScreen = isInView && isAllowed && Anchor.Host.ActiveInHierarchy;
        if (Host.ActiveSelf != IsOnScreen) Host.SetActive(IsOnScreen);
        _headPosition = new Vector2(point.X, point.Y);
        Distance = GetDistanceToCenter(point);
    }

    /// <summary>Returns the distance of a screen position to the centre of the screen, in pixels.</summary>
    internal static float GetDistanceToCenter(Vector3 point) =>
        Vector2.Distance(new(point.X, point.Y), new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2);

    /// <summary>Returns whether a place in the world is on the screen or just beside it.</summary>
    /// <param name="point">Its screen position.</param>
    internal static bool TryProject(Camera? camera, Vector3 position, out Vector3 point)
    {
        point = camera.Exists() ? camera.WorldToScreen(position) : default;
        var isInWidth = point.X > -ScreenMargin && point.X < Screen.WindowWidth + ScreenMargin;
        var isInHeight = point.Y > -ScreenMargin && point.Y < Screen.WindowHeight + ScreenMargin;
        return point.Z > 0 && isInWidth && isInHeight;
    }

    internal void ChoosePosition(List<Nameplate> all, int before, float unit)
    {
        var wasFolded = IsFolded;
        var position = FindFreePosition(all, before, unit);
        // A folded nameplate needs more space to come back than to stay. Search again with its normal size, or it would flicker between two
        // places.
        if (wasFolded && !IsFolded) position = FindFreePosition(all, before, unit);
        _offset = new(Approach(_offset.X, position.X - _headPosition.X, 0.5f), Approach(_offset.Y, position.Y - _headPosition.Y, 0.5f));
    }

    private Vector2 FindFreePosition(List<Nameplate> all, int before, float unit)
    {
        var size = new Vector4(-HalfWidth, -Bottom, HalfWidth, Top) * unit;
        var distance = (IsFolded ? ReturnMargin + PaneGap : PaneGap) * unit;
        IsCovered = !NameplateObstacle.TryAvoid(_headPosition, size + new Vector4(-distance, -distance, distance, distance),
            new Vector2(HalfWidth + PaneGap, Math.Min(MaxLift, DefaultMaxLift)) * unit, out var offset);
        var position = _headPosition + offset;
        var previousDirection = _direction;
        var min = float.MaxValue;
        _direction = null;
        foreach (var direction in Directions)
        {
            // A nameplate with a life bar only moves up, because the bar must stay above its owner.
            if (direction.Y == 0 && (Bottom > 0 || _direction == Vector2.UnitY))
                break;
            var room = direction == previousDirection ? 0 : ReturnMargin * unit;
            var box = size + new Vector4(position.X - room, position.Y - room, position.X + room, position.Y + room);
            var step = ComputeShift(all, before, box, direction, MaxLift * unit);
            if (step <= MaxLift * unit && step < min) (_direction, min) = (direction, step);
        }
        if (_direction is { } found) position += found * min;
        _box = size + new Vector4(position, position.X, position.Y);
        IsCovered |= _direction != null && min > 0 && NameplateObstacle.Overlaps(_box);
        if (IsCovered) _direction = null;
        return position;
    }

    /// <summary>Returns how far a nameplate has to move in this direction to avoid all that come before it. Stops as soon as the distance
    /// is too large.</summary>
    private static float ComputeShift(List<Nameplate> all, int before, Vector4 box, Vector2 direction, float max)
    {
        var distance = 0f;
        for (var i = 0; i < before && distance <= max; i++)
        {
            if (all[i].lookAtCamera is not { IsOnScreen: true, IsFolded: false, HalfWidth: > 0, _box: var other })
                continue;
            var here = box + new Vector4(direction, direction.X, direction.Y) * distance;
            if (here.X >= other.Z || here.Z <= other.X || here.Y >= other.W || here.W <= other.Y)
                continue;
            distance = 1 + (direction.Y > 0 ? other.W - box.Y : direction.X > 0 ? other.Z - box.X : box.Z - other.X);
            i = -1;
        }
        return distance;
    }

    /// <summary>Applies the position. Nameplates that come first in the list are drawn on top.</summary>
    internal void ApplyPosition(Camera screen, int index)
    {
        Transform.Position = screen.ScreenToWorld(new Vector3(MathF.Round(_headPosition.X + _offset.X),
            MathF.Round(_headPosition.Y + _offset.Y), 0));
        Transform.LocalPosition = Transform.LocalPosition with { Z = index };
    }

    /// <summary>Returns the distance of a pixel from the lower centre of the nameplate, in units.</summary>
    internal Vector2 ToUnits(Vector2 pixel) => (pixel - _headPosition - _offset) / BatchesUtil.PixelsPerUnit;

    internal void Reset() => (Anchor, Shift, IsHidden, Weight, MaxLift, _offset, _direction, IsOnScreen, Distance) =
        (null, Vector3.Zero, false, 0, DefaultMaxLift, default, Vector2.UnitY, true, 0);

    internal static float Approach(float from, float to, float close) =>
        MathF.Abs(from - to) < close ? to : float.Lerp(to, from, MathF.Exp(-Speed * GameTime.Delta));
}
