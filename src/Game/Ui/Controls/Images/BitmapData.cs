namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Something that waits for what is being loaded.</summary>
public interface IAsyncLoad
{
    EngineObject? target { set; }
}

/// <summary>A picture that controls pass around; it holds the texture and never its own pixels.</summary>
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

/// <summary>A picture to fill with.</summary>
public class ImageBrush
{
    public BitmapData? ImageSource { get; set; }

    public EngineObject? target;

    public static implicit operator Texture?(ImageBrush? brush) => brush?.ImageSource?.TextureData;
}

/// <summary>Where a picture is found, and whether it is shown in grey.</summary>
public class ImageURL(string url, bool toGrayBitmap, int imageType)
{
    public string ImageSource { get; set; } = url;

    public bool ToGrayBitmap = toGrayBitmap;
    public int ImageType = imageType;
}
