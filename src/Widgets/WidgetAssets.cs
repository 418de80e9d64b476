using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Xml.Linq;

namespace Dawnmere.Widgets;

/// <summary>Reads atlases and fonts from bundles.</summary>
internal static class WidgetAssets
{
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Only this game uses the assembly.")]
    internal static void Add()
    {
        AssetImporters.Add<UIAtlas>(".atlas", static (file, path, bundle) => ReadAtlas(file, path, bundle));
        AssetImporters.Add<UIFont>(".font", static (file, path, bundle) => ReadFont(file, path, bundle));
    }

    /// <summary>The texture has the same name as the list.</summary>
    private static UIAtlas? ReadAtlas(byte[] file, string path, Bundle bundle)
    {
        if (bundle.Load<Texture2D>(Path.ChangeExtension(path, ".png")) is { } texture)
            return UIAtlas.Read(Parse(file), texture);
        EngineLog.Error($"{path}: its image does not exist");
        return null;
    }

    /// <summary><c>&lt;Font/&gt;</c> uses the fonts of the system. A font made of sprites is written <c>&lt;Font atlas="damage"
    /// size="40"&gt;&lt;Letter char="0" sprite="red_0"/&gt;&lt;/Font&gt;</c>.</summary>
    private static UIFont? ReadFont(byte[] file, string path, Bundle bundle)
    {
        var root = Parse(file);
        var name = Path.GetFileNameWithoutExtension(path);
        if ((string?)root.Attribute("atlas") is not { } source)
            return new UIFont(name);
        var atlas = bundle.Load<UIAtlas>(source) ?? Bundle.AllOpen.Select(other => other.Load<UIAtlas>(source))
            .FirstOrDefault(found => found != null);
        if (atlas != null)
            return new UIFont(name, atlas, (int?)root.Attribute("size") ?? 20, root.Elements("Letter")
                .ToDictionary(static element => ((string)element.Attribute("char")!)[0],
                    static element => (string?)element.Attribute("sprite") ?? ""));
        EngineLog.Error($"{path}: the atlas \"{source}\" does not exist");
        return null;
    }

    private static XElement Parse(byte[] file) => XDocument.Load(new MemoryStream(file)).Root!;
}
