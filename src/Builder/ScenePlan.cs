using System.Text.RegularExpressions;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Makes the bundles of map sceneries (<c>maps/*.scene</c>) and of effects (<c>effects/*.prefab</c>), each with the
/// models, materials and pictures that it names.</summary>
internal sealed partial class ScenePlan(SourceFolder content)
{
    public IEnumerable<BuildItem> Items() =>
    [
        .. Folder("maps", "*.scene", "Map/", "models/land"),
        .. Folder("effects", "*.prefab", "Decoration/", "effects/materials", "pictures/effects"),
    ];

    private IEnumerable<BuildItem> Folder(string folder, string pattern, string target, params string[] shelves)
    {
        foreach (var file in content.Files(folder, pattern))
        {
            var files = new List<string> { file };
            // What a found file names is looked for as well; models name nothing.
            for (var i = 0; i < files.Count; i++)
                if (!files[i].EndsWith(".glb", StringComparison.Ordinal) && !files[i].EndsWith(".png", StringComparison.Ordinal))
                    foreach (Match name in NamedFile().Matches(File.ReadAllText(files[i])))
                        if (Find(name.Groups[1].Value, shelves) is { } found && !files.Contains(found))
                            files.Add(found);
            yield return new BuildItem(target + Path.GetFileNameWithoutExtension(file) + ".awb", files,
                _ => BundleWriter.Write(files.Select(static part => (Path.GetFileName(part), File.ReadAllBytes(part)))));
        }
    }

    private string? Find(string name, string[] shelves) =>
        shelves.Select(shelf => content.At($"{shelf}/{name}")).FirstOrDefault(File.Exists);

    [GeneratedRegex("\"([^\"]+\\.(?:glb|material|png))\"")]
    private static partial Regex NamedFile();
}
