using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Called when a movement has ended.</summary>
public delegate void StoryBoardCompleteEventHandler(object? sender, EventArgs? e);

/// <summary>Called when a sprite has moved to a new place, in cm.</summary>
public delegate void StoryBoardMoveEventHandler(StoryBoard storyBoard, int x, int y);

/// <summary>Moves a sprite along a path, a little in each frame. Each sprite has at most one.</summary>
public sealed partial class StoryBoard(int roleId)
{
    /// <summary>In cm per second, at move speed 1.</summary>
    public const double _MovingSpeedPerSec = 600;

    /// <summary>Monsters of this type float. Their movement does not rotate them.</summary>
    private const int FloatingMonsterType = 1501;

    /// <summary>Called when the next cell of the leader's path is blocked, for example by another sprite. The path has to be searched
    /// again.</summary>
    public Action<StoryBoard, int, int>? OnAgainAutoFindRoad;

    public double SimpleMoveSpeedRate = 0.25;
    public bool IsHitFly;

    private IObject? _movingObj;
    private List<ANode> _path = [];
    private int _pathIndex, _cellSizeX = 100, _cellSizeY = 100;
    private long _lastRunTicks;
    private double _lastTargetX, _lastTargetY, _currentX, _currentY, _leftoverDistance;
    private bool _started, _completed, _stopped;

    public event StoryBoardCompleteEventHandler? Completed;

    public event StoryBoardMoveEventHandler? OnMoved;

    public int RoleID { get; } = roleId;

    /// <summary>Destination in cm.</summary>
    public int DestX { get; private set; }

    public int DestY { get; private set; }

    /// <summary>Whether the sprite keeps its action and rotation while it moves.</summary>
    public bool NoAction { get; private set; }

    /// <summary>Time in ms that was left when the movement ended.</summary>
    public long LeftoverTime { get; private set; }

    public IObject? MovingObj => _movingObj;

    /// <summary>The cells between which the sprite moves in straight lines.</summary>
    public List<ANode> Path => _path;

    public int GetCurPathIndex() => _pathIndex;

    public bool IsStopped() => _stopped;

    /// <summary>Whether the movement has ended. It can still be found until the next frame.</summary>
    public bool IsOver => _completed;

    /// <summary>Starts the movement. Returns false if it runs already or the path is empty.</summary>
    /// <param name="elapsedTicks">Time in ms that has already passed.</param>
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
        _pathIndex = 0;
        _lastRunTicks = VrelTime.CurMills() - elapsedTicks;
        (_lastTargetX, _lastTargetY) = (_currentX, _currentY) = (obj.cx, obj.cy);
        _completed = false;
        _stopped = false;
        _started = true;
        NoAction = noAction;
        return true;
    }

    /// <summary>Ends the path at the current cell, or removes only the cell at <paramref name="stopIndex"/> if this is not negative.
    /// Returns the index of that cell, or -1 if the movement has ended.</summary>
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

    /// <summary>Moves the sprite for the time since the last call.</summary>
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
        if (speed > 0) LeftoverTime = (long)(_leftoverDistance / speed / _MovingSpeedPerSec * 1000);
        Completed?.Invoke(this, null);
    }

    /// <summary>Moves the sprite along its path by a distance in cm. Returns true if the movement is over.</summary>
    private bool StepMove(double distance)
    {
        var obj = _movingObj!;
        while (true)
        {
            _pathIndex = Math.Min(_pathIndex, _path.Count - 1);
            if (_stopped || _pathIndex < 0)
                return true;
            var (targetX, targetY) = CenterOf(_path[_pathIndex]);
            var dx = targetX - _lastTargetX;
            var dy = targetY - _lastTargetY;
            var segment = Math.Sqrt(dx * dx + dy * dy);
            distance *= ChooseGait(obj);
            var move = Math.Min(segment, distance);
            if (segment > 0) Advance(dx, dy, segment, move);
            if (!NoAction) UpdateFacing(obj, dx, dy);
            if (move < segment)
            {
                Place(obj, (int)_currentX, (int)_currentY);
                _lastTargetX = _currentX;
                _lastTargetY = _currentY;
                return false;
            }
            Place(obj, targetX, targetY);
            // A listener of this step has ended the movement.
            if (_completed)
                return true;
            _pathIndex++;
            if (_pathIndex >= _path.Count)
            {
                _leftoverDistance = distance - move;
                return true;
            }
            if (IsNextCellBlocked(obj))
            {
                OnAgainAutoFindRoad?.Invoke(this, DestX, DestY);
                return true;
            }
            (_lastTargetX, _lastTargetY) = (_currentX, _currentY) = (targetX, targetY);
            distance -= segment;
        }
    }

    /// <summary>Moves the current position along a segment by a part of its length.</summary>
    private void Advance(double dx, double dy, double length, double part)
    {
        _currentX += part * dx / length;
        _currentY += part * dy / length;
    }

    /// <summary>Whether the leader cannot enter the next cell, because it was blocked after his path was found.</summary>
    private bool IsNextCellBlocked(IObject obj) => RoleID == Global.Data.GameScene?.Leader?.RoleID && obj is GSprite leader
        && !SaverinUtils.CanMove(leader, _path[_pathIndex].x, _path[_pathIndex].y);

    /// <summary>Sets whether a player walks or runs, and returns the share of his speed. He walks the last part of a path with an odd
    /// number of parts.</summary>
    private double ChooseGait(IObject obj)
    {
        if (NoAction)
            return SimpleMoveSpeedRate;
        if (obj.SpriteType is not (GSpriteTypes.Leader or GSpriteTypes.Other))
            return 1;
        var isWalking = _path.Count < 2 || (_path.Count & 1) == 1 && _pathIndex == _path.Count - 1;
        var share = isWalking && ConfigSystemParam.GetSystemParamDoubleByName("MoveSpeedPer") is > 0 and var slower ? slower : 1;
        obj.Action = share < 1 ? GActions.Walk : GActions.Run;
        return share;
    }

    private void UpdateFacing(IObject obj, double dx, double dy)
    {
        var isLong = Math.Abs(dx) >= _cellSizeX / 2 || Math.Abs(dy) >= _cellSizeX / 2;
        if ((int)obj.MonsterType == FloatingMonsterType && !isLong)
            return;
        // Monsters turn only on long segments, because the last few cm of a path would give a wrong direction.
        if (obj.SpriteType == GSpriteTypes.Monster ? isLong : Math.Abs(dx) > 1 || Math.Abs(dy) > 1)
            obj.Direction = GetDirectionByTan(dx, dy, 0, 0);
        if (isLong && (int)obj.MonsterType != FloatingMonsterType)
            obj.Rotation = Angles.LookAlong(new Vector3((float)dx, 0, (float)dy));
    }

    private void Place(IObject obj, int x, int y)
    {
        obj.Coordinate = new Point(x, y);
        OnMoved?.Invoke(this, x, y);
    }

    private (int X, int Y) CenterOf(ANode cell) => (cell.x * _cellSizeX + _cellSizeX / 2, cell.y * _cellSizeY + _cellSizeY / 2);

    /// <summary>Returns the direction to a target.</summary>
    public static int GetDirectionByTan(double targetX, double targetY, double currentX, double currentY) =>
        (int)Global.GetDirectionByTan(targetX - currentX, targetY - currentY, 0, 0);
}
