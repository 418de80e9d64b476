using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Particle systems: fire, smoke, a fountain, a magic circle, bursts and falling leaves.</summary>
public sealed class ParticleScene : ParticleTerrainScene
{
    public override string Name => "particles";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        PointCamera(25, 45, 13);
        AddFire(-4, 0);
        AddParticles(0, 0, 0, "dot", isAdditive: false, new ParticleSystem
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
        AddParticles(4, 0, 0.05f, "magic_circle", isAdditive: true, new ParticleSystem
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
        AddParticles(4, 0, 1, "star", isAdditive: true, new ParticleSystem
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
        AddParticles(0, 3, 4, "leaf", isAdditive: false, new ParticleSystem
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
    }
}
