using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Flies around its starting point forever, with random speed and direction.</summary>
public sealed class FxKeepMoving : Behaviour
{
    /// <summary>In radians per second: turn rate on the way back.</summary>
    private const float ReturnTurnRate = 5;
    /// <summary>In degrees: it stops turning when it faces the centre within this angle.</summary>
    private const float ReturnAngle = 45;
    /// <summary>How long it must have been outside the range before it can stop turning, in frames at 60 fps.</summary>
    private const int ReturnFrames = 60;

    /// <summary>In m/s.</summary>
    public float speedMax = 10, speedMin = 1;

    /// <summary>In radians per second.</summary>
    public float maxTurnRate = 3;

    /// <summary>Seconds between two changes of direction.</summary>
    public float minTurnLength = 0.5f, maxTurnLength = 5;

    public float rangeRadius = 20;

    /// <summary>Centre of the range.</summary>
    [NotSerialized] public Vector3 startPoint;
    [NotSerialized] public bool outOfRange;

    /// <summary>How long it has been outside the range, in frames at 60 fps. With real frames it would turn on the spot when the frame
    /// rate is low.</summary>
    [NotSerialized] public int inCircle;

    /// <summary>Current turn rate in radians per second, its duration in seconds, and the current speed in m/s.</summary>
    [NotSerialized] public float turnRate, turnTimeLength, randomSpeed;

    protected override void OnStarted()
    {
        startPoint = Transform.Position;
        StartTask(ChangeDirection());
    }

    protected override void OnUpdate()
    {
        var home = startPoint - Transform.Position;
        outOfRange = home.Length() > rangeRadius - 1;
        var frames = Math.Max(1, (int)MathF.Round(GameTime.Delta * 60));
        inCircle = outOfRange ? inCircle + frames : Math.Max(0, inCircle - frames);
        var isFacingHome = inCircle > ReturnFrames && Angles.Between(Transform.Forward, home) <= ReturnAngle;
        randomSpeed = GetRandom(speedMin, speedMax);
        Transform.Position += Transform.Forward * (randomSpeed * GameTime.Delta);
        Transform.Rotate(new Vector3(0, (outOfRange ? isFacingHome ? 0 : ReturnTurnRate : turnRate) * GameTime.Delta * 180 / MathF.PI, 0));
    }

    private static float GetRandom(float min, float max) => float.Lerp(min, max, Random.Shared.NextSingle());

    private IEnumerator ChangeDirection()
    {
        yield return new WaitForSeconds(0.1f);
        while (Enabled)
        {
            (turnRate, turnTimeLength) = (GetRandom(-maxTurnRate, maxTurnRate), GetRandom(minTurnLength, maxTurnLength));
            yield return new WaitForSeconds(turnTimeLength);
        }
    }
}
