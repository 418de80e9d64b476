using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Emits and moves particles such as sparks, smoke and leaves. A Vector2 is a range from which each particle gets a random value.
/// Sizes and speeds grow with the object's scale.</summary>
public sealed class ParticleSystem : Behaviour
{
    internal struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Life, Size, Turn, Spin, Tile;
    }

    public bool PlayOnAwake = true;

    /// <summary>Length of an emission cycle in seconds. Bursts are repeated in each cycle.</summary>
    public float Duration = 5;

    public bool Loop = true;
    public int MaxParticles = 200;

    /// <summary>Particles per second.</summary>
    public float Rate = 10;

    public List<ParticleBurst> Bursts = [];

    public ParticleShape Shape = ParticleShape.Cone;

    /// <summary>Sides of the box, or radii of the sphere or of the cone's base.</summary>
    public Vector3 ShapeSize = new(0.2f);

    /// <summary>Half the opening angle of the cone in degrees.</summary>
    public float ConeAngle = 20;

    public Vector2 StartLife = new(1);
    public Vector2 StartSpeed = new(1);
    public Vector2 StartSize = new(0.3f);

    /// <summary>In degrees.</summary>
    public Vector2 StartTurn;

    /// <summary>In degrees per second.</summary>
    public Vector2 Spin;

    /// <summary>1 falls with normal gravity, negative values rise.</summary>
    public float GravityModifier;

    /// <summary>Air resistance: deceleration per second as a fraction of the current speed.</summary>
    public float Drag;

    /// <summary>Whether particles move along with the object.</summary>
    public bool IsLocal;

    /// <summary>Colours over the lifetime of a particle, evenly spaced.</summary>
    public List<Color> Colors = [Color.White];

    /// <summary>Multiplies the size. The curve runs from 0 to 1 over the lifetime.</summary>
    public Curve? SizeOverLife;

    /// <summary>Multiplies the alpha over the lifetime.</summary>
    public Curve? AlphaOverLife;

    /// <summary>Columns and rows of frames in the texture.</summary>
    public int Columns = 1, Rows = 1;

    /// <summary>How often a particle plays all frames in its lifetime. 0 shows one random frame.</summary>
    public float Cycles = 1;

    public ParticleFacing Facing;

    /// <summary>For stretched particles: length in metres for each m/s.</summary>
    public float Stretch = 0.1f;

    /// <summary>Buffer for <see cref="FindBelow"/>.</summary>
    private static readonly List<ParticleSystem> Found = [];

    private Particle[] _particles = [];
    private float _time, _pendingParticles;
    private bool _isEmitting, _isFirstUpdate;

    /// <summary>From <see cref="Play"/> until emission has ended and the last particle is gone.</summary>
    public bool IsPlaying => _isEmitting || Count > 0;

    public int Count { get; private set; }

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, Count);

    /// <summary>Bounding box of the particles' centres, in the space in which they move.</summary>
    internal Bounds ParticleBounds { get; private set; } = Bounds.Empty;

    public void Play(bool withChildren = true)
    {
        // The first particles come with the next update, because callers set the position of an effect after creating it.
        _isEmitting = _isFirstUpdate = true;
        _time = _pendingParticles = 0;
        if (!withChildren)
            return;
        foreach (var child in FindBelow(includeInactive: false))
            if (child != this)
                child.Play(false);
    }

    /// <summary>Stops the emission. Existing particles live on.</summary>
    public void Stop(bool withChildren = true)
    {
        _isEmitting = false;
        if (!withChildren)
            return;
        foreach (var child in FindBelow(includeInactive: true))
            if (child != this)
                child.Stop(false);
    }

    public void Clear() => Count = 0;

    protected internal override void OnCreated()
    {
        if (GetComponent<ParticleRenderer>() == null)
            Host.AddComponent<ParticleRenderer>();
    }

    protected internal override void OnEnabled()
    {
        if (PlayOnAwake)
            Play(false);
    }

    protected internal override void OnDisabled() => (Count, _isEmitting) = (0, false);

    protected internal override void OnUpdate()
    {
        var seconds = GameTime.Delta;
        Move(seconds);
        if (!_isEmitting)
            return;
        var before = _isFirstUpdate ? -1 : _time;
        _isFirstUpdate = false;
        _time += seconds;
        _pendingParticles += Rate * seconds;
        for (; _pendingParticles >= 1; _pendingParticles--)
            Add();
        EmitBursts(_time, before);
        if (_time < Duration)
            return;
        _time -= Duration;
        _isEmitting = Loop;
        if (Loop)
            EmitBursts(_time, -1);
    }

    /// <summary>Emits the bursts between two times.</summary>
    private void EmitBursts(float now, float before)
    {
        foreach (var burst in Bursts)
            if (burst.Time <= now && burst.Time > before)
                for (var i = 0; i < burst.Count; i++)
                    Add();
    }

    private void Add()
    {
        if (Count >= MaxParticles)
            return;
        if (Count == _particles.Length)
            Array.Resize(ref _particles, Math.Min(MaxParticles, Math.Max(16, Count * 2)));
        var (position, direction) = PickStart();
        direction *= Between(StartSpeed);
        var size = Between(StartSize);
        if (!IsLocal)
        {
            ref readonly var toWorld = ref Transform.ToWorld;
            position = Vector3.Transform(position, toWorld);
            direction = Vector3.TransformNormal(direction, toWorld);
            size *= Transform.WorldScale.X;
        }
        // Extend the bounds in the particle's first frame, because a system that restarts in every frame has no second one.
        ParticleBounds = ParticleBounds.With(position);
        _particles[Count++] = new Particle
        {
            Position = position,
            Velocity = direction,
            Life = Math.Max(0.01f, Between(StartLife)),
            Size = size,
            Turn = Between(StartTurn) * MathF.PI / 180,
            Spin = Between(Spin) * MathF.PI / 180,
            Tile = Cycles > 0 ? 0 : Random.Shared.Next(Columns * Rows),
        };
    }

    private (Vector3 Place, Vector3 Way) PickStart()
    {
        var chance = Random.Shared;
        var away = chance.NextSingle() * MathF.Tau;
        var around = new Vector3(MathF.Cos(away), 0, MathF.Sin(away));
        switch (Shape)
        {
            case ParticleShape.Box:
                return (new Vector3(chance.NextSingle() - 0.5f, chance.NextSingle() - 0.5f, chance.NextSingle() - 0.5f) * ShapeSize,
                    Vector3.UnitY);
            case ParticleShape.Sphere:
                var height = chance.NextSingle() * 2 - 1;
                var direction = around * MathF.Sqrt(1 - height * height) + new Vector3(0, height, 0);
                return (direction * MathF.Cbrt(chance.NextSingle()) * ShapeSize, direction);
            default:
                var far = MathF.Sqrt(chance.NextSingle());
                var lean = far * ConeAngle * MathF.PI / 180;
                return (around * far * ShapeSize, around * MathF.Sin(lean) + new Vector3(0, MathF.Cos(lean), 0));
        }
    }

    private void Move(float seconds)
    {
        var pull = new Vector3(0, -9.81f * GravityModifier * seconds, 0);
        if (IsLocal && GravityModifier != 0)
            pull = Transform.InverseTransformDirection(pull);
        var slower = MathF.Max(0, 1 - Drag * seconds);
        var reach = Bounds.Empty;
        var left = 0;
        for (var i = 0; i < Count; i++)
        {
            var particle = _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;
            particle.Velocity = particle.Velocity * slower + pull;
            particle.Position += particle.Velocity * seconds;
            particle.Turn += particle.Spin * seconds;
            reach = reach.With(particle.Position);
            _particles[left++] = particle;
        }
        Count = left;
        ParticleBounds = reach;
    }

    private static float Between(Vector2 range) => range.X + (range.Y - range.X) * Random.Shared.NextSingle();

    private List<ParticleSystem> FindBelow(bool includeInactive)
    {
        Found.Clear();
        Host.GetComponentsInChildren(Found, includeInactive);
        return Found;
    }
}
