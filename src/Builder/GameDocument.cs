using System.Text;
using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>A document as the game can read it, whatever bundle it travels in.</summary>
internal static class GameDocument
{
    /// <summary>The file without its comments, once it has proved to be a document. The game's reader takes either quote for the end of a text, so
    /// apostrophes travel as references.</summary>
    public static byte[] Read(string path)
    {
        var document = XDocument.Load(path);
        document.DescendantNodes().OfType<XComment>().Remove();
        return Encoding.UTF8.GetBytes(Text(document).Replace("'", "&#39;"));
    }

    /// <summary>Lines end alike on each system: a friend on another one would fetch it otherwise.</summary>
    public static string Text(XNode document) => document.ToString().Replace("\r\n", "\n");
}
