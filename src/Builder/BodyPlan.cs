using System.Text;
using System.Xml.Linq;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Plans the bundles with the 3D models of characters, monsters, gear and mounts from the rows of <c>models/bodies.xml</c>. The
/// column <c>loops</c> lists the looping clips of a model that animates itself. <c>moves="true"</c> marks a model that code animates,
/// <c>wings="true"</c> a pair of wings.</summary>
internal sealed class BodyPlan(SourceFolder content)
{
    private const string ListFile = "models/bodies.xml";

    private static readonly string[] Columns = ["bundle", "model", "loops", "moves", "wings", "better"];

    /// <summary>Names of the clips for wings, without the prefix for the wearer's sex and the suffix. Each animation of the wearer has one,
    /// except for short ones such as attacks. Wings without a matching clip keep their last animation: after a death during a run they
    /// would go on flapping.</summary>
    private static readonly string[] WearerAnimations =
    [
        "D_Stand", "J_Stand", "Zh_Stand", "Sh_Stand", "D_UIStand", "J_UIStand", "Zh_UIStand", "Sh_UIStand", "T_ActStand", "T_RideStand",
        "T_Relax", "T_xingli", "T_guolai", "T_guzhang", "T_huanhu", "T_zuoxia", "T_Collect", "T_Born", "T_Die",
        "D_Run", "J_Run", "Zh_Run", "Sh_Run", "D_Walk", "J_Walk", "Zh_Walk", "Sh_Walk", "T_RideRun",
    ];

    public IEnumerable<BuildItem> GetItems(BuildReport report)
    {
        var dependencies = new TemplateDependencies(content, "effects/materials", "models/effects", "pictures/effects");
        var bundles = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var body in content.Read(ListFile)?.Elements() ?? [])
        {
            if (FindError(body) is { } error)
            {
                report.Error(content.GetPath(ListFile), body, error);
                continue;
            }
            // The column "better" lists further models with the same settings, by the suffix of their file names.
            var variants = ((string?)body.Attribute("better"))?.Split('|').Select(static variant => "_" + variant) ?? [];
            foreach (var suffix in variants.Prepend(""))
                if (CreateItem(body, suffix, bundles, dependencies, report) is { } item)
                    yield return item;
        }
    }

    /// <summary>Returns null after an error.</summary>
    private BuildItem? CreateItem(XElement body, string suffix, HashSet<string> bundles, TemplateDependencies dependencies,
        BuildReport report)
    {
        var list = content.GetPath(ListFile);
        var bundle = (string?)body.Attribute("bundle") + suffix;
        var file = ((string?)body.Attribute("model"))?.Replace(".glb", suffix + ".glb", StringComparison.Ordinal);
        var model = content.GetPath("models/" + file);
        if (!File.Exists(model))
        {
            report.Error(list, body, $"model: \"{model}\" does not exist");
            return null;
        }
        if (!bundles.Add(bundle))
        {
            report.Error(list, body, $"bundle: \"{bundle}\" is already used by another row");
            return null;
        }
        var info = new ModelInfo(model);
        if (!info.IsValid)
        {
            report.Error(list, body, $"model: \"{model}\" is damaged");
            return null;
        }
        if (((string?)body.Attribute("loops"))?.Split('|').Except(info.GetClipNames()).FirstOrDefault() is { } missingClip)
            report.Error(list, body, $"loops: the model has no clip \"{missingClip}\"");
        var parts = dependencies.FindAll(string.Concat(body.Elements()));
        return new BuildItem(bundle + ".awb", [list, model, .. parts], _ => BundleWriter.Write(
        [
            .. CreateFiles(body, Path.GetFileName(bundle), model),
            .. parts.Select(static part => (Path.GetFileName(part), File.ReadAllBytes(part))),
        ]));
    }

    /// <summary>Returns null if the row is valid.</summary>
    private static string? FindError(XElement body)
    {
        if (body.Name.LocalName != "Body")
            return $"unknown element \"{body.Name}\", expected \"Body\"";
        if (body.Attributes().FirstOrDefault(static cell => !Columns.Contains(cell.Name.LocalName)) is { } unknown)
            return $"Body has no column \"{unknown.Name}\"";
        return string.IsNullOrEmpty((string?)body.Attribute("bundle")) ? "bundle is missing" : null;
    }

    /// <summary>Creates the model, its animation controller and the template that combines them.</summary>
    private static IEnumerable<(string, byte[])> CreateFiles(XElement body, string name, string model)
    {
        yield return ("body.glb", File.ReadAllBytes(model));
        var template = new XElement("Object", new XAttribute("name", name), new XAttribute("model", "body.glb"));
        var controller = CreateController(body);
        if (controller != null)
        {
            yield return ("body.controller", ToBytes(controller));
            template.Add(new XElement("Animator", new XAttribute("Controller", "body.controller")));
        }
        else if ((string?)body.Attribute("moves") == "true")
            template.Add(new XElement("Animator"));
        template.Add(body.Elements());
        yield return (name + ".prefab", ToBytes(template));
    }

    /// <summary>Returns null if the model has no animations of its own.</summary>
    private static XElement? CreateController(XElement body)
    {
        var model = new XAttribute("model", "body.glb");
        var firstClip = new XAttribute("first", "Stand");
        if (body.Attribute("loops") is { } loops)
            return new XElement("Controller", model, loops, firstClip);
        return (string?)body.Attribute("wings") == "true"
            ? new XElement("Controller", model, new XAttribute("loops", "Stand|Run"), firstClip, CreateWingClips())
            : null;
    }

    /// <summary>Wings have two animations, "Stand" and "Run". This maps each animation of the wearer to one of them.</summary>
    private static IEnumerable<XElement> CreateWingClips() =>
        from sex in "MW"
        from animation in WearerAnimations
        let isMoving = animation.EndsWith("Run", StringComparison.Ordinal) || animation.EndsWith("Walk", StringComparison.Ordinal)
        select new XElement("Clip",
            new XAttribute("name", $"{sex}_{animation}_PF"),
            new XAttribute("source", isMoving ? "Run" : "Stand"),
            new XAttribute("loop", animation != "T_Die"));

    private static byte[] ToBytes(XElement root) => Encoding.UTF8.GetBytes(GameDocument.ToText(root));
}
