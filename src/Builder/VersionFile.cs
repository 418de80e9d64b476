using System.Xml.Linq;
using Dawnmere.Base;

namespace Dawnmere.Builder;

/// <summary>Writes the file by which clients learn that there is something newer, and where it lies. Package and server have
/// the same one.</summary>
public static class VersionFile
{
    public const string Name = "version.xml";

    /// <summary>Where a realm that runs by itself serves files.</summary>
    public const int UsualPort = 20043;

    private static readonly string UsualServer = $"http://127.0.0.1:{UsualPort}/";

    /// <summary>Counts on: the package holds something else than before.</summary>
    internal static void Raise(string package)
    {
        var path = Path.Combine(package, Name);
        var code = File.Exists(path) ? (int?)XElement.Load(path).Element("Resource")?.Attribute("VerCode") + 1 ?? 1 : 1;
        Write(path, new XElement("Version", new XAttribute("URL", UsualServer),
            new XElement("Info", new XAttribute("versionurl", UsualServer), new XAttribute("bakurl", UsualServer), new XAttribute("isZip", 0),
                new XAttribute("login", 0), new XAttribute("gameid", "local"), new XAttribute("isolateresid", 1), new XAttribute("lang", 0)),
            new XElement("PackageType", new XAttribute("IsMiniPack", false)),
            new XElement("Resource", new XAttribute("VerCode", code), new XAttribute("VerText", $"1.0.{code}")),
            new XElement("Application", new XAttribute("VerCode", 1), new XAttribute("VerText", "1.0")),
            new XElement("AppLevelUp", new XAttribute("VerCode", 1), new XAttribute("isOpen", 0))));
    }

    /// <summary>Leads clients to another server of files.</summary>
    /// <param name="server">An address that ends with a slash.</param>
    public static void NameServer(string package, string server)
    {
        var version = XElement.Load(Path.Combine(package, Name));
        version.SetAttributeValue("URL", server);
        version.Element("Info")!.SetAttributeValue("versionurl", server);
        version.Element("Info")!.SetAttributeValue("bakurl", server);
        Write(Path.Combine(package, Name), version);
    }

    private static void Write(string path, XElement version) => SafeFile.Write(path, file => version.Save(file));
}
