using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a picture in its own size: the object is scaled to it.</summary>
public class Bitmap : Behaviour, IAsyncLoad
{
    private UITexture? uiTexture;

    public BitmapData? bitmapData
    {
        set
        {
            if (!uiTexture.Exists())
                return;
            uiTexture.mainTexture = value?.TextureData;
            if (value != null && uiTexture.mainTexture is { } picture)
                Transform.LocalScale = new Vector3(picture.Width, picture.Height, 0);
        }
    }

    /// <summary>What was loaded; anything but a picture clears it.</summary>
    public virtual EngineObject? target
    {
        set
        {
            if (uiTexture.Exists())
                uiTexture.mainTexture = value as Texture;
        }
    }

    public Vector2 Size => uiTexture.OrNull()?.mainTexture is { } picture ? new Vector2(picture.Width, picture.Height) : Vector2.Zero;

    protected override void OnCreated() => uiTexture = GetComponent<UITexture>();
}
