using System.Numerics;

namespace Dawnmere.Game;

/// <summary>An icon that flies in an arc to its parent's position, pops, fades out and is destroyed.</summary>
public class FlyToBag : Behaviour
{
    private const float ShrinkDuration = 0.3f;
    private const float FinalScale = 0.1f;

    /// <summary>The tweens for popping and fading.</summary>
    public TweenScale? ts;

    public TweenAlpha? ta;

    /// <summary>Remaining flight time in seconds.</summary>
    public float time = 1;

    /// <summary>Called at the end, before the icon is destroyed.</summary>
    public EventHandlerCallBack? CallBack;

    /// <summary>The vector to the parent, its direction, and the direction perpendicular to it.</summary>
    [NotSerialized] public Vector3 start, dir, Updir;

    /// <summary>Distance, speed towards the parent, sideways speed, and the deceleration of the sideways speed.</summary>
    [NotSerialized] public float Len, XSpeed, YSpeed, a;

    /// <summary>Whether the icon is flying, and whether it has popped and is shrinking.</summary>
    [NotSerialized] public bool isMove, isMiss;

    public void StartMove(EventHandlerCallBack? callBack)
    {
        CallBack = callBack;
        start = -Transform.LocalPosition;
        Len = start.Length();
        dir = Len > 0 ? start / Len : Vector3.Zero;
        Updir = new Vector3(-dir.Y, dir.X, 0);
        // The deceleration turns the sideways speed around halfway, which makes the arc.
        XSpeed = YSpeed = Len / time;
        a = Len / time / time * 2;
        isMove = true;
    }

    protected override void OnUpdate()
    {
        if (!isMove)
            return;
        var elapsed = GameTime.Delta;
        time -= elapsed;
        if (time > 0)
        {
            YSpeed -= elapsed * a;
            Transform.LocalPosition += (dir * XSpeed + Updir * YSpeed) * elapsed;
            return;
        }
        Transform.LocalPosition = Vector3.Zero;
        isMove = false;
        isMiss = false;
        ts.OrNull()?.PlayForward();
        CallLater(MoveEnd, ts.OrNull()?.duration ?? 0);
    }

    /// <summary>Called twice: first it starts to shrink the icon, then it destroys it.</summary>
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
