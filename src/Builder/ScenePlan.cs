using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Makes the bundles of map sceneries (<c>maps/*.scene</c>) and of effects (<c>effects/*.prefab</c>, and the evening's lantern), each with the
/// models, materials and pictures that it names.</summary>
internal sealed class ScenePlan(SourceFolder content)
{
    public IEnumerable<BuildItem> Items() =>
    [
        .. Folder("maps", "*.scene", "Map/", "models/land", "maps/moves", "effects/materials", "pictures/effects"),
        .. Folder("effects", "*.prefab", "Decoration/", "effects", "effects/materials", "models/effects", "models/goods", "pictures/effects"),
        .. Folder("effects/evening", "*.prefab", "OtherModel/", "effects/materials", "models/effects", "pictures/effects"),
    ];

    private IEnumerable<BuildItem> Folder(string folder, string pattern, string target, params string[] shelves)
    {
        var named = new TemplateDependencies(content, shelves);
        foreach (var file in content.Files(folder, pattern))
        {
            string[] files = [file, .. named.By(File.ReadAllText(file))];
            yield return new BuildItem(target + Path.GetFileNameWithoutExtension(file) + ".awb", files,
                _ => BundleWriter.Write(files.Select(static part => (Path.GetFileName(part), File.ReadAllBytes(part)))));
        }
    }
}
