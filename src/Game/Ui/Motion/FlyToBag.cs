using System.Numerics;

namespace Dawnmere.Game;

/// <summary>An icon that flies in a bow to where its parent stands, pops there, fades and is gone.</summary>
public class FlyToBag : Behaviour
{
    private const float ShrinkTime = 0.3f, Shrunk = 0.1f;

    /// <summary>How it pops, and how it fades.</summary>
    public TweenScale? ts;

    public TweenAlpha? ta;

    /// <summary>Seconds of the flight that are left.</summary>
    public float time = 1;

    /// <summary>Called when it is over, before the icon is destroyed.</summary>
    public EventHandlerCallBack? CallBack;

    private Vector3 _way, _side;
    private float _speed, _sideSpeed, _slowing;
    private bool _flies, _shrinks;

    public void StartMove(EventHandlerCallBack? callBack)
    {
        CallBack = callBack;
        var start = -Transform.LocalPosition;
        var far = start.Length();
        _way = far > 0 ? start / far : Vector3.Zero;
        _side = new Vector3(-_way.Y, _way.X, 0);
        // It swings to the side and back again.
        _speed = _sideSpeed = far / time;
        _slowing = far / time / time * 2;
        _flies = true;
    }

    protected override void OnUpdate()
    {
        if (!_flies)
            return;
        var passed = GameTime.Delta;
        time -= passed;
        if (time > 0)
        {
            _sideSpeed -= passed * _slowing;
            Transform.LocalPosition += (_way * _speed + _side * _sideSpeed) * passed;
            return;
        }
        Transform.LocalPosition = Vector3.Zero;
        (_flies, _shrinks) = (false, false);
        ts.OrNull()?.PlayForward();
        CallLater(MoveEnd, ts.OrNull()?.duration ?? 0);
    }

    /// <summary>First lets the icon shrink, then ends it.</summary>
    private void MoveEnd()
    {
        if (_shrinks)
        {
            CallBack?.Invoke(this);
            Destroy(Host);
            return;
        }
        _shrinks = true;
        if (ts.Exists()) TweenScale.Begin(Host, ShrinkTime, new Vector3(Shrunk));
        ta.OrNull()?.PlayForward();
        CallLater(MoveEnd, ts.Exists() ? ShrinkTime : 0);
    }
}
