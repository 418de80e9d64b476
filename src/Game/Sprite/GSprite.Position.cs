using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The sprite's position. To change x and y separately, set <see cref="cx"/> first, because the model moves with
/// <see cref="cy"/>.</remarks>
public partial class GSprite
{
    private const float SkyHeight = 50;

    private int _cx, _cy;

    // Where the height of the ground was last measured: x and z, or for an NPC on the ground x and the height.
    private float _tempX, _tempY;

    /// <summary>The sprite's cell on the map grid; -1 before it has one.</summary>
    public int OldGridX = -1, OldGridY = -1;

    public bool IsFixedPosition;
    public Point FixedPosition;

    public int PushRoleId;
    public bool IsInSafeRegion, IsFlying;
    public bool CanRun { get; set; }
    public Point Destination { get; set; }
    public bool IsAutoFindRoad;

    /// <summary>Last offset and direction of the joystick.</summary>
    public Vector2 LastJoyPosition;

    public int WaitingDirection;

    public AutoFindRoadType FindRoadType;

    /// <summary>What the leader does on arrival. During a route it cannot be changed here. Other sprites have no arrival action.</summary>
    public ExtActionTypes ExtAction
    {
        get => SpriteType == GSpriteTypes.Leader ? Global.Data.AutoTravel.ArrivalAction.Action : ExtActionTypes.EXTACTION_NONE;
        set
        {
            if (SpriteType == GSpriteTypes.Leader && Global.Data.AutoTravel is { Legs: null } travel
                && travel.ArrivalAction.Action != value)
                travel.ArrivalAction = travel.ArrivalAction with { Action = value };
        }
    }

    public double SpriteMoveSpeed { get; set; }
    public double MoveSpeed { get; set; } = 1;

    /// <summary>In ms: how long the changed speed lasts.</summary>
    public int MovingSpeedMills;

    public event CoordinateEventHandler? CoordinateChanged;

    public Point OrigCoordinate { get; set; }
    public int CenterX { get; set; }
    public int CenterY { get; set; }

    public int cx
    {
        get => _cx;
        set => _cx = value;
    }

    public int cy
    {
        get => _cy;
        set
        {
            _cy = value;
            ChangeCoordinateProperty();
        }
    }

    public Point Coordinate
    {
        get => new(_cx, _cy);
        set
        {
            if (IsFixedPosition) value = FixedPosition;
            if (value == Coordinate) return;
            _cx = value.X;
            _cy = value.Y;
            ChangeCoordinateProperty();
        }
    }

    /// <summary>Moves the model to x and y, and notifies the listeners.</summary>
    public void ChangeCoordinateProperty()
    {
        if (IsDisplaced)
            return;
        Move3D(BodyOffset);
        CoordinateChanged?.Invoke(this);
        if (SpriteType == GSpriteTypes.Leader) OnLeaderMoved();
    }

    /// <summary>Moves the model by an offset in m, and puts it on the ground.</summary>
    public void Move3D(Vector3 offset)
    {
        if (!CurrTrans.Exists())
            return;
        var place = CurrTrans!.LocalPosition + offset;
        // Only for the leader the ground is measured at every step.
        var near = SpriteType switch { GSpriteTypes.Leader => 0f, GSpriteTypes.Monster => 0.5f, _ => 0.2f };
        if (MathF.Abs(place.X - _tempX) >= near || MathF.Abs(place.Z - _tempY) >= near)
        {
            CurrTrans.LocalPosition = place;
            var world = CurrTrans.Position;
            var ground = GetGroundPos(world.X, world.Z, SkyHeight);
            if (ground != Vector3.Zero)
            {
                place.Y = ground.Y;
                _tempX = place.X;
                _tempY = place.Z;
            }
        }
        CurrTrans.LocalPosition = place;
    }

    public Vector3 GetGroundPos(float x, float z, float y) => Global.GetGroundPos(x, z, y);

    private void OnLeaderMoved()
    {
        SliceManager.PlayerMove(new Vector3(_cx / 100f, 0, _cy / 100f));
        CommonFacade.SpriteChangeCoordinateProperty?.Invoke(_cx, _cy);
        MoBaiKaoHuoLogic.Instance.RefreshMobaiKaoHuo(_cx, _cy);
        UIEventCenter.Instance.Execute(1000126, [_cx, _cy]);
    }
}
