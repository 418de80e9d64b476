using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Flies on and on around the place where it began, each moment as fast as it likes.</summary>
public sealed class FxKeepMoving : Behaviour
{
    /// <summary>Radians a second with which it turns home, and how far off it may face before it does so again after the first while.</summary>
    private const float HomeRate = 5, FacesHome = 45;
    private const int FirstWhile = 60;

    /// <summary>Metres a second.</summary>
    public float speedMax = 10, speedMin = 1;

    /// <summary>Radians a second.</summary>
    public float maxTurnRate = 3;

    /// <summary>Seconds that it keeps to one curve.</summary>
    public float minTurnLength = 0.5f, maxTurnLength = 5;

    public float rangeRadius = 20;

    private Vector3 _start;
    private float _turn;
    private int _outside;

    protected override void OnStarted()
    {
        _start = Transform.Position;
        StartTask(Turn());
    }

    protected override void OnUpdate()
    {
        var home = _start - Transform.Position;
        var isOutside = home.Length() > rangeRadius - 1;
        _outside = isOutside ? _outside + 1 : Math.Max(0, _outside - 1);
        var facesHome = _outside > FirstWhile && Angles.Between(Transform.Forward, home) <= FacesHome;
        Transform.Position += Transform.Forward * (Between(speedMin, speedMax) * GameTime.Delta);
        Transform.Rotate(new Vector3(0, (isOutside ? facesHome ? 0 : HomeRate : _turn) * GameTime.Delta * 180 / MathF.PI, 0));
    }

    private static float Between(float least, float most) => float.Lerp(least, most, Random.Shared.NextSingle());

    private IEnumerator Turn()
    {
        yield return new WaitForSeconds(0.1f);
        while (Enabled)
        {
            _turn = Between(-maxTurnRate, maxTurnRate);
            yield return new WaitForSeconds(Between(minTurnLength, maxTurnLength));
        }
    }
}
