using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A spark that flies toward one place after another in a box, and is gone after its time.</summary>
public sealed class tailtransformer : Behaviour
{
    private const float TurnASecond = 10;

    /// <summary>Where it wants to go now, in the world.</summary>
    [NotSerialized] public Vector3 target;

    /// <summary>The corners of the box, in the world.</summary>
    public Vector3 DirectionRandomMin, DirectionRandomMax;

    /// <summary>Metres a second.</summary>
    public float Speed = 1;

    /// <summary>Seconds until it wants to go elsewhere.</summary>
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
        Transform.Rotation = Quaternion.Lerp(Transform.Rotation, ahead, Math.Min(1, GameTime.Delta * TurnASecond));
        Transform.Position += Transform.Forward * (Speed * GameTime.Delta);
    }
}
