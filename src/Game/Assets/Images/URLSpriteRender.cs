namespace Dawnmere.Game;

/// <summary>Shows an image in the scene by its path, such as a title above a character.</summary>
public sealed class URLSpriteRender : ImageAS3
{
    /// <summary>Can be switched off while the objects below it stay visible.</summary>
    public SpriteRenderer? Renderer;

    /// <summary>Path of the image to be shown.</summary>
    public string? RendererURL;

    /// <summary>Path of the image that was requested last.</summary>
    [NotSerialized] public string? currentRendererURL;

    public string? URL
    {
        get => RendererURL;
        set
        {
            if (Renderer.Exists() && !string.IsNullOrEmpty(value))
                ShowImage(value);
        }
    }

    /// <summary>If the object is hidden, the image is only requested when it appears.</summary>
    public void ShowImage(string? uriImage)
    {
        if (string.IsNullOrEmpty(uriImage))
            return;
        RendererURL = uriImage;
        if (!IsActiveAndEnabled || uriImage == currentRendererURL)
            return;
        NetImageManager.ReleaseIfAlive(currentRendererURL, this);
        currentRendererURL = uriImage;
        NetImageManager.instance.GetImage(uriImage, this);
    }

    public override void SetSprite(Texture? sprite, Rectangle rect)
    {
        if (sprite == null)
            OBDebug.LogError("AssetBundle 里面没有这个资源");
        else if (Renderer.Exists())
            Renderer.sprite = sprite;
    }

    /// <summary>Removes the old image if the new one could not be loaded.</summary>
    public override void SetTexture(Texture? texture, Rectangle rect)
    {
        base.SetTexture(texture, rect);
        if (texture == null && Renderer.Exists())
            Renderer.sprite = null;
    }

    /// <summary>Releases the image and shows none.</summary>
    public void ReleaseImage()
    {
        NetImageManager.ReleaseIfAlive(currentRendererURL, this);
        RendererURL = null;
        currentRendererURL = null;
        if (Renderer.Exists())
            Renderer.sprite = null;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Renderer = Renderer.OrNull() ?? GetComponent<SpriteRenderer>();
    }

    protected override void OnEnabled() => ShowImage(RendererURL);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ReleaseImage();
    }
}
