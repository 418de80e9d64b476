using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Reads object trees from XML. An <c>Object</c> element is an object (name, position, rotation, scale, layer, tag, active, id).
/// Any other element is a component: its name is the class, its attributes are fields. <c>&lt;Object model="boar.glb"&gt;</c> and
/// <c>&lt;Object template="Button.prefab"&gt;</c> start with a copy. A nested object or component that the copy already has, by name or
/// class, is changed instead of added.</summary>
public static class Template
{
    /// <summary>The most objects and components in one template, with those of all templates that it includes. The largest one of the game
    /// has about half of that.</summary>
    internal const int MaxSize = 2000;

    /// <summary>Collects problems as "file(line): problem" during <see cref="Check"/>. Null while problems go to the log.</summary>
    [ThreadStatic] internal static List<string>? Problems;

    /// <summary>Creates a prototype. Returns null, and logs an error, if the file is no valid template or too large.</summary>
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
        try
        {
            return new TemplateReader(path, bundle).Read(root);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Reads a template and returns its problems, one line each. Used by the builder.</summary>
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
