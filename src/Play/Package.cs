using Dawnmere.Builder;

namespace Dawnmere.Play;

/// <summary>The files that the client reads, made from the sources beside the program.</summary>
internal static class Package
{
    /// <summary>The folder of the sources, somewhere above the program.</summary>
    public static string Sources => field ??= Find();

    /// <summary>Makes what has changed and lets the game read it, on another thread; false when a source is at fault.</summary>
    public static Task<bool> Prepare()
    {
        Device.DataPath = Path.Combine(Sources, "..", "build", "package");
        return Task.Run(static () => new PackageBuilder(Sources, Device.StreamingAssetsPath).BuildAndTell());
    }

    private static string Find()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "pictures")))
                return Path.Combine(at.FullName, "content");
        throw new DirectoryNotFoundException("The game is made from the folder \"content\": start it from the project.");
    }
}
