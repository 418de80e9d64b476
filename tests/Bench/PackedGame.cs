using Dawnmere.Builder;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Bench;

/// <summary>Builds the game's package in a temporary folder and opens it, until the object is disposed.</summary>
public sealed class PackedGame : IDisposable
{
    /// <summary>Lock that prevents tests from changing the package. Held until the process ends.</summary>
    private static IDisposable? _lock;

    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _before = Device.DataPath;

    public PackedGame()
    {
        World.Clear(survivorsToo: true);
        new PackageBuilder(FindContent(), _folder + "/StreamingAssets").Build();
        Device.DataPath = _folder;
        GameHost.Start("en");
    }

    /// <summary>Updates the package that the tests use, and opens it.</summary>
    public static string OpenTested()
    {
        var package = Path.Combine(ColdTableBench.FindRoot(), "build", "tested", "StreamingAssets");
        _lock ??= FileLock.Acquire(package + ".tests");
        new PackageBuilder(Path.Combine(ColdTableBench.FindRoot(), "content"), package).BuildIfNeeded();
        Open(package);
        return package;
    }

    /// <summary>Opens a package that another process has built, without updating it.</summary>
    public static void Open(string package)
    {
        Device.DataPath = Path.GetDirectoryName(package)!;
        PackageTables.Open();
        ConfigGoods.PreCacheGoodsXmlNodes();
    }

    public void Dispose()
    {
        UI.UIManager.Instance.DestroyAll();
        World.Clear(survivorsToo: true);
        Device.DataPath = _before;
        Directory.Delete(_folder, recursive: true);
    }

    private static string FindContent()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "ui")))
                return Path.Combine(at.FullName, "content");
        throw new DirectoryNotFoundException("start the benchmarks from the project");
    }
}
