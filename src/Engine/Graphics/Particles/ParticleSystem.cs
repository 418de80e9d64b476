using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Emits and moves small pictures: sparks, smoke, leaves. Pairs of numbers are the least and the most that a
/// particle gets. Sizes and speeds grow with the object's scale.</summary>
public sealed class ParticleSystem : Behaviour
{
    internal struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Life, Size, Turn, Spin, Tile;
    }

    public bool PlayOnAwake = true;

    /// <summary>Seconds of one round of emission; bursts come again with each.</summary>
    public float Duration = 5;

    public bool Loop = true;
    public int MaxParticles = 200;

    /// <summary>Particles a second.</summary>
    public float Rate = 10;

    public List<ParticleBurst> Bursts = [];

    public ParticleShape Shape = ParticleShape.Cone;

    /// <summary>Sides of the box, or radii of the ball or of the cone's foot.</summary>
    public Vector3 ShapeSize = new(0.2f);

    /// <summary>Half the opening of the cone in degrees.</summary>
    public float ConeAngle = 20;

    public Vector2 StartLife = new(1);
    public Vector2 StartSpeed = new(1);
    public Vector2 StartSize = new(0.3f);

    /// <summary>Degrees.</summary>
    public Vector2 StartTurn;

    /// <summary>Degrees a second.</summary>
    public Vector2 Spin;

    /// <summary>1 falls like a stone, below 0 rises.</summary>
    public float GravityModifier;

    /// <summary>The part of its speed that a particle loses in a second.</summary>
    public float Drag;

    /// <summary>Particles move along with the object.</summary>
    public bool IsLocal;

    /// <summary>One after the other over a particle's life.</summary>
    public List<Color> Colors = [Color.White];

    /// <summary>Multiplies the size over a particle's life, from 0 to 1.</summary>
    public Curve? SizeOverLife;

    /// <summary>Multiplies the alpha over a particle's life.</summary>
    public Curve? AlphaOverLife;

    /// <summary>Columns and rows of pictures in the texture.</summary>
    public int Columns = 1, Rows = 1;

    /// <summary>How often a particle runs through the pictures; 0 keeps the one it got by chance.</summary>
    public float Cycles = 1;

    public ParticleFacing Facing;

    /// <summary>For stretched ones: metres of length for each metre a second.</summary>
    public float Stretch = 0.1f;

    /// <summary>Whoever is told to play or stop with another one, for the moment of the call.</summary>
    private static readonly List<ParticleSystem> Found = [];

    private Particle[] _particles = [];
    private float _time, _pendingParticles;
    private bool _isEmitting, _isFirstUpdate;

    /// <summary>From <see cref="Play"/> until the last round is over or <see cref="Stop"/>, and while particles live.</summary>
    public bool IsPlaying => _isEmitting || Count > 0;

    public int Count { get; private set; }

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, Count);

    /// <summary>The box around the living, in the space they move in.</summary>
    internal Bounds ParticleBounds { get; private set; } = Bounds.Empty;

    public void Play(bool withChildren = true)
    {
        // The first ones come with the next update: whoever makes an effect puts it into its place after that.
        _isEmitting = _isFirstUpdate = true;
        _time = _pendingParticles = 0;
        if (!withChildren)
            return;
        foreach (var child in FindBelow(includeInactive: false))
            if (child != this)
                child.Play(false);
    }

    /// <summary>Ends emission; what flies, flies on.</summary>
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

    /// <summary>Sets off the bursts whose time came.</summary>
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
        var (place, way) = PickStart();
        way *= Between(StartSpeed);
        var size = Between(StartSize);
        if (!IsLocal)
        {
            ref readonly var toWorld = ref Transform.ToWorld;
            place = Vector3.Transform(place, toWorld);
            way = Vector3.TransformNormal(way, toWorld);
            size *= Transform.WorldScale.X;
        }
        // In its first picture, too, it is within the box: what is switched on anew each frame has no other.
        ParticleBounds = ParticleBounds.With(place);
        _particles[Count++] = new Particle
        {
            Position = place,
            Velocity = way,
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
                return (new Vector3(chance.NextSingle() - 0.5f, chance.NextSingle() - 0.5f, chance.NextSingle() - 0.5f) * ShapeSize, Vector3.UnitY);
            case ParticleShape.Sphere:
                var height = chance.NextSingle() * 2 - 1;
                var way = around * MathF.Sqrt(1 - height * height) + new Vector3(0, height, 0);
                return (way * MathF.Cbrt(chance.NextSingle()) * ShapeSize, way);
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
