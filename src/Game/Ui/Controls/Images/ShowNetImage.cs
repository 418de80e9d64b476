namespace Dawnmere.Game;

/// <summary>A picture by its path, with one for the case that it cannot be had.</summary>
public class ShowNetImage : URLImage
{
    /// <summary>The picture that did not come last.</summary>
    [NotBound] public string? FaildURL;

    /// <summary>For <see cref="ImageAS3.ImageDownloadedErr"/>: shows the empty item picture. A second failure is left alone.</summary>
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
