using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The end of a way, or of its last cell.</summary>
public delegate void StoryBoardCompleteEventHandler(object? sender, EventArgs? e);

/// <summary>A step of somebody who walks, with the new place in centimetres.</summary>
public delegate void StoryBoardMoveEventHandler(StoryBoard storyBoard, int x, int y);

/// <summary>Moves a being along a way, a little in each frame. There is one for each role at most.</summary>
public sealed partial class StoryBoard(int roleId)
{
    /// <summary>How far somebody gets in a second at speed 1, in centimetres.</summary>
    public const double _MovingSpeedPerSec = 600;

    /// <summary>Monsters of this kind float: they are turned by others.</summary>
    private const int Floating = 1501;

    /// <summary>Somebody has stepped onto the next cell of the leader's way: it looks for another one.</summary>
    public Action<StoryBoard, int, int>? OnAgainAutoFindRoad;

    public double SimpleMoveSpeedRate = 0.25;
    public bool IsHitFly;

    private IObject? _movingObj;
    private List<ANode> _path = [];
    private int _pathIndex, _cellSizeX = 100, _cellSizeY = 100;
    private long _lastRunTicks;
    private double _lastTargetX, _lastTargetY, _currentX, _currentY, _unused;
    private bool _started, _completed, _stopped;

    public event StoryBoardCompleteEventHandler? Completed;

    public event StoryBoardMoveEventHandler? OnMoved;

    public int RoleID { get; } = roleId;

    /// <summary>Where it is to end, in centimetres.</summary>
    public int DestX { get; private set; }

    public int DestY { get; private set; }

    /// <summary>It only moves: what it does and where it looks stays as it is.</summary>
    public bool NoAction { get; private set; }

    /// <summary>Milliseconds that were left when it ended.</summary>
    public long Spare { get; private set; }

    public IObject? MovingObj => _movingObj;

    /// <summary>The cells that it goes through.</summary>
    public List<ANode> Path => _path;

    public int GetCurPathIndex() => _pathIndex;

    public bool IsStopped() => _stopped;

    /// <summary>It has ended, and is found until the next frame.</summary>
    public bool IsOver => _completed;

    /// <summary>False when it runs already or there is no way. Some of the time may have passed already.</summary>
    public bool Start(IObject obj, List<ANode> path, int cellSizeX, int cellSizeY, int destX, int destY, long elapsedTicks, bool noAction)
    {
        if (_started)
            return false;
        if (path.Count == 0)
        {
            OBDebug.Log("StoryBoard.Start, path.Count<=0");
            return false;
        }
        _movingObj = obj;
        _path = path;
        _cellSizeX = cellSizeX;
        _cellSizeY = cellSizeY;
        DestX = destX;
        DestY = destY;
        (_pathIndex, _lastRunTicks) = (0, VrelTime.CurMills() - elapsedTicks);
        (_lastTargetX, _lastTargetY) = (_currentX, _currentY) = (obj.cx, obj.cy);
        _completed = false;
        _stopped = false;
        _started = true;
        NoAction = noAction;
        return true;
    }

    /// <summary>Cuts the way off, or takes one cell out of it; tells at which.</summary>
    public int StopOnNextGrid(int stopIndex)
    {
        if (_completed || _path.Count == 0)
            return -1;
        if (stopIndex >= 0)
        {
            if (stopIndex < _path.Count) _path.RemoveAt(stopIndex);
            return stopIndex;
        }
        _stopped = true;
        if (_pathIndex >= _path.Count - 1)
            return _path.Count - 1;
        _path.RemoveRange(_pathIndex, _path.Count - _pathIndex);
        return _pathIndex;
    }

    /// <summary>Goes on for the time since the last call.</summary>
    public void Run(long now)
    {
        if (!_started || _completed || now < _lastRunTicks)
            return;
        var elapsed = now - _lastRunTicks;
        _lastRunTicks = now;
        var speed = _movingObj!.MoveSpeed;
        if (IsHitFly && speed <= 0) speed = 1;
        if (!StepMove(speed * elapsed * 0.001 * _MovingSpeedPerSec))
            return;
        _completed = true;
        if (speed > 0) Spare = (long)(_unused / speed / _MovingSpeedPerSec * 1000);
        Completed?.Invoke(this, null);
    }

    private bool StepMove(double distance)
    {
        var being = _movingObj!;
        while (true)
        {
            _pathIndex = Math.Min(_pathIndex, _path.Count - 1);
            if (_stopped || _pathIndex < 0)
                return true;
            var (targetX, targetY) = CenterOf(_path[_pathIndex]);
            var dx = targetX - _lastTargetX;
            var dy = targetY - _lastTargetY;
            var segment = Math.Sqrt(dx * dx + dy * dy);
            distance *= ChooseGait(being);
            var move = Math.Min(segment, distance);
            if (segment > 0)
                (_currentX, _currentY) = (_currentX + move * dx / segment, _currentY + move * dy / segment);
            if (!NoAction) Turn(being, dx, dy);
            if (move < segment)
            {
                Place(being, (int)_currentX, (int)_currentY);
                _lastTargetX = _currentX;
                _lastTargetY = _currentY;
                return false;
            }
            Place(being, targetX, targetY);
            // Somebody who was told of that step has ended the way.
            if (_completed)
                return true;
            _pathIndex++;
            if (_pathIndex >= _path.Count)
            {
                _unused = distance - move;
                return true;
            }
            if (RoleID == Global.Data.GameScene?.Leader?.RoleID && being is GSprite leader && !SaverinUtils.CanMove(leader, _path[_pathIndex].x, _path[_pathIndex].y))
            {
                OnAgainAutoFindRoad?.Invoke(this, DestX, DestY);
                return true;
            }
            (_lastTargetX, _lastTargetY) = (_currentX, _currentY) = (targetX, targetY);
            distance -= segment;
        }
    }

    /// <summary>Roles walk the last cell of odd ways; tells how much of the distance they get. Who would not be slower that way
    /// is shown running.</summary>
    private double ChooseGait(IObject being)
    {
        if (NoAction)
            return SimpleMoveSpeedRate;
        if (being.SpriteType is not (GSpriteTypes.Leader or GSpriteTypes.Other))
            return 1;
        var walks = _path.Count < 2 || (_path.Count & 1) == 1 && _pathIndex == _path.Count - 1;
        var share = walks && ConfigSystemParam.GetSystemParamDoubleByName("MoveSpeedPer") is > 0 and var slower ? slower : 1;
        being.Action = share < 1 ? GActions.Walk : GActions.Run;
        return share;
    }

    private void Turn(IObject being, double dx, double dy)
    {
        var isLong = Math.Abs(dx) >= _cellSizeX / 2 || Math.Abs(dy) >= _cellSizeX / 2;
        if ((int)being.MonsterType == Floating && !isLong)
            return;
        // Monsters go in any direction. Reckoned from the last centimetres it would be another one.
        if (being.SpriteType == GSpriteTypes.Monster ? isLong : Math.Abs(dx) > 1 || Math.Abs(dy) > 1)
            being.Direction = GetDirectionByTan(dx, dy, 0, 0);
        if (isLong && (int)being.MonsterType != Floating)
            being.Rotation = Angles.Look(new Vector3((float)dx, 0, (float)dy));
    }

    private void Place(IObject being, int x, int y)
    {
        being.Coordinate = new Point(x, y);
        OnMoved?.Invoke(this, x, y);
    }

    private (int X, int Y) CenterOf(ANode cell) => (cell.x * _cellSizeX + _cellSizeX / 2, cell.y * _cellSizeY + _cellSizeY / 2);

    /// <summary>The one of eight directions in which a target lies.</summary>
    public static int GetDirectionByTan(double targetX, double targetY, double currentX, double currentY) =>
        (int)Global.GetDirectionByTan(targetX - currentX, targetY - currentY, 0, 0);
}
