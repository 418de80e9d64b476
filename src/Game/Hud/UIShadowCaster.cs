using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Draws a soft dark spot below the models in the 3D scene behind panels, instead of a real shadow.</summary>
public class UIShadowCaster : Behaviour
{
    private const int TextureSize = 64;

    /// <summary>Opacity at the centre of the spot, from 0 to 1.</summary>
    public float shadowStrength = 0.5f;

    private static Texture2D? _spotTexture;

    private readonly Material _material = new("Artist/Tint Particle");
    private readonly Mesh _mesh = new();

    /// <summary>In units: the spot extends 0.6 times this far from its centre.</summary>
    protected virtual float Size => 7;

    /// <summary>Adjusts the spot to the size of the models.</summary>
    public void SetCameraSize(float size)
    {
        var half = size * 0.6f;
        _mesh.SetQuad(new Vector3(-half, 0, -half), new Vector3(half * 2, 0, 0), new Vector3(0, 0, half * 2));
    }

    public void SetShadowStrength(float value) => _material.SetColor("_Color", new Color(0, 0, 0, value));

    protected override void OnCreated()
    {
        _material.MainTexture = _spotTexture ??= DrawSpot();
        SetCameraSize(Size);
        SetShadowStrength(shadowStrength);
        Host.AddComponent(new MeshRenderer { Mesh = _mesh, SharedMaterial = _material, CastsShadows = false });
    }

    // Follows the models, which move between several positions.
    protected override void OnLateUpdate()
    {
        if (UISceneManager.Instance is { ModelRoot: { } models } scene && scene.UIShadowCaster == Host && models.Exists())
            Transform.Position = models.Transform.Position + new Vector3(0, 0.02f, 0);
    }

    protected override void OnDestroyed()
    {
        Destroy(_material);
        Destroy(_mesh);
    }

    private static Texture2D DrawSpot()
    {
        var texture = new Texture2D(TextureSize, TextureSize) { Name = "shadow spot" };
        for (var i = 0; i < TextureSize * TextureSize; i++)
        {
            var point = new Vector2(i % TextureSize + 0.5f, i / TextureSize + 0.5f) / (TextureSize / 2f) - Vector2.One;
            var inside = Math.Clamp(1 - point.Length(), 0, 1);
            texture.Pixels.AsSpan(i * 4, 3).Fill(255);
            texture.Pixels[i * 4 + 3] = (byte)(255 * inside * inside * (3 - 2 * inside));
        }
        return texture;
    }
}
