using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Land with things that burn, splash and fly about.</summary>
public abstract class ParticleTerrainScene : TerrainScene
{
    /// <summary>Flames with sparks above them and smoke on top.</summary>
    protected void Fire(float across, float behind)
    {
        Emit(across, behind, 0.1f, "flames", shines: true, new ParticleSystem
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
        Emit(across, behind, 0.4f, "dot", shines: true, new ParticleSystem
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
        Emit(across, behind, 1.2f, "smoke", shines: false, new ParticleSystem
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

    /// <summary>Beside the middle, across the camera's view; shining ones add their light to what is behind them.</summary>
    protected ParticleSystem Emit(float across, float behind, float high, string picture, bool shines, ParticleSystem system)
    {
        var thing = new SceneObject(picture);
        var at = Center + Camera.Transform.Right * across + Vector3.Normalize(Camera.Transform.Forward with { Y = 0 }) * behind;
        thing.Transform.Position = at with { Y = (Physics.GroundHeight(at.X, at.Z, out var ground) ? ground : at.Y) + high };
        var file = ContentPath("pictures", "effects", picture + ".png");
        var material = new Material("Artist/Tint Particle") { MainTexture = Texture2D.Decode(File.ReadAllBytes(file), picture) };
        if (shines)
            material.SetBlend(Blend.Add);
        thing.AddComponent(new ParticleRenderer { SharedMaterial = material });
        return thing.AddComponent(system);
    }
}
