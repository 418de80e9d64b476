namespace Dawnmere.Game;

/// <summary>Shows a picture by its path among the game's pictures.</summary>
[Pending]
public partial class URLImage : ImageAS3
{
    /// <summary>The picture it should show.</summary>
    public string? ImageURL;

    [Pending]
    public string? URL { get => ImageURL; set => ImageURL = value; }

    /// <summary>Shows <see cref="ImageURL"/> at once when another picture is shown.</summary>
    [Pending]
    public void ForceShow()
    {
    }

    /// <summary>Gives the picture back and shows none.</summary>
    [Pending]
    public void ReleaseImage() => ImageURL = null;
}
