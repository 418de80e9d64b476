using System.Text;
using System.Text.Json;
using System.Xml;
using System.Xml.Linq;
using Dawnmere.Engine;
using Dawnmere.Widgets;

namespace Dawnmere.Builder;

/// <summary>Makes the bundles of what tables name one by one: pictures of goods and maps, sounds, and the atlases of skills
/// that are put together while the game runs.</summary>
internal sealed class TableAssets(SourceFolder content, BuildReport report)
{
    private const string GoodsPictures = "NetImages/GameRes/Images/Goods/";
    private const string SkillPictures = "NetImages/GameRes/Images/Skill/";
    private const string Atlases = "NetImages/Atlas/", SkillIcons = "SkillIconAtlas";

    /// <summary>Shown in place of a picture that cannot be loaded.</summary>
    private const string Unknown = "-1", UnknownIcon = "box";

    /// <summary>What panels show behind them that want a background and name none.</summary>
    private const string AnyPanel = "InterfaceBoard_A";

    /// <summary>What banners show of a monster whose row has no picture.</summary>
    private const string AnyMonster = "skill_venom";

    /// <summary>What banners show of somebody: by occupation and sex, and the two guards of a territory. It is the weapon: hair goes with the name,
    /// so any face would be somebody else's.</summary>
    private static readonly (string Name, string Icon)[] Faces =
        [("00_0", "sword_3"), ("01_0", "sword_3"), ("10_0", "staff_3"), ("11_0", "staff_3"), ("20_0", "bow_3"),
            ("21_0", "bow_3"), ("LD_HuZhuA", "helmet_2"), ("LD_HuZhuB", "helmet_3")];

    /// <summary>What figures of scripts have over their heads when they go with the hero: pictures of their own, not of an atlas.</summary>
    private static readonly (string Name, string Sign)[] TeamSigns = [("team1", "zjm_duizhang"), ("team2", "zjm_duiyuan")];

    public IEnumerable<BuildItem> Items()
    {
        foreach (var (name, sign) in TeamSigns)
            if (content.At($"pictures/heads/{sign}.png") is var source && File.Exists(source))
                yield return new BuildItem($"NetImages/GameRes/Images/ChengHaoIcon/{name}.png.lm", [source], _ => File.ReadAllBytes(source));
        if (content.At("pictures/brand/night_background.jpg") is var night && File.Exists(night))
            yield return Single("NetImages/GameRes/Images/NetImgBackground/" + AnyPanel, AnyPanel + ".jpg", night);
        foreach (var (name, icon) in Faces)
            if (content.At($"pictures/icons/{icon}.png") is var face && File.Exists(face))
                yield return Single("NetImages/Face/" + name, name + ".png", face);
        if (content.At($"pictures/icons/{AnyMonster}.png") is var skull && File.Exists(skull))
            yield return Single("NetImages/Monsters/-001", "-001.png", skull);
        foreach (var face in content.Files("pictures/faces", "*.png"))
            yield return Single("NetImages/Face/" + Path.GetFileNameWithoutExtension(face), Path.GetFileName(face), face);
        foreach (var (folder, target) in new[] { ("medals", "Adenda"), ("plates", "Plate") })
            foreach (var picture in content.Files("pictures/" + folder, "*.png"))
                yield return Single($"NetImages/GameRes/Images/{target}/{Path.GetFileNameWithoutExtension(picture)}", Path.GetFileName(picture), picture);
        var icons = Named("Goods", "Item", "IconCode").DistinctBy(static row => row.Name).ToList();
        foreach (var (name, at) in icons)
            if (Find(at, "tables/Goods.xml", $"pictures/icons/{name}.png") is { } picture)
                yield return Single(GoodsPictures + name, name + ".png", picture);
        if (icons.Count > 0)
            yield return Single(GoodsPictures + Unknown, Unknown + ".png", content.At($"pictures/icons/{UnknownIcon}.png"));
        var views = Named("Settings", "Map", "loadingImage").SelectMany(static row => row.Name.Split(','), static (row, name) => (Name: name, row.Row));
        foreach (var (name, at) in views.Where(static view => view.Name != "-1").DistinctBy(static view => view.Name))
            if (Find(at, "tables/Settings.xml", $"pictures/maps/{name}.jpg") is { } picture)
                yield return Single("NetImages/Map/" + name, name + ".jpg", picture);
        foreach (var (code, _) in Named("Settings", "Map", "PicCode").DistinctBy(static map => map.Name))
            foreach (var name in new[] { "above_" + code, "around_" + code })
                if (content.At($"pictures/maps/{name}.jpg") is var picture && File.Exists(picture))
                    yield return Single("NetImages/Map/" + name, name + ".jpg", picture);
        foreach (var (name, at) in Named("Sound", "Clip", "Name"))
            if (Find(at, "tables/Sound.xml", $"sounds/{name}.ogg", $"music/{name}.ogg") is { } sound)
                yield return Single($"Audio/{(string?)at.Attribute("Folder")}/{name}", name + ".ogg", sound);
        foreach (var item in SkillAtlases())
            yield return item;
    }

    private static BuildItem Single(string target, string asset, string source) =>
        new(target + ".awb", [source], _ => BundleWriter.Write([(asset, File.ReadAllBytes(source))]));

    /// <summary>An atlas of this kind is a plain picture and, beside it, a list of where its sprites are.</summary>
    private IEnumerable<BuildItem> SkillAtlases()
    {
        foreach (var atlas in content.Read("pictures/skills.xml")?.Elements("Atlas") ?? [])
        {
            if (string.IsNullOrEmpty((string?)atlas.Attribute("Name")))
            {
                report.Error(content.At("pictures/skills.xml"), atlas, "Name is missing");
                continue;
            }
            var sprites = atlas.Elements("Sprite")
                .Select(sprite => (Name: (string?)sprite.Attribute("Name") ?? "", Source: Find(sprite, "pictures/skills.xml", $"pictures/{(string?)sprite.Attribute("Source")}")))
                .Where(static sprite => sprite.Source != null).Select(static sprite => (sprite.Name, Source: sprite.Source!)).ToList();
            var packed = new Lazy<AtlasPacker.PackedAtlas>(() => AtlasPacker.PackFiles((string?)atlas.Attribute("Name") ?? "", sprites));
            string[] sources = [content.At("pictures/skills.xml"), .. sprites.Select(static sprite => sprite.Source)];
            var target = Atlases + (string?)atlas.Attribute("Name");
            yield return new BuildItem(target + ".png.lm", sources, _ => packed.Value.ToPng());
            yield return new BuildItem(target + ".txt", sources, _ => Frames(packed.Value.List));
            // A skill is also shown alone, when it has gained a level: each of them has a number of its own.
            if (target.StartsWith(Atlases + SkillIcons, StringComparison.Ordinal))
                foreach (var (name, source) in sprites)
                    foreach (var (skill, _) in Named("MagicsLevel", "MagicsLevel", "SkillID").Where(level => (string?)level.Row.Attribute("SkillType") == name))
                        yield return Single(SkillPictures + skill, skill + ".png", source);
        }
    }

    private static byte[] Frames(XElement list) => Encoding.UTF8.GetBytes(JsonSerializer.Serialize(new
    {
        frames = list.Elements("Sprite").ToDictionary(static sprite => (string)sprite.Attribute("Name")!, static sprite => new
        {
            frame = new { x = (int)sprite.Attribute("X")!, y = (int)sprite.Attribute("Y")!, w = (int)sprite.Attribute("Width")!, h = (int)sprite.Attribute("Height")! },
        }),
    }));

    private IEnumerable<(string Name, XElement Row)> Named(string table, string row, string column) =>
        (content.Read($"tables/{table}.xml")?.Elements(row) ?? [])
            .Select(element => ((string?)element.Attribute(column) ?? "", element)).Where(static found => found.Item1.Length > 0);

    /// <summary>The first of the files that is there; none is an error of the row that names it.</summary>
    private string? Find(IXmlLineInfo at, string file, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            if (File.Exists(content.At(name)))
                return content.At(name);
        report.Error(content.At(file), at, $"\"{names[0]}\" is not there");
        return null;
    }
}
