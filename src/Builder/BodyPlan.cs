using System.Text;
using System.Xml.Linq;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Makes the bundles of everything that has a body, from the rows of <c>models/bodies.xml</c>. One that moves by
/// itself names the clips that loop; one whose moves come from elsewhere says <c>moves="true"</c>, wings <c>wings="true"</c>. What stands inside a row
/// comes with the body: the trail of a blade, the string of a bow; <c>better</c> names other models that have the same.</summary>
internal sealed class BodyPlan(SourceFolder content)
{
    private static readonly string[] Columns = ["bundle", "model", "loops", "moves", "wings", "better"];

    public IEnumerable<BuildItem> Items(BuildReport report)
    {
        var list = content.At("models/bodies.xml");
        var named = new TemplateDependencies(content, "effects/materials", "models/effects", "pictures/effects");
        var bundles = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var body in content.Read("models/bodies.xml")?.Elements() ?? [])
        {
            if (Complaint(body) is { } complaint)
            {
                report.Error(list, body, complaint);
                continue;
            }
            foreach (var form in new[] { "" }.Concat(((string?)body.Attribute("better"))?.Split('|').Select(static form => "_" + form) ?? []))
            {
                var bundle = (string?)body.Attribute("bundle") + form;
                var model = content.At("models/" + ((string?)body.Attribute("model"))?.Replace(".glb", form + ".glb", StringComparison.Ordinal));
                if (!File.Exists(model))
                {
                    report.Error(list, body, $"the model \"{model}\" is not there");
                    continue;
                }
                if (!bundles.Add(bundle))
                {
                    report.Error(list, body, $"bundle: another row makes \"{bundle}\" already");
                    continue;
                }
                var inside = new ModelList(model);
                if (!inside.IsWhole)
                {
                    report.Error(list, body, $"the model \"{model}\" is damaged");
                    continue;
                }
                if (((string?)body.Attribute("loops"))?.Split('|').Except(inside.Moves()).FirstOrDefault() is { } loop)
                    report.Error(list, body, $"loops: the model has no clip \"{loop}\"");
                var parts = named.By(string.Concat(body.Elements()));
                yield return new BuildItem(bundle + ".awb", [list, model, .. parts], _ => BundleWriter.Write(
                    [.. Files(body, Path.GetFileName(bundle), model), .. parts.Select(static part => (Path.GetFileName(part), File.ReadAllBytes(part)))]));
            }
        }
    }

    private static string? Complaint(XElement body) =>
        body.Name.LocalName != "Body" ? $"nobody reads \"{body.Name}\": the rows are called \"Body\""
        : body.Attributes().FirstOrDefault(static cell => !Columns.Contains(cell.Name.LocalName)) is { } unknown ? $"Body has no column \"{unknown.Name}\""
        : string.IsNullOrEmpty((string?)body.Attribute("bundle")) ? "bundle is missing" : null;

    private static IEnumerable<(string, byte[])> Files(XElement body, string name, string model)
    {
        yield return ("body.glb", File.ReadAllBytes(model));
        var thing = new XElement("Object", new XAttribute("name", name), new XAttribute("model", "body.glb"));
        if (body.Attribute("loops") is { } loops)
        {
            yield return ("body.controller", Text(new XElement("Controller", new XAttribute("model", "body.glb"), loops, new XAttribute("first", "Stand"))));
            thing.Add(new XElement("Animator", new XAttribute("Controller", "body.controller")));
        }
        else if ((string?)body.Attribute("wings") == "true")
        {
            yield return ("body.controller", Text(new XElement("Controller", new XAttribute("model", "body.glb"),
                new XAttribute("loops", "Stand|Run"), new XAttribute("first", "Stand"), WingBeats())));
            thing.Add(new XElement("Animator", new XAttribute("Controller", "body.controller")));
        }
        else if ((string?)body.Attribute("moves") == "true")
            thing.Add(new XElement("Animator"));
        thing.Add(body.Elements());
        yield return (name + ".prefab", Text(thing));
    }

    /// <summary>The two ways to beat, under the names of all movements of a wearer: sex, and how the weapon is held. A movement that is not
    /// here keeps the last beat, as a blow does, which is soon over: who fell on the run lay there and flew on.</summary>
    private static IEnumerable<XElement> WingBeats() =>
        from sex in "MW"
        from move in new[]
        {
            "D_Stand", "J_Stand", "Zh_Stand", "Sh_Stand", "D_UIStand", "J_UIStand", "Zh_UIStand", "Sh_UIStand", "T_ActStand", "T_RideStand",
            "T_Relax", "T_xingli", "T_guolai", "T_guzhang", "T_huanhu", "T_zuoxia", "T_Collect", "T_Born", "T_Die",
            "D_Run", "J_Run", "Zh_Run", "Sh_Run", "D_Walk", "J_Walk", "Zh_Walk", "Sh_Walk", "T_RideRun",
        }
        let flies = move.EndsWith("Run", StringComparison.Ordinal) || move.EndsWith("Walk", StringComparison.Ordinal)
        select new XElement("Clip", new XAttribute("name", $"{sex}_{move}_PF"), new XAttribute("source", flies ? "Run" : "Stand"), new XAttribute("loop", move != "T_Die"));

    private static byte[] Text(XElement root) => Encoding.UTF8.GetBytes(GameDocument.Text(root));
}
