using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A spark that flies to random points within a box and disappears after its lifetime.</summary>
public sealed class tailtransformer : Behaviour
{
    private const float TurnRate = 10;

    /// <summary>Current target point, in world coordinates.</summary>
    [NotSerialized] public Vector3 target;

    /// <summary>Corners of the box, in world coordinates.</summary>
    public Vector3 DirectionRandomMin, DirectionRandomMax;

    /// <summary>In metres per second.</summary>
    public float Speed = 1;

    /// <summary>In seconds; interval between two changes of direction.</summary>
    public float redirectRate = 0.5f;

    public float LifeTime = 1;

    private double _next;

    public void DestoryGameObj()
    {
        CancelCall(DestoryGameObj);
        Destroy(Host);
    }

    protected override void OnStarted() => CallLater(DestoryGameObj, LifeTime);

    protected override void OnUpdate()
    {
        if (GameTime.Time >= _next)
        {
            _next = GameTime.Time + redirectRate;
            for (var i = 0; i < 3; i++)
                target[i] = float.Lerp(DirectionRandomMin[i], DirectionRandomMax[i], Random.Shared.NextSingle());
        }
        var ahead = Angles.LookAlong(target - Transform.Position);
        Transform.Rotation = Quaternion.Lerp(Transform.Rotation, ahead, Math.Min(1, GameTime.Delta * TurnRate));
        Transform.Position += Transform.Forward * (Speed * GameTime.Delta);
    }
}
