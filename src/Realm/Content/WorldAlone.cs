using System.Xml.Linq;

namespace Dawnmere.Realms.Content;

/// <summary>The package without what belongs to our own program. Programs that do not say how old they are would take its panels, but not
/// the scripts that go with them: they find only the world here, and play with panels of their own.</summary>
internal static class WorldAlone
{
    private const string PanelList = "main.txt";

    /// <summary>For them everything lies below it.</summary>
    public const string Folder = "world/";

    public static bool Has(string name) => name != PanelList;

    /// <summary>The list of files, without those that somebody has signed for his program.</summary>
    public static byte[] Index(string file)
    {
        var index = XElement.Load(file);
        index.Elements().Where(static entry => entry.Attribute("Signer") != null).Remove();
        using var answer = new MemoryStream();
        index.Save(answer);
        return answer.ToArray();
    }
}
