namespace Dawnmere.Game;

/// <summary>A loaded image and the controls that show it. If the image could not be loaded, it has no texture.</summary>
public sealed class NetImagePool(string url)
{
    private readonly List<ImageAS3> _owners = [];

    public string Url { get; } = url;

    public Texture? TexAsset;

    /// <summary>Part of the texture that the image fills; empty if that is the whole texture.</summary>
    public Rectangle rect;

    /// <summary>Game time at which the last control has released the image.</summary>
    public double DeleteTime;

    /// <summary>How many controls still show the image.</summary>
    public int RefCount
    {
        get
        {
            _owners.RemoveAll(static owner => !owner.Exists());
            return _owners.Count;
        }
    }

    public void AddRef(ImageAS3 owner)
    {
        if (!_owners.Contains(owner))
            _owners.Add(owner);
    }

    public void RemoveRef(ImageAS3 owner) => _owners.Remove(owner);
}
