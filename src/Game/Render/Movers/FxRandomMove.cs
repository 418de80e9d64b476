using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets its child objects fly around at random, like moths around a lamp.</summary>
public sealed class FxRandomMove : Behaviour
{
    private const float PhaseOffset = 60;
    private const float StraightShare = 0.5f;
    private const float MaxTurn = 180;

    private sealed class Wanderer(Transform body)
    {
        public readonly Transform Body = body;

        /// <summary>Remaining turn in degrees, and distance in metres since the last change of direction.</summary>
        public float RemainingTurn, Distance;
    }

    /// <summary>Maximum distance from the centre.</summary>
    public float RangeWidth;

    /// <summary>Speed and frequency of the vertical movement.</summary>
    public float RangeHigh, UpDownSpeed = 1;

    /// <summary>Maximum speed in m/s.</summary>
    public float Speed = 1;

    private Wanderer[]? _wanderers;

    protected override void OnEnabled()
    {
        _wanderers ??= [.. Enumerable.Range(0, Transform.ChildCount).Select(i => new Wanderer(Transform.GetChild(i)))];
        var step = _wanderers.Length > 0 ? 360 / _wanderers.Length : 0;
        for (var i = 0; i < _wanderers.Length; i++)
        {
            _wanderers[i].Body.LocalPosition = Vector3.Zero;
            _wanderers[i].Body.Rotation = Angles.FromEuler(0, step * i + Random.Shared.NextSingle() * step, 0);
        }
    }

    protected override void OnUpdate()
    {
        for (var i = 0; i < _wanderers!.Length; i++)
            if (_wanderers[i].Body.Exists())
                Move(_wanderers[i], MathF.Sin((float)((PhaseOffset * i + GameTime.Time) * UpDownSpeed % MathF.Tau)));
    }

    private void Move(Wanderer wanderer, float rise)
    {
        var body = wanderer.Body;
        var turning = Speed * 2 * GameTime.Delta;
        body.Position += body.Forward * (Speed * float.Lerp(0.5f, 1,
            Random.Shared.NextSingle()) * GameTime.Delta) + body.Up * (RangeHigh * rise * GameTime.Delta);
        wanderer.Distance += Speed * GameTime.Delta;
        if (body.LocalPosition.Length() >= RangeWidth)
        {
            var home = Transform.TransformDirection(-body.LocalPosition);
            body.Rotate(new Vector3(0, Angles.Between(home, body.Forward) * turning * 0.5f, 0));
            return;
        }
        if (wanderer.RemainingTurn == 0)
            wanderer.RemainingTurn = (Random.Shared.NextSingle() * 2 - 1) * MaxTurn;
        else
        {
            var fraction = wanderer.RemainingTurn * Math.Min(1, turning);
            body.Rotate(new Vector3(0, fraction, 0));
            wanderer.RemainingTurn -= fraction;
        }
        if (wanderer.Distance > RangeWidth * StraightShare)
            (wanderer.Distance, wanderer.RemainingTurn) = (0, 0);
    }
}
