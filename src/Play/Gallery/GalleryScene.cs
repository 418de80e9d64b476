namespace Dawnmere.Play.Gallery;

/// <summary>One thing to look at by itself: it builds what it shows and may move it.</summary>
public abstract class GalleryScene
{
    public abstract string Name { get; }

    public abstract void Build();

    /// <summary>Once a frame.</summary>
    public virtual void Step()
    {
    }

    protected static string ContentFolder() => Package.Sources;
}
