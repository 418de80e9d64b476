using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets a picture run over its surface: flowing water, a drawn line of light.</summary>
public sealed class FxUvAnimation : ManualUpdateBehaviour
{
    /// <summary>Pictures a second.</summary>
    public float scrollSpeedX = 1, scrollSpeedY;

    public float tilingX = 1, tilingY = 1, offsetX, offsetY;

    /// <summary>Empty for the main picture.</summary>
    public string texName = "";

    private Renderer? _renderer;
    private string _property = "";
    private Vector2 _offset;

    public override void ManualUpdate()
    {
        _offset += new Vector2(scrollSpeedX, scrollSpeedY) * GameTime.Delta;
        // The picture repeats: only the part after the point counts, and small numbers stay exact.
        _offset -= new Vector2(MathF.Truncate(_offset.X), MathF.Truncate(_offset.Y));
        Show();
    }

    protected override void OnCreated()
    {
        _property = (texName.Length > 0 ? texName : "_MainTex") + "_ST";
        _renderer = GetComponent<Renderer>();
        if (_renderer?.SharedMaterial == null)
            Enabled = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _offset = new Vector2(offsetX, offsetY);
        Show();
    }

    private void Show()
    {
        if (_renderer.Exists())
            (_renderer.Properties ??= new PropertyBlock()).SetVector(_property, new Vector4(tilingX, tilingY, _offset.X, _offset.Y));
    }
}

/// <summary>The same without any work in a frame: the shader moves the picture.</summary>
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

/// <summary>Lays one picture after another over the main one.</summary>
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
