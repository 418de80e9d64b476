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

    /// <summary>The sources' folder above the program.</summary>
    protected static string ContentFolder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "pictures")))
                return Path.Combine(at.FullName, "content");
        throw new DirectoryNotFoundException("The gallery shows the sources' pictures: start it from the project.");
    }
}
