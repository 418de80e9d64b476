namespace Dawnmere.Game;

/// <summary>One loaded picture and the controls that show it. A picture that could not be had is remembered without a texture.</summary>
public sealed class NetImagePool(string url)
{
    private readonly List<ImageAS3> _owners = [];

    public string Url { get; } = url;

    public Texture? TexAsset;

    /// <summary>Its place in the texture; empty for a picture that is a texture of its own.</summary>
    public Rectangle rect;

    /// <summary>Game time at which the last owner left.</summary>
    public double DeleteTime;

    /// <summary>How many controls still show it.</summary>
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
