using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows an image above a character, centred on its object and behind all windows. 100 pixels are one unit.</summary>
public sealed class SpriteRenderer : MeshRenderer
{
    public const float PixelsPerUnit = 100;

    private const int RenderQueueBehindWindows = 2900;

    private Material? _material;

    public Texture? sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            var size = new Vector2(value?.Width ?? 0, value?.Height ?? 0) / PixelsPerUnit;
            (Mesh ??= new Mesh()).SetQuad(new Vector3(-size / 2, 0), Vector3.UnitX * size.X, Vector3.UnitY * size.Y);
            SharedMaterial = _material ??= new Material(UIAtlas.SpriteShader) { RenderQueue = RenderQueueBehindWindows };
            _material.MainTexture = value;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_material);
        Destroy(Mesh);
    }
}
