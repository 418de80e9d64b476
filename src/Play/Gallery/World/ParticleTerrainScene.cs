using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Base of scenes with particle systems on a map.</summary>
public abstract class ParticleTerrainScene : TerrainScene
{
    /// <summary>Adds flames, sparks and smoke. Position as in <see cref="AddParticles"/>.</summary>
    protected void AddFire(float right, float forward)
    {
        AddParticles(right, forward, 0.1f, "flames", isAdditive: true, new ParticleSystem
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
        AddParticles(right, forward, 0.4f, "dot", isAdditive: true, new ParticleSystem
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
        AddParticles(right, forward, 1.2f, "smoke", isAdditive: false, new ParticleSystem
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
    }

    /// <summary>Adds a particle system on the ground.</summary>
    /// <param name="right">Metres from the centre, to the right of the camera's view.</param>
    /// <param name="forward">Metres from the centre, away from the camera.</param>
    /// <param name="height">Metres above the ground.</param>
    /// <param name="isAdditive">Whether the particles add their light to the background.</param>
    protected ParticleSystem AddParticles(float right, float forward, float height, string picture, bool isAdditive, ParticleSystem system)
    {
        var host = new SceneObject(picture);
        var at = Center + Camera.Transform.Right * right + Vector3.Normalize(Camera.Transform.Forward with { Y = 0 }) * forward;
        host.Transform.Position = OnGround(at) + Vector3.UnitY * height;
        var material = new Material("Artist/Tint Particle") { MainTexture = LoadEffectTexture(picture) };
        if (isAdditive)
            material.SetBlend(Blend.Add);
        host.AddComponent(new ParticleRenderer { SharedMaterial = material });
        return host.AddComponent(system);
    }
}
