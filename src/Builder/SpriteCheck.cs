using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Finds sprite names that no atlas contains. The game would show nothing in their place, without a message.</summary>
internal sealed class SpriteCheck(SourceFolder content, BuildReport report)
{
    /// <summary>The sprite names of each atlas.</summary>
    private readonly Dictionary<string, HashSet<string>> _atlases = content.GetFiles("pictures", "atlas.xml", SearchOption.AllDirectories)
        .ToDictionary(static file => Path.GetFileName(Path.GetDirectoryName(file)!), static file => XDocument.Load(file).Root!
            .Elements("Sprite").Select(static sprite => (string?)sprite.Attribute("Name") ?? "").ToHashSet());

    public void Check()
    {
        foreach (var function in content.Read("tables/SystemOpen.xml")?.Elements() ?? [])
            if ((string?)function.Attribute("ImageOne") is { Length: > 0 } icon && !IsInAnyAtlas(icon))
                report.Error(content.GetPath("tables/SystemOpen.xml"), function, $"ImageOne: there is no sprite \"{icon}\" in any atlas");
        foreach (var file in content.GetFiles("ui", "*.prefab", SearchOption.AllDirectories))
            foreach (var cell in XDocument.Load(file, LoadOptions.SetLineInfo).Descendants().Attributes().Where(IsSpriteName))
                CheckSprite(file, cell);
    }

    private void CheckSprite(string file, XAttribute cell)
    {
        // Components without an "atlas", such as buttons, use the atlas of their sprite, which may come from another template.
        var atlas = (string?)cell.Parent!.Attribute("atlas");
        var isFound = atlas != null && _atlases.TryGetValue(atlas, out var sprites)
            ? sprites.Contains(cell.Value)
            : IsInAnyAtlas(cell.Value);
        if (!isFound)
            report.Error(file, cell,
                $"{cell.Name}: there is no sprite \"{cell.Value}\" in {(atlas == null ? "any atlas" : $"the atlas {atlas}")}");
    }

    private bool IsInAnyAtlas(string sprite) => _atlases.Values.Any(sprites => sprites.Contains(sprite));

    /// <summary>Values that begin with "#" refer to objects.</summary>
    private static bool IsSpriteName(XAttribute cell) =>
        cell.Value is not ("" or ['#', ..]) && cell.Name.LocalName.Contains("sprite", StringComparison.OrdinalIgnoreCase);
}
