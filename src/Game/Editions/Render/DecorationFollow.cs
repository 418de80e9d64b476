using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A ground trail that follows a character until it reaches him, its time is over or he is gone.</summary>
public sealed class DecorationFollow : Behaviour
{
    // In metres.
    private const float Reached = 0.15f;

    [NotSerialized] public GSprite? Enemy;

    /// <summary>In metres per second.</summary>
    public float Speed = 1;

    [NotSerialized] public bool isStart;
    [NotSerialized] public long MaxFlyTime;

    /// <summary>Starts at a position in cm, with a speed in dm/s, for at most a number of milliseconds.</summary>
    public void StartMove(GSprite enemy, int startX, int startY, int speed, int maxFlyTime)
    {
        (Enemy, Speed, MaxFlyTime, isStart) = (enemy, speed / 10f, Global.GetCorrectLocalTime() + maxFlyTime, true);
        Transform.Position = new Vector3(startX / 100f, Transform.Position.Y, startY / 100f);
    }

    public void StopMove()
    {
        isStart = false;
        if (GetComponent<ManagedObject>() is { } managed)
            managed.Release();
        else
            Host.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!isStart)
            return;
        if (Enemy is not { VLife: > 0, CurrTrans: { } target } || Global.GetCorrectLocalTime() > MaxFlyTime)
        {
            StopMove();
            return;
        }
        var own = Transform.Position;
        var end = target.Position with { Y = Transform.Position.Y };
        var left = Vector3.Distance(own, end);
        var step = Speed * GameTime.Delta;
        if (step >= left || left - step < Reached)
        {
            Transform.Position = end;
            StopMove();
            return;
        }
        Transform.LookAt(target.Position);
        Transform.Position = own + (end - own) / left * step;
    }
}
