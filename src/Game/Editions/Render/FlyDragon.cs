using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Flies around in an area that is mostly in front of its starting position, turning left and right at random.</summary>
public sealed class FlyDragon : Behaviour
{
    private const float ReachedDirection = 0.9f, MinTurnAngle = 10, CenterMargin = 0.5f;

    /// <summary>Speed in metres per second, and maximum turn rate in radians per second.</summary>
    public float speed = 5, maxTurnRate = 1;

    /// <summary>In metres; how far the area extends in front of the starting position.</summary>
    public float range = 10;

    /// <summary>Preference for flying straight ahead.</summary>
    public float turnScale = 1;

    /// <summary>In seconds; minimum time between two random choices of a side.</summary>
    public float randomInterval = 0.5f;

    /// <summary>Horizontal target direction, and the side chosen last.</summary>
    [NotSerialized] public Vector2 targetDir, lastRandomDir;

    /// <summary>Centre towards which the dragon is pulled back, and the distance at which the pull is strongest.</summary>
    [NotSerialized] public Vector3 bounceCenter;
    [NotSerialized] public float bounceRange;

    /// <summary>In radians per second; positive turns right.</summary>
    [NotSerialized] public float turnRate;

    /// <summary>When the side was chosen.</summary>
    [NotSerialized] public double timeStamp = double.MinValue;

    private Vector2 Ahead => Flat(Transform.Forward);

    /// <summary>Pull back towards the area: 0 well inside, 2 at its border.</summary>
    internal Vector2 Pull
    {
        get
        {
            var toCenter = Flat(bounceCenter - Transform.Position);
            var distance = toCenter.Length();
            return MathF.Abs(toCenter.X) < CenterMargin && MathF.Abs(toCenter.Y) < CenterMargin
                ? Vector2.Zero
                : toCenter * (2 * Math.Clamp(1 - (bounceRange - distance), 0, 1) / distance);
        }
    }

    protected override void OnStarted()
    {
        (bounceRange, bounceCenter, targetDir) = (range * 0.7f, Transform.Position + Transform.Forward * (range * 0.3f), Ahead);
    }

    protected override void OnUpdate()
    {
        if (Vector2.Dot(targetDir, Ahead) > ReachedDirection)
            ChooseDirection();
        Transform.Position += Transform.Forward * (speed * GameTime.Delta);
        Transform.Rotate(new Vector3(0, turnRate * GameTime.Delta * 180 / MathF.PI, 0));
    }

    private static Vector2 Flat(Vector3 vector) => new(vector.X, vector.Z);

    private void ChooseDirection()
    {
        if (GameTime.Time - timeStamp > randomInterval)
        {
            timeStamp = GameTime.Time;
            var side = Random.Shared.NextSingle() > 0.5f ? Transform.Right : -Transform.Right;
            lastRandomDir = Flat(Vector3.Normalize(side + Transform.Forward * (Random.Shared.NextSingle() * turnScale)));
        }
        var direction = lastRandomDir + Pull;
        var ahead = Ahead;
        if (direction != Vector2.Zero)
            targetDir = Vector2.Normalize(direction);
        var isNew = Angles.Between(new Vector3(targetDir, 0), new Vector3(ahead, 0)) > MinTurnAngle;
        turnRate = !isNew ? 0 : targetDir.X * ahead.Y - targetDir.Y * ahead.X > 0 ? maxTurnRate : -maxTurnRate;
    }
}
