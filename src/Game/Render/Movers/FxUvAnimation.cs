using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Scrolls a texture, for example for flowing water.</summary>
public sealed class FxUvAnimation : ManualUpdateBehaviour
{
    /// <summary>In texture sizes per second.</summary>
    public float scrollSpeedX = 1, scrollSpeedY;

    public float tilingX = 1, tilingY = 1, offsetX, offsetY;

    /// <summary>Name of the texture property. "" for the main texture.</summary>
    public string texName = "";

    private Renderer? _renderer;
    private string _property = "";
    private Vector2 _offset;

    public override void ManualUpdate()
    {
        _offset += new Vector2(scrollSpeedX, scrollSpeedY) * GameTime.Delta;
        // The texture repeats, so keep only the fraction. Large numbers would lose precision.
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
