/*
 * Checks which changes to a world's files alter the hash of its WorldVersion, and that its time
 * follows the files' write times. Each test writes small worlds into subfolders of its own
 * temporary folder, which Dispose deletes.
 */
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The version by which two games know that they have the same world.</summary>
public sealed class WorldVersionTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Operating systems differ in line endings and in the order of files.</summary>
    [Theory]
    [InlineData("other line endings", true)]
    [InlineData("other order", true)]
    [InlineData("new note", true)]
    [InlineData("new sound", true)]
    [InlineData("changed table", false)]
    [InlineData("changed model", false)]
    [InlineData("renamed map", false)]
    [InlineData("text in another file", false)]
    public void World_version_depends_only_on_tables_maps_and_models(string change, bool isSame)
    {
        (string Name, string Text)[] files = [("tables/Goods.xml", "<a>\n</a>\n"), ("tables/sub/Npcs.xml", "<b/>"),
            ("maps/1.scene", "<c/>"), ("models/boar.glb", "glTF\r\n")];
        // The two worlds lie in different folders, so equal hashes also show that the folder's
        // name does not count. The last case moves "</a>" to the next file: the joined text stays
        // the same, so the hash must respect file boundaries.
        var original = Create("before", files);
        (string, string)[] changedFiles = change switch
        {
            "other line endings" => [("tables/Goods.xml", "<a>\r\n</a>\r\n"), .. files[1..]],
            "other order" => [.. files.Reverse()],
            "new note" => [.. files, ("models/README.md", "a note")],
            "new sound" => [.. files, ("sounds/a.ogg", "a sound")],
            "changed table" => [("tables/Goods.xml", "<a>\n\n</a>\n"), .. files[1..]],
            "changed model" => [.. files[..3], ("models/boar.glb", "glTF\n")],
            "renamed map" => [.. files[..2], ("maps/2.scene", "<c/>"), files[3]],
            _ => [("tables/Goods.xml", "<a>\n"), ("tables/sub/Npcs.xml", "</a>\n<b/>"), .. files[2..]],
        };
        Assert.Equal(isSame, Create("after", changedFiles).Hash == original.Hash);
    }

    [Fact]
    public void World_with_newer_sources_is_newer()
    {
        var original = Create("before", [("tables/Goods.xml", "<a/>")]);
        File.SetLastWriteTimeUtc(_folder + "/before/tables/Goods.xml", DateTime.UtcNow.AddDays(1));
        // One day is 86,400 seconds, so Time counts in seconds; the range tolerates the delay
        // between writing and changing the file.
        Assert.InRange(WorldVersion.Of(_folder + "/before").Time - original.Time, 80_000, 90_000);
    }

    private WorldVersion Create(string folder, (string Name, string Text)[] files)
    {
        // Files are written in the given order, which is what the case "other order" varies. Names
        // may contain subfolders, so each file's directory is created first.
        foreach (var (name, text) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName($"{_folder}/{folder}/{name}")!);
            File.WriteAllText($"{_folder}/{folder}/{name}", text);
        }
        return WorldVersion.Of($"{_folder}/{folder}");
    }
}
