namespace Dawnmere.Game;

/// <summary>Shows an image on the texture widget of its object. Base class of controls that load images.</summary>
public class ImageAS3 : Behaviour
{
    public delegate void ImageDownloadedEventHandler(object? value);

    /// <summary>Texture filter of an image that is set as <see cref="Source"/>.</summary>
    public TextureFilter filter = TextureFilter.Smooth;

    /// <summary>Raised when an image is shown, or when loading has failed.</summary>
    public ImageDownloadedEventHandler? ImageDownloaded, ImageDownloadedErr;

    [NotSerialized] public Texture? CachedTexture;

    private UITexture? _texture;

    /// <summary>The widget that shows the image.</summary>
    public UITexture? Texture => _texture.OrNull() ?? (_texture = GetComponent<UITexture>());

    public double Width
    {
        get => Texture?.width ?? 0;
        set
        {
            if (Texture is { } widget)
                widget.width = (int)value;
        }
    }

    public double Height
    {
        get => Texture?.height ?? 0;
        set
        {
            if (Texture is { } widget)
                widget.height = (int)value;
        }
    }

    public ImageBrush? Source
    {
        get => new() { ImageSource = new BitmapData(0, 0, true, 0xFFFFFFFF) { TextureData = Texture?.mainTexture } };
        set
        {
            if (value == null || Texture is not { } widget)
                return;
            widget.mainTexture = value;
            if (widget.mainTexture is { } texture)
                texture.Filter = filter;
        }
    }

    /// <summary>Ignored. Kept for callers.</summary>
    public int State { set => _ = value; }

    public int Stretch { get; set; }
    public bool IsHitTestVisible { get; set; }
    public Rectangle scrollRect { get; set; }
    public bool Visibility { get; set; }
    public bool mouseEnabled { get; set; }
    public new string? Name { get; set; }
    public string? HorizontalAlignment { get; set; }
    public string? VerticalAlignment { get; set; }
    public double BodyWidth { get; set; }
    public double BodyHeight { get; set; }

    /// <summary>Called with the loaded texture and the image's area in it, or with null if loading has failed.</summary>
    public virtual void SetTexture(Texture? texture, Rectangle rect)
    {
        if (texture == null)
            ImageDownloadedErr?.Invoke(null);
    }

    /// <summary>Like <see cref="SetTexture"/>, for controls that show their image in the world.</summary>
    public virtual void SetSprite(Texture? sprite, Rectangle rect)
    {
    }

    public bool addEventListener(string? action, Delegate? handler) => true;

    public bool removeEventListener(string? action, Delegate? handler) => true;

    protected override void OnCreated() => _texture = GetComponent<UITexture>();

    // The texture belongs to its loader, so it is only detached here.
    protected override void OnDestroyed()
    {
        if (_texture.Exists())
            _texture.mainTexture = null;
    }
}
