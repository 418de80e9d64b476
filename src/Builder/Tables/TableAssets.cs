using System.Text;
using System.Text.Json;
using System.Xml;
using System.Xml.Linq;
using Dawnmere.Engine;
using Dawnmere.Widgets;

namespace Dawnmere.Builder;

/// <summary>Plans the bundles of single files that tables name: images of items and maps, portraits, sounds, and the atlases of skill
/// icons.</summary>
internal sealed class TableAssets(SourceFolder content, BuildReport report)
{
    private const string ItemImageFolder = "NetImages/GameRes/Images/Goods/";
    private const string SkillImageFolder = "NetImages/GameRes/Images/Skill/";
    private const string AtlasFolder = "NetImages/Atlas/";
    private const string SkillAtlas = "SkillIconAtlas";
    private const string SkillList = "pictures/skills.xml";

    /// <summary>The client shows this image if the one of an item cannot be loaded.</summary>
    private const string MissingItemImage = "-1", MissingItemIcon = "box";

    /// <summary>The background of panels that name none.</summary>
    private const string DefaultBackground = "InterfaceBoard_A";

    /// <summary>The icon in banners for monsters without an image.</summary>
    private const string DefaultMonsterIcon = "skill_venom";

    /// <summary>Portraits in banners, by occupation and sex, and two for the guards of a territory. They show the weapon, because the hair
    /// of a hero depends on his name, so a face would be wrong.</summary>
    private static readonly (string Name, string Icon)[] Portraits =
    [
        ("00_0", "sword_3"), ("01_0", "sword_3"), ("10_0", "staff_3"), ("11_0", "staff_3"), ("20_0", "bow_3"), ("21_0", "bow_3"),
        ("LD_HuZhuA", "helmet_2"), ("LD_HuZhuB", "helmet_3"),
    ];

    /// <summary>The signs over team mates. They are single images and not part of an atlas.</summary>
    private static readonly (string Name, string Source)[] TeamSigns = [("team1", "zjm_duizhang"), ("team2", "zjm_duiyuan")];

    public IEnumerable<BuildItem> GetItems() =>
        [.. PlanFixedImages(), .. PlanImageFolders(), .. PlanItemImages(), .. PlanMapImages(), .. PlanSounds(), .. PlanSkillAtlases()];

    private IEnumerable<BuildItem> PlanFixedImages()
    {
        foreach (var (name, source) in TeamSigns)
            if (FindOptional($"pictures/heads/{source}.png") is { } image)
                yield return new BuildItem($"NetImages/GameRes/Images/ChengHaoIcon/{name}.png.lm", [image], _ => File.ReadAllBytes(image));
        if (FindOptional("pictures/brand/night_background.jpg") is { } background)
            yield return CreateItem("NetImages/GameRes/Images/NetImgBackground/" + DefaultBackground, DefaultBackground + ".jpg",
                background);
        foreach (var (name, icon) in Portraits)
            if (FindOptional($"pictures/icons/{icon}.png") is { } portrait)
                yield return CreateItem("NetImages/Face/" + name, name + ".png", portrait);
        if (FindOptional($"pictures/icons/{DefaultMonsterIcon}.png") is { } monsterIcon)
            yield return CreateItem("NetImages/Monsters/-001", "-001.png", monsterIcon);
    }

    /// <summary>Plans all images of folders in which each file has the name that the client asks for.</summary>
    private IEnumerable<BuildItem> PlanImageFolders() =>
        from folder in new[]
        {
            (Source: "faces", Target: "NetImages/Face"),
            (Source: "medals", Target: "NetImages/GameRes/Images/Adenda"),
            (Source: "plates", Target: "NetImages/GameRes/Images/Plate"),
        }
        from image in content.GetFiles("pictures/" + folder.Source, "*.png")
        select CreateItem($"{folder.Target}/{Path.GetFileNameWithoutExtension(image)}", Path.GetFileName(image), image);

    private IEnumerable<BuildItem> PlanItemImages()
    {
        var icons = GetNames("Goods", "Item", "IconCode").DistinctBy(static icon => icon.Name).ToList();
        foreach (var (name, row) in icons)
            if (FindFile(row, "tables/Goods.xml", $"pictures/icons/{name}.png") is { } image)
                yield return CreateItem(ItemImageFolder + name, name + ".png", image);
        if (icons.Count > 0)
            yield return CreateItem(ItemImageFolder + MissingItemImage, MissingItemImage + ".png",
                content.GetPath($"pictures/icons/{MissingItemIcon}.png"));
    }

    private IEnumerable<BuildItem> PlanMapImages()
    {
        var loadingImages = GetNames("Settings", "Map", "loadingImage")
            .SelectMany(static cell => cell.Name.Split(','), static (cell, name) => (Name: name, cell.Row));
        foreach (var (name, row) in loadingImages.Where(static image => image.Name != "-1").DistinctBy(static image => image.Name))
            if (FindFile(row, "tables/Settings.xml", $"pictures/maps/{name}.jpg") is { } image)
                yield return CreateItem("NetImages/Map/" + name, name + ".jpg", image);
        foreach (var (code, _) in GetNames("Settings", "Map", "PicCode").DistinctBy(static map => map.Name))
            foreach (var name in new[] { "above_" + code, "around_" + code })
                if (FindOptional($"pictures/maps/{name}.jpg") is { } image)
                    yield return CreateItem("NetImages/Map/" + name, name + ".jpg", image);
    }

    private IEnumerable<BuildItem> PlanSounds()
    {
        foreach (var (name, row) in GetNames("Sound", "Clip", "Name"))
            if (FindFile(row, "tables/Sound.xml", $"sounds/{name}.ogg", $"music/{name}.ogg") is { } sound)
                yield return CreateItem($"Audio/{(string?)row.Attribute("Folder")}/{name}", name + ".ogg", sound);
    }

    private static BuildItem CreateItem(string target, string asset, string source) =>
        new(target + ".awb", [source], _ => BundleWriter.Write([(asset, File.ReadAllBytes(source))]));

    /// <summary>Plans the atlases of skill icons. Each is an image, and a text file with the positions of its sprites.</summary>
    private IEnumerable<BuildItem> PlanSkillAtlases()
    {
        foreach (var atlas in content.Read(SkillList)?.Elements("Atlas") ?? [])
        {
            if ((string?)atlas.Attribute("Name") is not { Length: > 0 } atlasName)
            {
                report.Error(content.GetPath(SkillList), atlas, "Name is missing");
                continue;
            }
            var sprites = new List<(string Name, string Source)>();
            foreach (var sprite in atlas.Elements("Sprite"))
                if (FindFile(sprite, SkillList, $"pictures/{(string?)sprite.Attribute("Source")}") is { } source)
                    sprites.Add(((string?)sprite.Attribute("Name") ?? "", source));
            var packed = new Lazy<AtlasPacker.PackedAtlas>(() => AtlasPacker.PackFiles(atlasName, sprites));
            string[] sources = [content.GetPath(SkillList), .. sprites.Select(static sprite => sprite.Source)];
            yield return new BuildItem(AtlasFolder + atlasName + ".png.lm", sources, _ => packed.Value.ToPng());
            yield return new BuildItem(AtlasFolder + atlasName + ".txt", sources, _ => WriteFrames(packed.Value.List));
            if (!atlasName.StartsWith(SkillAtlas, StringComparison.Ordinal))
                continue;
            // The client also shows single icons, by the ID of a skill's rank.
            foreach (var (type, source) in sprites)
                foreach (var (rank, _) in GetNames("MagicsLevel", "MagicsLevel", "SkillID")
                    .Where(rank => (string?)rank.Row.Attribute("SkillType") == type))
                    yield return CreateItem(SkillImageFolder + rank, rank + ".png", source);
        }
    }

    /// <summary>Returns the positions of the sprites as JSON.</summary>
    private static byte[] WriteFrames(XElement list) => Encoding.UTF8.GetBytes(JsonSerializer.Serialize(new
    {
        frames = list.Elements("Sprite").ToDictionary(static sprite => (string)sprite.Attribute("Name")!, static sprite => new
        {
            frame = new
            {
                x = (int)sprite.Attribute("X")!,
                y = (int)sprite.Attribute("Y")!,
                w = (int)sprite.Attribute("Width")!,
                h = (int)sprite.Attribute("Height")!,
            },
        }),
    }));

    /// <summary>Returns the non-empty cells of a column, each with its row.</summary>
    private IEnumerable<(string Name, XElement Row)> GetNames(string table, string element, string column) =>
        (content.Read($"tables/{table}.xml")?.Elements(element) ?? [])
            .Select(row => (Name: (string?)row.Attribute(column) ?? "", Row: row)).Where(static cell => cell.Name.Length > 0);

    private string? FindOptional(string name) => File.Exists(content.GetPath(name)) ? content.GetPath(name) : null;

    /// <summary>Returns the first of these files that exists. If there is none, reports an error for the row that names it and returns
    /// null.</summary>
    private string? FindFile(IXmlLineInfo position, string table, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            if (FindOptional(name) is { } file)
                return file;
        report.Error(content.GetPath(table), position, $"file \"{names[0]}\" does not exist");
        return null;
    }
}
