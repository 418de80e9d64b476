using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a texture in its original size by scaling its object.</summary>
public class Bitmap : Behaviour, IAsyncLoad
{
    private UITexture? _uiTexture;

    public BitmapData? bitmapData
    {
        set
        {
            if (!_uiTexture.Exists())
                return;
            _uiTexture.mainTexture = value?.TextureData;
            if (value != null && _uiTexture.mainTexture is { } picture)
                Transform.LocalScale = new Vector3(picture.Width, picture.Height, 0);
        }
    }

    /// <summary>The loaded texture. Objects of other types clear the image.</summary>
    public virtual EngineObject? target
    {
        set
        {
            if (_uiTexture.Exists())
                _uiTexture.mainTexture = value as Texture;
        }
    }

    public Vector2 Size => _uiTexture.OrNull()?.mainTexture is { } picture ? new Vector2(picture.Width, picture.Height) : Vector2.Zero;

    protected override void OnCreated() => _uiTexture = GetComponent<UITexture>();
}
