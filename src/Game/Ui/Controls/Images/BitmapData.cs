namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Receives an object that is loaded in the background.</summary>
public interface IAsyncLoad
{
    EngineObject? target { set; }
}

/// <summary>An image that controls pass around. It refers to a texture and has no pixels of its own.</summary>
public class BitmapData : IAsyncLoad
{
    public Texture? TextureData;
    public uint fillColor;
    public bool transparent;

    public BitmapData(Texture? texture) => TextureData = texture;

    public BitmapData(int width, int height, bool transparent, uint fillColor) => this.transparent = transparent;

    public EngineObject? target
    {
        set => TextureData = value as Texture;
    }

    public int width => TextureData?.Width ?? 0;

    public int height => TextureData?.Height ?? 0;

    public void copyPixels(BitmapData source) => TextureData = source.TextureData;
}

/// <summary>Fills an area with an image.</summary>
public class ImageBrush
{
    public BitmapData? ImageSource { get; set; }

    public EngineObject? target;

    public static implicit operator Texture?(ImageBrush? brush) => brush?.ImageSource?.TextureData;
}

/// <summary>Location of an image, and whether it is shown in grey.</summary>
public class ImageURL(string url, bool toGrayBitmap, int imageType)
{
    public string ImageSource { get; set; } = url;

    public bool ToGrayBitmap = toGrayBitmap;
    public int ImageType = imageType;
}
