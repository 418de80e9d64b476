using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>The folder of sources. What is not in it counts as empty: an edition brings only what it needs.</summary>
internal sealed class SourceFolder(string root)
{
    private readonly Dictionary<string, XElement?> _documents = [];

    public string At(string name) => Path.GetFullPath(Path.Combine(root, name));

    /// <summary>The files of a folder, always in the same order.</summary>
    public string[] Files(string folder, string pattern, SearchOption depth = SearchOption.TopDirectoryOnly) =>
        Directory.Exists(At(folder)) ? [.. Directory.GetFiles(At(folder), pattern, depth).Order(StringComparer.Ordinal)] : [];

    /// <summary>A document that knows the numbers of its lines, or null.</summary>
    public XElement? Read(string name)
    {
        if (!_documents.TryGetValue(name, out var document))
            _documents[name] = document = File.Exists(At(name)) ? XDocument.Load(At(name), LoadOptions.SetLineInfo).Root : null;
        return document;
    }
}
