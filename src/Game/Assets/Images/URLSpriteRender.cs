namespace Dawnmere.Game;

/// <summary>Shows a picture by its path in the world: a title over a head.</summary>
public sealed class URLSpriteRender : ImageAS3
{
    /// <summary>May be switched off while what hangs below it stays visible.</summary>
    public SpriteRenderer? Renderer;

    /// <summary>The picture it should show.</summary>
    public string? RendererURL;

    /// <summary>The picture it has asked for.</summary>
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

    /// <summary>While the object is hidden the picture is only noted, and asked for when it shows.</summary>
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

    /// <summary>There is no picture: the one before would tell of another thing.</summary>
    public override void SetTexture(Texture? texture, Rectangle rect)
    {
        base.SetTexture(texture, rect);
        if (texture == null && Renderer.Exists())
            Renderer.sprite = null;
    }

    /// <summary>Gives the picture back and shows none.</summary>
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
