using System.Text.RegularExpressions;

namespace Dawnmere.Builder;

/// <summary>Finds the models, materials, images, clips and other templates that a template uses, directly or through another
/// file.</summary>
/// <param name="folders">Where the files are searched, in this order.</param>
internal sealed partial class TemplateDependencies(SourceFolder content, params string[] folders)
{
    /// <summary>Returns all files that the text of a template refers to. Missing files are left out.</summary>
    public List<string> FindAll(string text)
    {
        var files = FindDirect(text).Distinct().ToList();
        for (var i = 0; i < files.Count; i++)
            if (Path.GetExtension(files[i]) is not (".glb" or ".png"))
                files.AddRange(FindDirect(File.ReadAllText(files[i])).Except(files).ToList());
        return files;
    }

    private IEnumerable<string> FindDirect(string text) =>
        FileReference().Matches(text).SelectMany(static match => match.Groups[1].Value.Split('|'))
            .Select(name => folders.Select(folder => content.GetPath($"{folder}/{name}")).FirstOrDefault(File.Exists)).OfType<string>();

    [GeneratedRegex("\"([^\"]+\\.(?:glb|material|png|clip|prefab))\"")]
    private static partial Regex FileReference();
}
