using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Finds names of sprites that no atlas has: a panel would show nothing in their place, and tell nobody.</summary>
internal sealed class SpriteCheck(SourceFolder content, BuildReport report)
{
    private readonly Dictionary<string, HashSet<string>> _atlases = content.Files("pictures", "atlas.xml", SearchOption.AllDirectories)
        .ToDictionary(static file => Path.GetFileName(Path.GetDirectoryName(file)!), static file => XDocument.Load(file).Root!
            .Elements("Sprite").Select(static sprite => (string?)sprite.Attribute("Name") ?? "").ToHashSet());

    public void Check()
    {
        foreach (var function in content.Read("tables/SystemOpen.xml")?.Elements() ?? [])
            if ((string?)function.Attribute("ImageOne") is { Length: > 0 } icon && !_atlases.Values.Any(sprites => sprites.Contains(icon)))
                report.Error(content.At("tables/SystemOpen.xml"), function, $"ImageOne: there is no sprite \"{icon}\" in any atlas");
        foreach (var file in content.Files("ui", "*.prefab", SearchOption.AllDirectories))
            foreach (var cell in XDocument.Load(file, LoadOptions.SetLineInfo).Descendants().Attributes()
                .Where(static cell => cell.Value is not ("" or ['#', ..]) && cell.Name.LocalName.Contains("sprite", StringComparison.OrdinalIgnoreCase)))
            {
                // A button's pictures stand in the atlas of the sprite that it changes, which may come from a template.
                var atlas = (string?)cell.Parent!.Attribute("atlas");
                var isThere = atlas != null && _atlases.TryGetValue(atlas, out var own)
                    ? own.Contains(cell.Value)
                    : _atlases.Values.Any(sprites => sprites.Contains(cell.Value));
                if (!isThere)
                    report.Error(file, cell, $"{cell.Name}: there is no sprite \"{cell.Value}\" in {(atlas == null ? "any atlas" : $"the atlas {atlas}")}");
            }
    }
}
