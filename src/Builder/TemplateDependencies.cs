using System.Text.RegularExpressions;

namespace Dawnmere.Builder;

/// <summary>Finds the models, materials, pictures and other templates that a template names, and what those name in turn.</summary>
internal sealed partial class TemplateDependencies(SourceFolder content, params string[] shelves)
{
    /// <summary>As far as they are there; models and pictures name none.</summary>
    public List<string> By(string text)
    {
        var files = Named(text).Distinct().ToList();
        for (var i = 0; i < files.Count; i++)
            if (Path.GetExtension(files[i]) is not (".glb" or ".png"))
                files.AddRange(Named(File.ReadAllText(files[i])).Except(files).ToList());
        return files;
    }

    private IEnumerable<string> Named(string text) =>
        NamedFile().Matches(text).SelectMany(static found => found.Groups[1].Value.Split('|'))
            .Select(name => shelves.Select(shelf => content.At($"{shelf}/{name}")).FirstOrDefault(File.Exists)).OfType<string>();

    [GeneratedRegex("\"([^\"]+\\.(?:glb|material|png|clip|prefab))\"")]
    private static partial Regex NamedFile();
}
