using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What the player does with mouse and keys on the map.
public partial class GScene
{
    /// <summary>Seconds between two changes of course while the button is held, and how far ahead a key sends the leader.</summary>
    private const double CourseSpan = 0.2, FarAhead = 800;

    /// <summary>From how near one talks to a villager, and where one stops before him.</summary>
    private const double TalkRange = 400, TalkDistance = 150;

    private static readonly (Key Key, Key Other, Vector2 Way)[] SteeringKeys =
        [(Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0))];

    private static readonly float[] Slides = [0, 22, -22, 45, -45, 67, -67];

    private GSprite? _target, _hovered, _approached;
    private double _nextCourse;
    private bool _isHeld;
    private Vector2 _keys;

    /// <summary>The one that the player has chosen last.</summary>
    public GSprite? SelectedSprite => _target;

    private void Steer()
    {
        if (Leader is not { VLife: > 0 } leader || !Global.MainCamera.Exists())
            return;
        var isOverScene = UIPointer.hoveredObject == null;
        _hovered = isOverScene ? SpriteAt(Input.PointerPosition) : null;
        if (Input.IsButtonDown(0) && isOverScene) Click(leader);
        _isHeld &= Input.IsButtonHeld(0);
        if (_isHeld && GameTime.Time >= _nextCourse && GroundAt(Input.PointerPosition) is { } place)
        {
            _nextCourse = GameTime.Time + CourseSpan;
            AStarMove(leader, place, GActions.Run, noMouseHint: true);
        }
        SteerByKeys(leader);
    }

    private void Click(GSprite leader)
    {
        _approached = null;
        if (_hovered != null && _hovered != leader)
        {
            _target = _hovered;
            Approach(leader, _hovered);
            return;
        }
        _target = null;
        PlayZone.HideAllFace_Proxy();
        if (GroundAt(Input.PointerPosition) is not { } place)
            return;
        (_isHeld, _nextCourse) = (true, GameTime.Time + 0.35);
        AStarMove(leader, place, GActions.Run);
    }

    /// <summary>Who is near is spoken to; else the leader goes there first.</summary>
    private void Approach(GSprite leader, GSprite other)
    {
        var distance = Global.GetTwoPointDistance(leader.Coordinate, other.Coordinate);
        if (distance > TalkRange)
        {
            _approached = other;
            AStarMove(leader, Global.GetExtensionPoint(other.Coordinate, leader.Coordinate, TalkDistance), GActions.Run, noMouseHint: true);
            return;
        }
        leader.Rotation = Angles.Look(new Vector3(other.cx - leader.cx, 0, other.cy - leader.cy));
        LeftButtonClickOnSprite?.Invoke(this, new SpriteNotifyEventArgs
        { RoleID = other.RoleID, SpriteType = other.SpriteType, ExtensionID = other.ExtensionID, ShowDlg = other.SpriteType == GSpriteTypes.NPC });
    }

    private void Arrive(GSprite leader)
    {
        if (_approached is { } other && ObjectsManager.FindSprite(other.RoleID) == other)
        {
            _approached = null;
            Approach(leader, other);
        }
        if (Global.CurrentMapData?.CurretMapTeleport.Values.FirstOrDefault(gate => Global.GetTwoPointDistance(gate.Coordinate, leader.Coordinate) <= gate.Radius) is { } there)
            MapConversion?.Invoke(this, new MapConversionByTeleportCodeEventArgs { Teleport = there });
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
            if (_keys != Vector2.Zero)
            {
                Stop(leader);
                GameInstance.Game.SpriteMoveEnd(leader.Coordinate, leader.Direction);
                Arrive(leader);
            }
            _keys = way;
            return;
        }
        if (way == _keys && GameTime.Time < _nextCourse)
            return;
        (_keys, _isHeld, _approached, _nextCourse) = (way, false, null, GameTime.Time + CourseSpan * 2);
        var forward = Vector3.Normalize(Global.MainCamera!.Transform.Forward with { Y = 0 });
        var right = new Vector3(forward.Z, 0, -forward.X);
        var ahead = Vector3.Normalize(forward * way.Y + right * way.X) * (float)FarAhead;
        // Where something stands in the way, the hero slides along it.
        foreach (var turn in Slides)
        {
            var course = Vector3.Transform(ahead, Angles.FromEuler(0, turn, 0));
            if (LinearMove(leader, new Point(leader.cx + (int)course.X, leader.cy + (int)course.Z), GActions.Run))
                return;
        }
    }

    private static Point? GroundAt(Vector2 pixel) =>
        Physics.Raycast(Global.MainCamera!.ScreenRay(pixel), 500, Layers.GroundMask, out var hit) ? new Point((int)(hit.Point.X * 100), (int)(hit.Point.Z * 100)) : null;

    private static GSprite? SpriteAt(Vector2 pixel) =>
        Physics.Raycast(Global.MainCamera!.ScreenRay(pixel), 500, 1 << Layers.ByName("Sprites"), out var hit) &&
        hit.Collider?.Host.GetComponentInParent<OwnerTypeManager>()?.OwnerObject is GSprite { SpriteType: not GSpriteTypes.Leader } sprite ? sprite : null;

    private void ShowClick(Point place)
    {
    }

    private void HideClick()
    {
    }
}
