using System.Diagnostics;

namespace Dawnmere.Realms;

/// <summary>Finds the package with the lands in the project's own folder. The game's builder makes it, which is a program of its own: a realm has no use
/// for it otherwise.</summary>
internal static class WorldPackage
{
    public const string File = "realm.awb";

    /// <exception cref="IOException">There are none, and they cannot be made.</exception>
    public static string FindOrMake()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "src", "Builder")) && Path.Combine(at.FullName, "build", "package", "StreamingAssets") is var package)
            {
                if (!System.IO.File.Exists(Path.Combine(package, File))) Make(at.FullName, package);
                return package;
            }
        throw new IOException("There are no lands. Start the realm from the project's folder, which makes them, or name a package with --files.");
    }

    private static void Make(string project, string package)
    {
        Console.WriteLine("There are no lands yet. They are made now, which takes a minute or two.");
        // What is in the package is built beside the builder.
        foreach (var part in new[] { "Scripts", "Patches", "Builder" }) Run("build", Path.Combine(project, "src", part), "-c", "Release", "-v", "q", "--nologo");
        Run("run", "--no-build", "-c", "Release", "--project", Path.Combine(project, "src", "Builder"), "--", Path.Combine(project, "content"), package);
    }

    private static void Run(params string[] words)
    {
        using var program = Process.Start(Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet", words);
        program.WaitForExit();
        if (program.ExitCode != 0) throw new IOException($"The lands could not be made: dotnet {string.Join(' ', words)} failed. Mend what it says, then start the realm again.");
    }
}
