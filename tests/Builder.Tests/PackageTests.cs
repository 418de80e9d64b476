using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>From a folder of sources to a package, and again after a change.</summary>
public sealed class PackageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Write(string path, string text)
    {
        path = Path.Combine(_folder, "content", path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private PackageBuilder Build(out BuildReport report)
    {
        var builder = new PackageBuilder(_folder + "/content", _folder + "/package");
        report = builder.Build();
        return builder;
    }

    [Fact]
    public void Folders_lists_and_plain_files_become_the_package_and_only_changes_are_made_again()
    {
        Write("package/main.txt", "plain");
        Write("package/Monster/Boar.awb/Boar.prefab", "<Object name='Boar'/>");
        Write("package/Audio.awb.xml", "<Bundle><File source='sounds/click.txt' as='Click.txt'/><Folder source='sounds' as='all/'/></Bundle>");
        Write("sounds/click.txt", "click");
        Assert.Equal((3, 0), (Build(out var report).Made, report.Errors.Count));
        var bundle = Bundle.Open(_folder + "/package/Audio.awb")!;
        Assert.Equal(["Click.txt", "all/click.txt"], bundle.AssetNames);
        bundle.Unload(withLoadedAssets: true);
        Write("sounds/click.txt", "louder");
        Assert.Equal((1, 2), (Build(out _) is var second ? (second.Made, second.Kept) : default));
        File.Delete(_folder + "/content/package/main.txt");
        Build(out _);
        Assert.False(File.Exists(_folder + "/package/main.txt"));
    }

    [Fact]
    public void Errors_name_the_source_and_come_again_until_they_are_mended()
    {
        Write("package/A.awb/A.prefab", "<Object name='A'>\n<Nothing/></Object>");
        for (var i = 0; i < 2; i++)
        {
            Build(out var report);
            Assert.Contains("A.prefab(2): there is no component \"Nothing\"", Assert.Single(report.Errors));
        }
    }
}
