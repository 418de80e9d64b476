using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets the things below it wander about one place like moths around a lamp.</summary>
public sealed class FxRandomMove : Behaviour
{
    private const float PhaseOffset = 60;
    private const float StraightShare = 0.5f;
    private const float MaxTurn = 180;

    private sealed class Wanderer(Transform body)
    {
        public readonly Transform Body = body;

        /// <summary>Degrees that it still wants to turn, and metres since it last had a wish.</summary>
        public float RemainingTurn, Distance;
    }

    /// <summary>How far they go from the middle.</summary>
    public float RangeWidth;

    /// <summary>How fast they rise and sink, and how often.</summary>
    public float RangeHigh, UpDownSpeed = 1;

    /// <summary>Metres a second at most.</summary>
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

    private void Move(Wanderer one, float rise)
    {
        var body = one.Body;
        var turning = Speed * 2 * GameTime.Delta;
        body.Position += body.Forward * (Speed * float.Lerp(0.5f, 1,
            Random.Shared.NextSingle()) * GameTime.Delta) + body.Up * (RangeHigh * rise * GameTime.Delta);
        one.Distance += Speed * GameTime.Delta;
        if (body.LocalPosition.Length() >= RangeWidth)
        {
            var home = Transform.TransformDirection(-body.LocalPosition);
            body.Rotate(new Vector3(0, Angles.Between(home, body.Forward) * turning * 0.5f, 0));
            return;
        }
        if (one.RemainingTurn == 0)
            one.RemainingTurn = (Random.Shared.NextSingle() * 2 - 1) * MaxTurn;
        else
        {
            var part = one.RemainingTurn * Math.Min(1, turning);
            body.Rotate(new Vector3(0, part, 0));
            one.RemainingTurn -= part;
        }
        if (one.Distance > RangeWidth * StraightShare)
            (one.Distance, one.RemainingTurn) = (0, 0);
    }
}
