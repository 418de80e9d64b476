using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Flies about an area before the place where it began, now to this side, now to that.</summary>
public sealed class FlyDragon : Behaviour
{
    private const float Done = 0.9f, SameWay = 10, Near = 0.5f;

    /// <summary>Metres and radians a second.</summary>
    public float speed = 5, maxTurnRate = 1;

    /// <summary>The size of its area.</summary>
    public float range = 10;

    /// <summary>How much it prefers to fly on.</summary>
    public float turnScale = 1;

    /// <summary>Seconds that it holds to a side at least.</summary>
    public float randomInterval = 0.5f;

    private Vector2 _way, _side;
    private Vector3 _middle;
    private float _reach, _turn;
    private double _chosen = double.MinValue;

    private Vector2 Ahead => Flat(Transform.Forward);

    /// <summary>How strongly it is drawn back: not at all well inside its area, with 2 at the border.</summary>
    internal Vector2 Pull
    {
        get
        {
            var way = Flat(_middle - Transform.Position);
            var far = way.Length();
            return MathF.Abs(way.X) < Near && MathF.Abs(way.Y) < Near ? Vector2.Zero : way * (2 * Math.Clamp(1 - (_reach - far), 0, 1) / far);
        }
    }

    protected override void OnStarted()
    {
        (_reach, _middle, _way) = (range * 0.7f, Transform.Position + Transform.Forward * (range * 0.3f), Ahead);
    }

    protected override void OnUpdate()
    {
        if (Vector2.Dot(_way, Ahead) > Done)
            Choose();
        Transform.Position += Transform.Forward * (speed * GameTime.Delta);
        Transform.Rotate(new Vector3(0, _turn * GameTime.Delta * 180 / MathF.PI, 0));
    }

    private static Vector2 Flat(Vector3 way) => new(way.X, way.Z);

    private void Choose()
    {
        if (GameTime.Time - _chosen > randomInterval)
        {
            _chosen = GameTime.Time;
            var side = Random.Shared.NextSingle() > 0.5f ? Transform.Right : -Transform.Right;
            _side = Flat(Vector3.Normalize(side + Transform.Forward * (Random.Shared.NextSingle() * turnScale)));
        }
        var (way, ahead) = (_side + Pull, Ahead);
        if (way != Vector2.Zero)
            _way = Vector2.Normalize(way);
        var isNew = Angles.Between(new Vector3(_way, 0), new Vector3(ahead, 0)) > SameWay;
        _turn = !isNew ? 0 : _way.X * ahead.Y - _way.Y * ahead.X > 0 ? maxTurnRate : -maxTurnRate;
    }
}
