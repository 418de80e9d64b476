using System.Reflection;
using System.Xml.Linq;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Finds names in the scenes of maps that refer to nothing: table rows, objects of the model, and clips. The game would ignore
/// such a component without a message.</summary>
/// <param name="hasRow">Gets names of tables, separated by spaces, and an ID. Returns whether one of the tables has a row with this
/// ID.</param>
internal sealed class SceneCheck(SourceFolder content, BuildReport report, Func<string, string, bool> hasRow)
{
    /// <summary>The game finds the light and the camera of a map by these tags.</summary>
    private static readonly string[] Tags = ["MainLight", "MainCamera"];

    public void Check()
    {
        foreach (var file in content.GetFiles("maps", "*.scene"))
        {
            var scene = content.Read($"maps/{Path.GetFileName(file)}")!;
            var objects = new Lazy<List<string>>(() => GetModelObjects(scene));
            foreach (var cell in scene.DescendantsAndSelf().Attributes())
                if (FindError(cell, scene, objects) is { } error)
                    report.Error(file, cell, $"{cell.Name}: {error}");
        }
    }

    /// <summary>Returns the names of all objects in the models of a scene.</summary>
    private List<string> GetModelObjects(XElement scene) =>
    [
        .. scene.DescendantsAndSelf("Object").Select(static element => (string?)element.Attribute("model")).OfType<string>().Distinct()
            .SelectMany(model => new ModelInfo(content.GetPath($"models/land/{model}")).GetObjectNames()),
    ];

    /// <summary>Returns null if the attribute is valid.</summary>
    private string? FindError(XAttribute cell, XElement scene, Lazy<List<string>> objects)
    {
        switch (cell.Parent!.Name.LocalName, cell.Name.LocalName)
        {
            case ("Object", "tag"):
                return Tags.Contains(cell.Value) ? null : $"unknown tag \"{cell.Value}\", expected {string.Join(" or ", Tags)}";
            case ("Object", _):
                return null;
            case (nameof(CopyToMapParts), nameof(CopyToMapParts.Parts)) or (nameof(RisingWater), nameof(RisingWater.Part))
                or (nameof(FadesWithBuilding), _):
                return objects.Value.Exists(name => name.StartsWith(cell.Value, StringComparison.Ordinal))
                    ? null
                    : $"no object of the model has a name that begins with \"{cell.Value}\"";
            case (nameof(FxLeaderAnimationTrigger),
                nameof(FxLeaderAnimationTrigger.enterClip) or nameof(FxLeaderAnimationTrigger.leaveClip)):
                var target = (string?)cell.Parent.Attribute(nameof(FxLeaderAnimationTrigger.triggerAnimation));
                return GetClips(scene, target).Contains(cell.Value) ? null : $"the animated object has no clip \"{cell.Value}\"";
            case var (component, field):
                return ComponentTypes.Find(component)?.GetField(field)?.GetCustomAttribute<ForeignKeyAttribute>() is { } key
                    && cell.Value != "0" && !hasRow(key.Tables, cell.Value)
                    ? $"{key.Tables} has no {cell.Value}"
                    : null;
        }
    }

    /// <param name="reference">"#" and the ID of the object.</param>
    private static IEnumerable<string?> GetClips(XElement scene, string? reference) =>
        scene.DescendantsAndSelf("Object").Where(element => "#" + (string?)element.Attribute("id") == reference)
            .Elements(nameof(ClipPlayer))
            .SelectMany(static player => ((string?)player.Attribute(nameof(ClipPlayer.Clips)) ?? "").Split('|'))
            .Select(Path.GetFileNameWithoutExtension);
}
