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
            // What a found file names is looked for as well.
            for (var i = 0; i < files.Count; i++)
                files.AddRange(NamedBy(files[i], shelves).Except(files).ToList());
            yield return new BuildItem(target + Path.GetFileNameWithoutExtension(file) + ".awb", files,
                _ => BundleWriter.Write(files.Select(static part => (Path.GetFileName(part), File.ReadAllBytes(part)))));
        }
    }

    /// <summary>The files that a template or material names, as far as they are there; models and pictures name none.</summary>
    private IEnumerable<string> NamedBy(string file, string[] shelves) => Path.GetExtension(file) is ".glb" or ".png"
        ? []
        : NamedFile().Matches(File.ReadAllText(file))
            .Select(name => shelves.Select(shelf => content.At($"{shelf}/{name.Groups[1].Value}")).FirstOrDefault(File.Exists)).OfType<string>();

    [GeneratedRegex("\"([^\"]+\\.(?:glb|material|png))\"")]
    private static partial Regex NamedFile();
}
