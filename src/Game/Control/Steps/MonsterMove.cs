using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a monster that dashes: the map knows it at its goal at once, its body follows in a straight line.</summary>
public sealed class MonsterMove : Behaviour
{
    private GSprite? _monster;
    private Point _goal;
    private Vector3 _step;
    private long _begin;
    private float _left;
    private bool _isUnderWay;

    /// <summary>All times in milliseconds; the action ends so long after the delay.</summary>
    public void Init(GSprite sprite, int targetX, int targetY, int duration, int delayTime, int actionEndTime)
    {
        (_monster, _begin, _left, _isUnderWay) = (sprite, Global.GetCorrectLocalTime() + delayTime, duration / 1000f, false);
        var way = new Vector3(targetX / 100f, Transform.LocalPosition.Y, targetY / 100f) - Transform.LocalPosition;
        _step = _left > 0 ? way / _left : Vector3.Zero;
        _goal = new Point(targetX, targetY);
        sprite.LockSpriteChangeAction = true;
        CancelAllCalls();
        CallLater(ResetAction, (delayTime + actionEndTime) / 1000f);
        Enabled = true;
    }

    protected override void OnUpdate()
    {
        if (_monster == null || _left < 0 || Global.GetCorrectLocalTime() < _begin)
            return;
        if (!_isUnderWay)
        {
            (_isUnderWay, _monster.canMove, _monster.LockSpriteChangePosition) = (true, false, true);
            _monster.Coordinate = _goal;
            _monster.LockSpriteChangePosition = false;
        }
        _left -= GameTime.Delta;
        if (_left > 0)
        {
            Transform.LocalPosition += _step * GameTime.Delta;
            return;
        }
        _left = -1;
        _monster.cy = _goal.Y;
        _monster.canMove = true;
    }

    protected override void OnDisabled()
    {
        CancelAllCalls();
        if (_monster != null) (_monster.canMove, _monster.LockSpriteChangeAction) = (true, false);
        _monster = null;
    }

    private void ResetAction()
    {
        var monster = _monster;
        Enabled = false;
        if (monster != null) monster.Action = GActions.Stand;
    }
}
