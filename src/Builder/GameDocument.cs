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
        return Encoding.UTF8.GetBytes(document.ToString().Replace("'", "&#39;"));
    }
}
