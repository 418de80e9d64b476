using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Reads object trees written as text. An element <c>Object</c> is an object (name, position, rotation, scale,
/// layer, tag, active, id); every other element is a component by its class name, its attributes are fields.
/// <c>&lt;Object model="boar.glb"&gt;</c> and <c>&lt;Object template="Button.prefab"&gt;</c> begin as a copy of that model or
/// template; a nested <c>Object</c> or component that the copy has already (same name, same class) is changed, not added.</summary>
public static class Template
{
    /// <summary>Everything wrong that was found while reading, as "file(line): what".</summary>
    [ThreadStatic] internal static List<string>? Problems;

    /// <summary>Makes a prototype, or null, with a line in the log, when the text is no template.</summary>
    public static SceneObject? Read(byte[] file, string path, Bundle? bundle)
    {
        XElement root;
        try
        {
            root = XDocument.Load(new MemoryStream(file), LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException error)
        {
            Report(path, Math.Max(1, error.LineNumber), error.Message);
            return null;
        }
        if (root.Name.LocalName != "Object")
        {
            Report(path, 1, $"a template begins with <Object>, not <{root.Name.LocalName}>");
            return null;
        }
        var reader = new TemplateReader(path, bundle);
        return reader.Read(root);
    }

    /// <summary>Reads a template and returns what is wrong with it, a line for each: what the builder shows.</summary>
    public static List<string> Check(byte[] file, string path, Bundle? bundle)
    {
        Problems = [];
        try
        {
            Read(file, path, bundle);
            return Problems;
        }
        finally
        {
            Problems = null;
        }
    }

    internal static void Report(string path, int line, string what)
    {
        if (Problems != null)
            Problems.Add($"{path}({line}): {what}");
        else
            EngineLog.Error($"{path}({line}): {what}");
    }
}
