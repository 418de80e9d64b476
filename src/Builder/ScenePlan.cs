using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Plans the bundles of map scenes (<c>maps/*.scene</c>) and effects (<c>effects/*.prefab</c>), each with the models, materials
/// and images that it uses.</summary>
internal sealed class ScenePlan(SourceFolder content)
{
    public IEnumerable<BuildItem> GetItems() =>
    [
        .. PlanFolder("maps", "*.scene", "Map/", "models/land", "maps/moves", "effects/materials", "pictures/effects"),
        .. PlanFolder("effects", "*.prefab", "Decoration/", "effects", "effects/materials", "models/effects", "models/goods",
            "pictures/effects"),
        .. PlanFolder("effects/evening", "*.prefab", "OtherModel/", "effects/materials", "models/effects", "pictures/effects"),
    ];

    /// <param name="assetFolders">Where the files that a scene or effect uses are searched.</param>
    private IEnumerable<BuildItem> PlanFolder(string folder, string pattern, string target, params string[] assetFolders)
    {
        var dependencies = new TemplateDependencies(content, assetFolders);
        foreach (var template in content.GetFiles(folder, pattern))
        {
            string[] files = [template, .. dependencies.FindAll(File.ReadAllText(template))];
            yield return new BuildItem(target + Path.GetFileNameWithoutExtension(template) + ".awb", files,
                _ => BundleWriter.Write(files.Select(static file => (Path.GetFileName(file), File.ReadAllBytes(file)))));
        }
    }
}
