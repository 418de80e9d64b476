using System.Numerics;

namespace Dawnmere.Game;

/// <summary>An icon that flies in a bow to where its parent stands, pops there, fades and is gone.</summary>
public class FlyToBag : Behaviour
{
    private const float ShrinkDuration = 0.3f;
    private const float FinalScale = 0.1f;

    /// <summary>How it pops, and how it fades.</summary>
    public TweenScale? ts;

    public TweenAlpha? ta;

    /// <summary>Seconds of the flight that are left.</summary>
    public float time = 1;

    /// <summary>Called when it is over, before the icon is destroyed.</summary>
    public EventHandlerCallBack? CallBack;

    /// <summary>The way to the parent, its direction, and the one beside it.</summary>
    [NotSerialized] public Vector3 start, dir, Updir;

    /// <summary>How long the way is, how fast the icon goes along it and beside it, and how much the latter is slowed down.</summary>
    [NotSerialized] public float Len, XSpeed, YSpeed, a;

    /// <summary>It flies; and then it shrinks.</summary>
    [NotSerialized] public bool isMove, isMiss;

    public void StartMove(EventHandlerCallBack? callBack)
    {
        CallBack = callBack;
        start = -Transform.LocalPosition;
        Len = start.Length();
        dir = Len > 0 ? start / Len : Vector3.Zero;
        Updir = new Vector3(-dir.Y, dir.X, 0);
        // It swings to the side and back again.
        XSpeed = YSpeed = Len / time;
        a = Len / time / time * 2;
        isMove = true;
    }

    protected override void OnUpdate()
    {
        if (!isMove)
            return;
        var passed = GameTime.Delta;
        time -= passed;
        if (time > 0)
        {
            YSpeed -= passed * a;
            Transform.LocalPosition += (dir * XSpeed + Updir * YSpeed) * passed;
            return;
        }
        Transform.LocalPosition = Vector3.Zero;
        isMove = false;
        isMiss = false;
        ts.OrNull()?.PlayForward();
        CallLater(MoveEnd, ts.OrNull()?.duration ?? 0);
    }

    /// <summary>First lets the icon shrink, then ends it.</summary>
    private void MoveEnd()
    {
        if (isMiss)
        {
            CallBack?.Invoke(this);
            Destroy(Host);
            return;
        }
        isMiss = true;
        if (ts.Exists()) TweenScale.Begin(Host, ShrinkDuration, new Vector3(FinalScale));
        ta.OrNull()?.PlayForward();
        CallLater(MoveEnd, ts.Exists() ? ShrinkDuration : 0);
    }
}
