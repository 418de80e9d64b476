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

    /// <summary>Where it wants to fly, over the ground, and the side that it has chosen last.</summary>
    [NotSerialized] public Vector2 targetDir, lastRandomDir;

    /// <summary>What draws it back, and how far away from that it does so fully.</summary>
    [NotSerialized] public Vector3 bounceCenter;
    [NotSerialized] public float bounceRange;

    /// <summary>Radians a second, to the right.</summary>
    [NotSerialized] public float turnRate;

    /// <summary>When it chose a side.</summary>
    [NotSerialized] public double timeStamp = double.MinValue;

    private Vector2 Ahead => Flat(Transform.Forward);

    /// <summary>How strongly it is drawn back: not at all well inside its area, with 2 at the border.</summary>
    internal Vector2 Pull
    {
        get
        {
            var way = Flat(bounceCenter - Transform.Position);
            var far = way.Length();
            return MathF.Abs(way.X) < Near && MathF.Abs(way.Y) < Near ? Vector2.Zero : way * (2 * Math.Clamp(1 - (bounceRange - far), 0, 1) / far);
        }
    }

    protected override void OnStarted()
    {
        (bounceRange, bounceCenter, targetDir) = (range * 0.7f, Transform.Position + Transform.Forward * (range * 0.3f), Ahead);
    }

    protected override void OnUpdate()
    {
        if (Vector2.Dot(targetDir, Ahead) > Done)
            Choose();
        Transform.Position += Transform.Forward * (speed * GameTime.Delta);
        Transform.Rotate(new Vector3(0, turnRate * GameTime.Delta * 180 / MathF.PI, 0));
    }

    private static Vector2 Flat(Vector3 way) => new(way.X, way.Z);

    private void Choose()
    {
        if (GameTime.Time - timeStamp > randomInterval)
        {
            timeStamp = GameTime.Time;
            var side = Random.Shared.NextSingle() > 0.5f ? Transform.Right : -Transform.Right;
            lastRandomDir = Flat(Vector3.Normalize(side + Transform.Forward * (Random.Shared.NextSingle() * turnScale)));
        }
        var way = lastRandomDir + Pull;
        var ahead = Ahead;
        if (way != Vector2.Zero)
            targetDir = Vector2.Normalize(way);
        var isNew = Angles.Between(new Vector3(targetDir, 0), new Vector3(ahead, 0)) > SameWay;
        turnRate = !isNew ? 0 : targetDir.X * ahead.Y - targetDir.Y * ahead.X > 0 ? maxTurnRate : -maxTurnRate;
    }
}
