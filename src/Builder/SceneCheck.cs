using System.Reflection;
using System.Xml.Linq;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Finds names in the sceneries of maps that stand for nothing: rows of tables, parts of the land, movements. What they belong to would stay
/// still and tell nobody.</summary>
/// <param name="hasRow">Whether one of these tables, joined by blanks, has such a row.</param>
internal sealed class SceneCheck(SourceFolder content, BuildReport report, Func<string, string, bool> hasRow)
{
    /// <summary>By these the game finds the light and the eye of a land.</summary>
    private static readonly string[] Tags = ["MainLight", "MainCamera"];

    public void Check()
    {
        foreach (var file in content.Files("maps", "*.scene"))
        {
            var scene = content.Read($"maps/{Path.GetFileName(file)}")!;
            var parts = new Lazy<List<string>>(() => [.. scene.DescendantsAndSelf("Object").Select(static thing => (string?)thing.Attribute("model")).OfType<string>().Distinct()
                .SelectMany(model => new ModelList(content.At($"models/land/{model}")).Parts())]);
            foreach (var cell in scene.DescendantsAndSelf().Attributes())
                if (Complaint(cell, scene, parts) is { } complaint) report.Error(file, cell, $"{cell.Name}: {complaint}");
        }
    }

    private string? Complaint(XAttribute cell, XElement scene, Lazy<List<string>> parts) => (cell.Parent!.Name.LocalName, cell.Name.LocalName) switch
    {
        ("Object", "tag") => Tags.Contains(cell.Value) ? null : $"nobody looks for \"{cell.Value}\", but for {string.Join(" and ", Tags)}",
        ("Object", _) => null,
        (nameof(CopyToMapParts), nameof(CopyToMapParts.Parts)) or (nameof(RisingWater), nameof(RisingWater.Part)) or (nameof(FadesWithBuilding), _) =>
            parts.Value.Exists(part => part.StartsWith(cell.Value, StringComparison.Ordinal)) ? null : $"no part of the land has a name that begins with \"{cell.Value}\"",
        (nameof(FxLeaderAnimationTrigger), nameof(FxLeaderAnimationTrigger.enterClip) or nameof(FxLeaderAnimationTrigger.leaveClip)) =>
            Moves(scene, (string?)cell.Parent.Attribute(nameof(FxLeaderAnimationTrigger.triggerAnimation))).Contains(cell.Value)
                ? null : $"what it moves has no clip \"{cell.Value}\"",
        var (component, field) => ComponentTypes.Find(component)?.GetField(field)?.GetCustomAttribute<ForeignKeyAttribute>() is { } names
            && cell.Value is not "0" && !hasRow(names.Tables, cell.Value)
            ? $"{names.Tables} has no {cell.Value}" : null,
    };

    /// <summary>The clips of the thing with this id.</summary>
    private static IEnumerable<string?> Moves(XElement scene, string? id) =>
        scene.DescendantsAndSelf("Object").Where(thing => "#" + (string?)thing.Attribute("id") == id).Elements(nameof(ClipPlayer))
            .SelectMany(static player => ((string?)player.Attribute(nameof(ClipPlayer.Clips)) ?? "").Split('|')).Select(Path.GetFileNameWithoutExtension);
}
