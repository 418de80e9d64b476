using System.Diagnostics;

namespace Dawnmere.Realms;

/// <summary>Finds the maps and game files in the project's folder. If there are none, it runs the builder, which is a separate
/// program.</summary>
internal static class WorldPackage
{
    public const string File = "realm.awb";

    /// <summary>Returns the folder of the package.</summary>
    /// <exception cref="IOException">The package does not exist and cannot be built.</exception>
    public static string FindOrMake()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            if (!Directory.Exists(Path.Combine(folder.FullName, "src", "Builder"))) continue;
            var package = Path.Combine(folder.FullName, "build", "package", "StreamingAssets");
            if (!System.IO.File.Exists(Path.Combine(package, File))) Build(folder.FullName, package);
            return package;
        }
        throw new IOException("There are no maps. Start the realm from the project's folder, which builds them, "
            + "or name a package with --files.");
    }

    private static void Build(string project, string package)
    {
        Console.WriteLine("There are no maps yet. They are built now, which takes a minute or two.");
        // The package contains the compiled scripts and patches, so build them first.
        foreach (var part in new[] { "Scripts", "Patches", "Builder" })
            RunDotnet("build", Path.Combine(project, "src", part), "-c", "Release", "-v", "q", "--nologo");
        RunDotnet("run", "--no-build", "-c", "Release", "--project", Path.Combine(project, "src", "Builder"), "--",
            Path.Combine(project, "content"), package);
    }

    private static void RunDotnet(params string[] arguments)
    {
        using var program = Process.Start(Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet", arguments);
        program.WaitForExit();
        if (program.ExitCode != 0)
            throw new IOException($"build maps: \"dotnet {string.Join(' ', arguments)}\" failed with exit code {program.ExitCode}. "
                + "Fix the errors above, then start the server again.");
    }
}
