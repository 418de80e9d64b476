/*
 * Lays out the bodies listed in bodies.xml whose bundle starts with a given prefix as a grid of
 * figures. The sealed scenes supply just the prefix, the clip and a name, while Fill filters the
 * list, sizes the view by the number of rows and places the models.
 */
using System.Xml.Linq;

namespace Dawnmere.Play.Gallery;

/// <summary>All bodies of one kind beside each other, without names, so that each has to be known by its looks.</summary>
public abstract class CastScene(string kind, string clip) : LandScene
{
    private const float Gap = 2.1f;
    private const int InRow = 7;

    protected override string Land => "meadow";

    protected override void Fill()
    {
        var bodies = XDocument.Load(Source("models", "bodies.xml")).Root!.Elements("Body").Where(body => ((string)body.Attribute("bundle")!).StartsWith(kind, StringComparison.Ordinal)).ToArray();
        // Rounds up: 15 bodies make (15 + 6) / 7 = 3 rows, the last with one body.
        var rows = (bodies.Length + InRow - 1) / InRow;
        LookAtRow(InRow * Gap * 1.15f, rows * Gap * 1.2f);
        for (var i = 0; i < bodies.Length; i++)
            Place(Path.ChangeExtension((string)bodies[i].Attribute("model")!, null), clip, (i % InRow - (InRow - 1) / 2f) * Gap, ((rows - 1) / 2f - i / InRow) * Gap * 1.4f, 160);
    }
}

public sealed class VillagersScene() : CastScene("NPC/", "Stand")
{
    public override string Name => "villagers";
}

public sealed class MonstersScene() : CastScene("Monster/", "Stand")
{
    public override string Name => "monsters";
}
