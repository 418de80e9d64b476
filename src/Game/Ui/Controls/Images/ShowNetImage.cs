namespace Dawnmere.Game;

/// <summary>Loads an image by its path and shows a placeholder if that fails.</summary>
public class ShowNetImage : URLImage
{
    /// <summary>Path of the last image that failed to load.</summary>
    [NotSerialized] public string? FaildURL;

    public override void SetTexture(Texture? texture, Rectangle rect)
    {
        base.SetTexture(texture, rect);
        if (texture != null) ImageDownloadedErr ??= ShowDownloadedErrImage;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ImageDownloadedErr ??= ShowDownloadedErrImage;
    }

    /// <summary>Handler for <see cref="ImageAS3.ImageDownloadedErr"/>: shows the empty item icon. It removes itself first, so that a
    /// missing placeholder is not loaded again and again.</summary>
    public void ShowDownloadedErrImage(object? value)
    {
        FaildURL = ImageURL;
        ImageDownloadedErr = null;
        ImageURL = Global.GetGoodsIconString(-1);
        ForceShow();
    }

    public void DestroyImmediateTexture()
    {
        if (this.Exists() && Texture?.mainTexture != null)
            ReleaseImage();
    }
}
