using System.Numerics;
using Dawnmere.Engine;

namespace Dawnmere.Play.Gallery;

/// <summary>What particle systems can do: fire with sparks, smoke, a fountain, falling leaves, a burst again and again.</summary>
public sealed class ParticleScene : LandScene
{
    public override string Name => "particles";

    protected override string Land => "meadow";

    protected override void Fill()
    {
        Look(25, 45, 13);
        var fire = Emit(-4, 0, 0.1f, "flames", shines: true, new ParticleSystem
        {
            Rate = 12,
            StartLife = new Vector2(0.7f, 1.1f),
            StartSpeed = new Vector2(0.5f, 1.1f),
            StartSize = new Vector2(0.7f, 1),
            ConeAngle = 10,
            Columns = 4,
            Rows = 4,
            Colors = [new Color(1, 0.8f, 0.5f, 0.7f), new Color(1, 0.5f, 0.2f, 0.5f), new Color(0.8f, 0.2f, 0.1f, 0)],
        });
        Emit(-4, 0, 0.4f, "dot", shines: true, new ParticleSystem
        {
            Rate = 20,
            StartLife = new Vector2(0.6f, 1.4f),
            StartSpeed = new Vector2(1.5f, 3),
            StartSize = new Vector2(0.05f, 0.09f),
            ConeAngle = 25,
            Facing = ParticleFacing.Stretched,
            Stretch = 0.05f,
            GravityModifier = 0.2f,
            Colors = [new Color(1, 0.9f, 0.5f), new Color(1, 0.4f, 0.1f, 0)],
        });
        Emit(-4, 0, 1.2f, "smoke", shines: false, new ParticleSystem
        {
            Rate = 5,
            StartLife = new Vector2(2, 3.5f),
            StartSpeed = new Vector2(0.8f, 1.2f),
            StartSize = new Vector2(0.6f, 0.9f),
            StartTurn = new Vector2(0, 360),
            Spin = new Vector2(-20, 20),
            ConeAngle = 8,
            SizeOverLife = new Curve(new CurveKey(0, 0.6f, 2, 2), new CurveKey(1, 2.2f, 0.5f, 0.5f)),
            Colors = [new Color(0.3f, 0.28f, 0.27f, 0), new Color(0.35f, 0.33f, 0.32f, 0.35f), new Color(0.5f, 0.5f, 0.5f, 0)],
        });
        Emit(0, 0, 0, "dot", shines: false, new ParticleSystem
        {
            Rate = 120,
            MaxParticles = 300,
            StartLife = new Vector2(1.2f, 1.6f),
            StartSpeed = new Vector2(6, 7),
            StartSize = new Vector2(0.08f, 0.14f),
            ConeAngle = 9,
            GravityModifier = 1,
            Facing = ParticleFacing.Stretched,
            Stretch = 0.03f,
            Colors = [new Color(0.8f, 0.95f, 1, 0.9f), new Color(0.5f, 0.8f, 1, 0.6f)],
        });
        Emit(4, 0, 0.05f, "magic_circle", shines: true, new ParticleSystem
        {
            Rate = 0.5f,
            Bursts = [new ParticleBurst { Count = 1 }],
            Duration = 4,
            StartLife = new Vector2(4),
            StartSpeed = Vector2.Zero,
            StartSize = new Vector2(3),
            ShapeSize = Vector3.Zero,
            Spin = new Vector2(40),
            Facing = ParticleFacing.Ground,
            Colors = [new Color(0.4f, 0.7f, 1, 0), new Color(0.4f, 0.7f, 1), new Color(0.5f, 0.6f, 1), new Color(0.6f, 0.4f, 1, 0)],
        });
        Emit(4, 0, 1, "star", shines: true, new ParticleSystem
        {
            Rate = 0,
            Duration = 1.2f,
            Bursts = [new ParticleBurst { Count = 24 }],
            Shape = ParticleShape.Sphere,
            StartLife = new Vector2(0.6f, 1),
            StartSpeed = new Vector2(3, 5),
            StartSize = new Vector2(0.2f, 0.4f),
            Spin = new Vector2(-180, 180),
            Drag = 2.5f,
            SizeOverLife = new Curve(new CurveKey(0, 1), new CurveKey(1, 0)),
            Colors = [new Color(1, 1, 0.8f), new Color(1, 0.7f, 0.3f)],
        });
        Emit(0, 3, 4, "leaf", shines: false, new ParticleSystem
        {
            Rate = 6,
            Shape = ParticleShape.Box,
            ShapeSize = new Vector3(12, 0.5f, 4),
            StartLife = new Vector2(4, 6),
            StartSpeed = new Vector2(-1.1f, -0.6f),
            StartSize = new Vector2(0.15f, 0.25f),
            StartTurn = new Vector2(0, 360),
            Spin = new Vector2(-90, 90),
            AlphaOverLife = new Curve(new CurveKey(0, 0, 5, 5), new CurveKey(0.2f, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0)),
        });
        fire.Host.Name = "fire";
    }

    /// <summary>Beside the middle, across the camera's view; shining ones add their light to what is behind them.</summary>
    private ParticleSystem Emit(float across, float behind, float high, string picture, bool shines, ParticleSystem system)
    {
        var thing = new SceneObject(picture);
        var at = Middle + Eye.Transform.Right * across + Vector3.Normalize(Eye.Transform.Forward with { Y = 0 }) * behind;
        thing.Transform.Position = at with { Y = (Physics.GroundHeight(at.X, at.Z, out var ground) ? ground : at.Y) + high };
        var file = Path.Combine(ContentFolder(), "pictures", "effects", picture + ".png");
        var material = new Material("Artist/Tint Particle") { MainTexture = Texture2D.Decode(File.ReadAllBytes(file), picture) };
        if (shines)
            material.SetFloat("_DstBlend", 1);
        thing.AddComponent(new ParticleRenderer { SharedMaterial = material });
        return thing.AddComponent(system);
    }
}
