namespace Dawnmere.Game;

/// <summary>A picture by its path, with one for the case that it cannot be had.</summary>
public class ShowNetImage : URLImage
{
    /// <summary>The picture that did not come last.</summary>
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

    /// <summary>For <see cref="ImageAS3.ImageDownloadedErr"/>: shows the empty item picture. If that is missing, too, nothing more is tried.</summary>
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
