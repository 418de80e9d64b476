using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Scrolls a texture over its surface. The shader does it, without any work per frame.</summary>
public sealed class FxUvAnim4Shader : Behaviour
{
    public float scrollSpeedX, scrollSpeedY, tilingX = 1, tilingY = 1, offsetX, offsetY;

    protected override void OnStarted()
    {
        if (GetComponent<Renderer>() is not { } renderer)
            return;
        renderer.Properties ??= new PropertyBlock();
        renderer.Properties.SetVector("_Scrolls", new Vector4(scrollSpeedX, scrollSpeedY, offsetX, offsetY));
        renderer.Properties.SetVector("_Tiling", new Vector4(tilingX, tilingY, 0, 0));
    }
}

/// <summary>Shows a sequence of textures on top of the main one.</summary>
public sealed class TextureAnim : Behaviour
{
    public List<Texture> AnimTextures = [];
    public float fps = 25;
    public string AnimTextureName = "_SecondTex";

    private Material? _material;
    private double _start;

    protected override void OnStarted() => (_material, _start) = (GetComponent<Renderer>()?.Material, GameTime.Time);

    protected override void OnUpdate()
    {
        if (_material.Exists() && AnimTextures.Count > 0)
            _material.SetTexture(AnimTextureName, AnimTextures[(int)((GameTime.Time - _start) * fps) % AnimTextures.Count]);
    }
}
