using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>The folder of sources. Missing folders and files count as empty, because an edition only has what it needs.</summary>
internal sealed class SourceFolder(string root)
{
    private readonly Dictionary<string, XElement?> _documents = [];

    public string GetPath(string name) => Path.GetFullPath(Path.Combine(root, name));

    /// <summary>Returns the files of a folder, sorted by name.</summary>
    public string[] GetFiles(string folder, string pattern, SearchOption depth = SearchOption.TopDirectoryOnly) =>
        Directory.Exists(GetPath(folder)) ? [.. Directory.GetFiles(GetPath(folder), pattern, depth).Order(StringComparer.Ordinal)] : [];

    /// <summary>Returns the root element of an XML file with line numbers, or null if the file does not exist. Keeps parsed files in
    /// memory.</summary>
    public XElement? Read(string name)
    {
        if (!_documents.TryGetValue(name, out var document))
            _documents[name] = document = File.Exists(GetPath(name)) ? XDocument.Load(GetPath(name), LoadOptions.SetLineInfo).Root : null;
        return document;
    }
}
