using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What the player does with mouse and keys on the map.
public partial class GScene
{
    /// <summary>Seconds between two changes of course while the button is held, and how far ahead a key sends the leader.</summary>
    private const double FirstCourse = 0.35, CourseSpan = 0.2, FarAhead = 800;

    private static readonly (Key Key, Key Other, Vector2 Way)[] SteeringKeys =
        [(Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0))];

    private static readonly float[] Slides = [0, 22, -22, 45, -45, 67, -67];

    private GSprite? _hovered;
    private double _nextCourse;
    private bool _isHeld;
    private Vector2 _keys;

    private void Steer()
    {
        if (Leader is not { VLife: > 0 } leader || !Global.MainCamera.Exists())
            return;
        var isOverScene = UIPointer.hoveredObject == null;
        _hovered = isOverScene ? SpriteAt(Input.PointerPosition) : null;
        if (Input.IsButtonDown(0) && isOverScene)
        {
            HandleAS3MouseDownEvent(Input.PointerPosition);
            (_isHeld, _nextCourse) = (_hovered == null && SelectedGoodsPack == null, GameTime.Time + FirstCourse);
        }
        else if (Input.IsButtonDown(1) && isOverScene)
        {
            HandleAS3MouseDownEvent(Input.PointerPosition);
            if (SelectedSprite is { } foe && IsFoe(foe)) AttackChosen();
        }
        _isHeld &= Input.IsButtonHeld(0);
        if (_isHeld && GameTime.Time >= _nextCourse && GroundAt(Input.PointerPosition) is { } place)
        {
            _nextCourse = GameTime.Time + CourseSpan;
            LinearMove(leader, place, GActions.Run, noMouseHint: true);
        }
        SteerByKeys(leader);
    }

    /// <summary>Up is away from the camera.</summary>
    private void SteerByKeys(GSprite leader)
    {
        var way = Vector2.Zero;
        if (UITextInput.selection == null)
            foreach (var (key, other, part) in SteeringKeys)
                if (Input.IsHeld(key) || Input.IsHeld(other)) way += part;
        if (way == Vector2.Zero)
        {
            if (_keys != Vector2.Zero) StopHere(leader);
            _keys = way;
            return;
        }
        if (way == _keys && GameTime.Time < _nextCourse)
            return;
        if (_keys == Vector2.Zero) TakeOver();
        (_keys, _isHeld, _nextCourse) = (way, false, GameTime.Time + CourseSpan * 2);
        var forward = Vector3.Normalize(Global.MainCamera!.Transform.Forward with { Y = 0 });
        var right = new Vector3(forward.Z, 0, -forward.X);
        var ahead = Vector3.Normalize(forward * way.Y + right * way.X) * (float)FarAhead;
        // Where something stands in the way, the hero slides along it.
        foreach (var turn in Slides)
        {
            var course = Vector3.Transform(ahead, Angles.FromEuler(0, turn, 0));
            if (RunStraight(leader, new Point(leader.cx + (int)course.X, leader.cy + (int)course.Z)))
                return;
        }
    }

    private static Point? GroundAt(Vector2 pixel) =>
        Physics.Raycast(Global.MainCamera!.ScreenRay(pixel), 500, Layers.GroundMask, out var hit) ? new Point((int)(hit.Point.X * 100), (int)(hit.Point.Z * 100)) : null;

    private static GSprite? SpriteAt(Vector2 pixel) => OwnerAt(pixel) is GSprite { SpriteType: not GSpriteTypes.Leader } sprite ? sprite : null;

    private static GGoodsPack? PackAt(Vector2 pixel) => OwnerAt(pixel) as GGoodsPack;

    private static object? OwnerAt(Vector2 pixel) => Physics.Raycast(Global.MainCamera!.ScreenRay(pixel), 500, 1 << Layers.ByName("Sprites"), out var hit)
        ? hit.Collider?.Host.GetComponentInParent<OwnerTypeManager>()?.OwnerObject : null;

    /// <summary>What the leader did by himself gives way to the player's hand.</summary>
    private void TakeOver()
    {
        CancelAutoFight(0, false);
        CancelAutoFindRoad(true);
        StopFollowTarget();
        EndAttack();
    }

    /// <summary>Runs on as far as it is free, without a look for ways around. False when something is in the way at once.</summary>
    private bool RunStraight(GSprite leader, Point to)
    {
        if (!FindLinearNoObsMaxPoint(leader, to, out var last))
            return false;
        var (start, goal) = (CellOf(leader.Coordinate), CentreOf(last));
        var path = new List<ANode> { new(start.X, start.Y), new(last.X, last.Y) };
        Global.TransPathToList(path, GameInstance.Game.CurrentSession.RolePathString);
        GameInstance.Game.SpriteMoveTo(leader.Coordinate, goal, GActions.Run, 0);
        Go(leader, path, goal, goal, GActions.Run, ExtActionTypes.EXTACTION_NONE);
        return true;
    }

    private void ShowMouseLeftButtonUpEffect(Point place)
    {
    }

    private void HideClick()
    {
    }
}
