using System.Xml.Linq;
using Dawnmere.Base;
using Dawnmere.Game;
using Dawnmere.Protocol;
using ZaVidaRideva.GameEngine.Network;

namespace Dawnmere.Builder;

/// <summary>The version file: it tells clients which release a server has, and where its files are. Package and server have the same
/// one.</summary>
public static class VersionFile
{
    public const string Name = "version.xml";

    /// <summary>Shown in both languages by programs that are too old for this release.</summary>
    private const string TooOld = "This world needs a newer game than yours. Update it, then start it again.\n这个世界需要更新的游戏。请更新你的游戏,然后重新启动！";

    private static readonly DateTime FirstDay = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private static readonly string UsualServer = $"http://127.0.0.1:{DefaultPorts.Files}/";

    /// <summary>Whether the package was made of the same world.</summary>
    internal static bool HasWorld(string package, WorldVersion world) =>
        Path.Combine(package, Name) is var path && File.Exists(path)
            && (string?)XElement.Load(path).Element("Resource")?.Attribute("World") == world.Hash;

    /// <summary>Writes the version file of a new release.</summary>
    /// <returns>The release: its number, which grows with the time, and its world.</returns>
    internal static XElement Write(string package, WorldVersion world)
    {
        var path = Path.Combine(package, Name);
        var before = File.Exists(path) ? (int?)XElement.Load(path).Element("Resource")?.Attribute("VerCode") ?? 0 : 0;
        var code = Math.Max(before + 1, (int)(DateTime.UtcNow - FirstDay).TotalMinutes);
        var release = new XElement("Resource", new XAttribute("VerCode", code), new XAttribute("VerText", $"1.0.{code}"),
            new XAttribute("World", world.Hash), new XAttribute("WorldTime", world.Time));
        Write(path, new XElement("Version", new XAttribute("URL", UsualServer),
            new XElement("Info", new XAttribute("versionurl", UsualServer), new XAttribute("bakurl", UsualServer),
                new XAttribute("isZip", 0),
                new XAttribute("login", 0), new XAttribute("gameid", "local"), new XAttribute("isolateresid", 1),
                    new XAttribute("lang", 0)),
            new XElement("PackageType", new XAttribute("IsMiniPack", false)),
            release,
            new XElement("Application", new XAttribute("VerCode", 1), new XAttribute("VerText", "1.0")),
            new XElement("AppLevelUp", new XAttribute("VerCode", TCPCmdProtocolVer.Revision), new XAttribute("isOpen", 1),
                new XAttribute("msg", TooOld))));
        return release;
    }

    /// <summary>Writes a copy with one other value.</summary>
    internal static void Copy(string package, string folder, string element, string attribute, object value)
    {
        var version = XElement.Load(Path.Combine(package, Name));
        version.Element(element)!.SetAttributeValue(attribute, value);
        Write(Path.Combine(folder, Name), version);
    }

    private static void Write(string path, XElement version) => AtomicFile.Write(path, file => version.Save(file));
}
