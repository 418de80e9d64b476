using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows an image of the game by its path. It may have to be downloaded first.</summary>
public class URLImage : ImageAS3
{
    /// <summary>Path of the image to be shown.</summary>
    public string? ImageURL;

    /// <summary>Both fit the widget to the size of its image: AutoResize for an image that replaces another, MakePixelPerfect for
    /// all.</summary>
    public bool AutoResize, MakePixelPerfect;

    /// <summary>On each axis with an odd texture size, places the image half a pixel from its parent's origin, so that it stays
    /// sharp.</summary>
    public bool AutoPerfect;

    /// <summary>Always shows the texture from its corner, even if the image begins elsewhere in it.</summary>
    public bool ResetUVXY;

    /// <summary>Path of the image that was requested last.</summary>
    [NotSerialized] public string? currentURL;

    /// <summary>Position of the image in its texture.</summary>
    [NotSerialized] public Vector2 offset;

    private Material? _ownMaterial, _normalMaterial, _grayMaterial;
    private bool _isGray;

    public string? URL
    {
        get => ImageURL;
        set
        {
            if (Texture?.mainTexture == null || value != ImageURL)
                ShowImage(value);
            else
                ImageDownloaded?.Invoke(null);
        }
    }

    /// <summary>Whether the image is shown without colours.</summary>
    public bool ToGrayBitmap
    {
        get => _isGray;
        set
        {
            if (_isGray == value || Texture is not { } widget)
                return;
            _isGray = value;
            var material = value
                ? _grayMaterial ??= new Material("Unlit/Gray")
                : _normalMaterial ??= new Material(UIAtlas.SpriteShader);
            // The texture must not stay in the material. Otherwise it would still be visible when the widget has none.
            (widget.mainTexture, widget.material, widget.shader) = (widget.mainTexture, material, material.Shader);
        }
    }

    public int ItsSizeWidth => Texture?.mainTexture?.Width ?? 0;

    public int ItsSizeHeight => Texture?.mainTexture?.Height ?? 0;

    /// <summary>Not used here; callers may store a size in it.</summary>
    public float ActualWidth { get; set; }
    public float ActualHeight { get; set; }

    public void ShowImage(string? uriImage)
    {
        ImageURL = uriImage;
        if (uriImage == null || uriImage == currentURL)
            return;
        if (!string.IsNullOrEmpty(currentURL))
            NetImageManager.ReleaseIfAlive(currentURL, this);
        currentURL = uriImage;
        NetImageManager.instance.GetImage(uriImage, this);
    }

    /// <summary>Shows the image of <see cref="ImageURL"/> if another one is shown.</summary>
    public void ForceShow()
    {
        if (currentURL == ImageURL)
            return;
        if (!string.IsNullOrEmpty(ImageURL))
        {
            ShowImage(ImageURL);
            return;
        }
        NetImageManager.ReleaseIfAlive(currentURL, this);
        currentURL = ImageURL;
        Clear();
        SetTexture(null, default);
    }

    /// <summary>Releases the image and shows none.</summary>
    public void ReleaseImage()
    {
        NetImageManager.ReleaseIfAlive(currentURL, this);
        Clear();
        ImageURL = null;
        currentURL = null;
    }

    public override void SetTexture(Texture? texture, Rectangle rect)
    {
        if (texture == null)
        {
            Clear(); // the old image would show something else
            currentURL = null; // the next request may find it
        }
        base.SetTexture(texture, rect);
        if (texture == null || Texture is not { } widget)
            return;
        // For an image that fills its texture, the area is empty.
        var (width, height) = rect.IsEmpty ? (texture.Width, texture.Height) : (rect.Width, rect.Height);
        var isFirst = widget.mainTexture == null;
        widget.Enabled = true;
        widget.mainTexture = texture;
        if (texture.Filter != filter)
            texture.Filter = filter;
        if (AutoPerfect)
        {
            var at = Transform.LocalPosition;
            Transform.LocalPosition = new Vector3(texture.Width % 2 == 1 ? 0.5f : at.X, texture.Height % 2 == 1 ? -0.5f : at.Y, at.Z);
        }
        if (rect.IsEmpty)
            widget.uvRect = widget.uvRect with { X = 0, Y = 0 };
        else
        {
            offset = new Vector2(rect.X, rect.Y);
            widget.uvRect = new Vector4(-offset.X, -offset.Y, width, height) /
                new Vector4(texture.Width, texture.Height, texture.Width, texture.Height);
        }
        if (ResetUVXY)
            widget.uvRect = widget.uvRect with { X = 0, Y = 0 };
        if (MakePixelPerfect || AutoResize && !isFirst)
            widget.Resize(width, height);
        widget.Refresh();
        ImageDownloaded?.Invoke(null);
    }

    /// <summary>Moves the visible part of the texture by the image's position in it.</summary>
    public void SetTextureOffset()
    {
        if (Texture is { mainTexture: { } texture } widget && offset != Vector2.Zero)
            widget.uvRect -= new Vector4(offset.X / texture.Width, offset.Y / texture.Height, 0, 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // A copy, so that changes of colour affect this control only.
        if (Texture is { material: { } shared } widget)
            widget.material = _ownMaterial = new Material(shared);
    }

    protected override void OnEnabled()
    {
        if (!string.IsNullOrEmpty(ImageURL) && ImageURL != currentURL)
            ShowImage(ImageURL);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_ownMaterial);
        Destroy(_normalMaterial);
        Destroy(_grayMaterial);
        NetImageManager.ReleaseIfAlive(currentURL, this);
    }

    private void Clear()
    {
        if (Texture is { } widget)
            widget.mainTexture = null;
    }
}
