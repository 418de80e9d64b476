using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Game;
using Dawnmere.Protocol;

namespace Dawnmere.Builder;

/// <summary>Writes the file by which clients learn that there is something newer, and where it lies. Package and server have
/// the same one.</summary>
public static class VersionFile
{
    public const string Name = "version.xml";

    /// <summary>Programs that know no words of their own for it show this to whoever is too old; his language is not known here.</summary>
    private const string TooOld = "This world needs a newer game than yours. Update it, then start it again.\n这个世界需要更新的游戏。请更新你的游戏,然后重新启动！";

    private static readonly string UsualServer = $"http://127.0.0.1:{DefaultPorts.Files}/";

    /// <summary>Counts on: the package holds something else than before. Each working copy counts for itself, so the list of files is named too.</summary>
    internal static void Raise(string package)
    {
        var path = Path.Combine(package, Name);
        var code = File.Exists(path) ? (int?)XElement.Load(path).Element("Resource")?.Attribute("VerCode") + 1 ?? 1 : 1;
        var index = File.ReadAllBytes(Path.Combine(package, "index.xml"));
        Write(path, new XElement("Version", new XAttribute("URL", UsualServer),
            new XElement("Info", new XAttribute("versionurl", UsualServer), new XAttribute("bakurl", UsualServer), new XAttribute("isZip", 0),
                new XAttribute("login", 0), new XAttribute("gameid", "local"), new XAttribute("isolateresid", 1), new XAttribute("lang", 0)),
            new XElement("PackageType", new XAttribute("IsMiniPack", false)),
            new XElement("Resource", new XAttribute("VerCode", code), new XAttribute("VerText", $"1.0.{code}"),
                new XAttribute("Index", FileChecksum.Text(index)), new XAttribute("SHA256", FileFingerprint.SumOf(index))),
            new XElement("Application", new XAttribute("VerCode", 1), new XAttribute("VerText", "1.0")),
            new XElement("AppLevelUp", new XAttribute("VerCode", ContentPolicy.Generation), new XAttribute("isOpen", 1), new XAttribute("msg", TooOld))));
    }

    /// <summary>The same file for another folder, but for one value.</summary>
    internal static void Mark(string package, string folder, string element, string attribute, object value)
    {
        var version = XElement.Load(Path.Combine(package, Name));
        version.Element(element)!.SetAttributeValue(attribute, value);
        Write(Path.Combine(folder, Name), version);
    }

    private static void Write(string path, XElement version) => AtomicFile.Write(path, file => version.Save(file));
}
