using System.Text;
using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Writes XML in the form that the client's simple parser can read.</summary>
internal static class GameDocument
{
    /// <summary>Returns an XML file without its comments. Apostrophes become character references, because the client's parser takes them
    /// for the end of a value.</summary>
    /// <exception cref="System.Xml.XmlException">The file is not valid XML.</exception>
    public static byte[] Read(string path)
    {
        var document = XDocument.Load(path);
        document.DescendantNodes().OfType<XComment>().Remove();
        return Encoding.UTF8.GetBytes(ToText(document).Replace("'", "&#39;"));
    }

    /// <summary>The line endings are the same on every operating system. Otherwise players on different systems would have different files,
    /// and would download all of them when they play together.</summary>
    public static string ToText(XNode document) => document.ToString().Replace("\r\n", "\n");
}
