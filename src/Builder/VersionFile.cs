using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Game;
using Dawnmere.Protocol;
using ZaVidaRideva.GameEngine.Network;

namespace Dawnmere.Builder;

/// <summary>Writes the version file, which tells clients the release of a server and the address of its files. The package contains the
/// same file.</summary>
public static class VersionFile
{
    public const string Name = "version.xml";

    /// <summary>Message that a client shows if it is too old for this release, in both languages.</summary>
    private const string ClientTooOldMessage =
        "This world needs a newer game than yours. Update it, then start it again.\n这个世界需要更新的游戏。请更新你的游戏,然后重新启动！";

    /// <summary>Release numbers are the minutes since this day.</summary>
    private static readonly DateTime FirstDay = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private static readonly string DefaultServer = $"http://127.0.0.1:{DefaultPorts.Files}/";

    /// <summary>Returns whether the package was built from the same world.</summary>
    internal static bool HasWorld(string package, WorldVersion world) =>
        Path.Combine(package, Name) is var path && File.Exists(path)
        && (string?)XElement.Load(path).Element("Resource")?.Attribute("World") == world.Hash;

    /// <summary>Returns a new release: its number, which is always higher than the last one, and its world.</summary>
    internal static XElement CreateRelease(string package, WorldVersion world)
    {
        var path = Path.Combine(package, Name);
        var before = File.Exists(path) ? (int?)XElement.Load(path).Element("Resource")?.Attribute("VerCode") ?? 0 : 0;
        var code = Math.Max(before + 1, (int)(DateTime.UtcNow - FirstDay).TotalMinutes);
        return new XElement("Resource", new XAttribute("VerCode", code), new XAttribute("VerText", $"1.0.{code}"),
            new XAttribute("World", world.Hash), new XAttribute("WorldTime", world.Time));
    }

    /// <summary>Publishes a release. Call it when everything else is written, because clients then fetch the list of files.</summary>
    internal static void Write(string package, XElement release) =>
        Save(Path.Combine(package, Name), new XElement("Version", new XAttribute("URL", DefaultServer),
            new XElement("Info", new XAttribute("versionurl", DefaultServer), new XAttribute("bakurl", DefaultServer),
                new XAttribute("isZip", 0), new XAttribute("login", 0), new XAttribute("gameid", "local"),
                new XAttribute("isolateresid", 1), new XAttribute("lang", 0)),
            new XElement("PackageType", new XAttribute("IsMiniPack", false)),
            release,
            new XElement("Application", new XAttribute("VerCode", 1), new XAttribute("VerText", "1.0")),
            new XElement("AppLevelUp", new XAttribute("VerCode", TCPCmdProtocolVer.Revision), new XAttribute("isOpen", 1),
                new XAttribute("msg", ClientTooOldMessage))));

    /// <summary>Copies the version file to another folder and changes one attribute in the copy.</summary>
    internal static void Copy(string package, string folder, string element, string attribute, object value)
    {
        var version = XElement.Load(Path.Combine(package, Name));
        version.Element(element)!.SetAttributeValue(attribute, value);
        Save(Path.Combine(folder, Name), version);
    }

    private static void Save(string path, XElement version) => AtomicFile.Write(path, file => version.Save(file));
}
