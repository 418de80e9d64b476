using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Flies on and on around the place where it began, each moment as fast as it likes.</summary>
public sealed class FxKeepMoving : Behaviour
{
    /// <summary>Radians a second with which it turns home, and how far off it may face before it does so again after the first while.</summary>
    private const float ReturnTurnRate = 5;
    private const float ReturnAngle = 45;
    private const int ReturnFrames = 60;

    /// <summary>Metres a second.</summary>
    public float speedMax = 10, speedMin = 1;

    /// <summary>Radians a second.</summary>
    public float maxTurnRate = 3;

    /// <summary>Seconds that it keeps to one curve.</summary>
    public float minTurnLength = 0.5f, maxTurnLength = 5;

    public float rangeRadius = 20;

    /// <summary>The middle of its circle, whether it is outside, and for about how many frames, 60 of them a second: with fewer pictures
    /// it would turn round on the spot.</summary>
    [NotSerialized] public Vector3 startPoint;
    [NotSerialized] public bool outOfRange;
    [NotSerialized] public int inCircle;

    /// <summary>Radians a second, for so many seconds, and metres a second at this moment.</summary>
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
        var facesHome = inCircle > ReturnFrames && Angles.Between(Transform.Forward, home) <= ReturnAngle;
        randomSpeed = GetRandom(speedMin, speedMax);
        Transform.Position += Transform.Forward * (randomSpeed * GameTime.Delta);
        Transform.Rotate(new Vector3(0, (outOfRange ? facesHome ? 0 : ReturnTurnRate : turnRate) * GameTime.Delta * 180 / MathF.PI, 0));
    }

    private static float GetRandom(float least, float most) => float.Lerp(least, most, Random.Shared.NextSingle());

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
