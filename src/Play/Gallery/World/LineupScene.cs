/*
 * Shows the bodies of bodies.xml whose bundle starts with a given prefix, in rows of seven.
 * Subclasses supply the prefix and a name. BuildContent filters the list, frames an area sized by
 * the number of rows, and sets an instance of each bundle's template on the ground, all turned to
 * the same angle.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Dawnmere.Play.Gallery;

/// <summary>All NPCs or monsters side by side without names, to check that their looks differ.</summary>
public abstract class LineupScene(string kind) : TerrainScene
{
    private const float Gap = 2.1f;
    private const int Columns = 7;

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        var bodies = XDocument.Load(ContentPath("models", "bodies.xml")).Root!.Elements("Body")
            .Where(body => ((string)body.Attribute("bundle")!).StartsWith(kind, StringComparison.Ordinal)).ToArray();
        // Rounds up, so 8 bodies give (8 + 6) / 7 = 2 rows.
        var rows = (bodies.Length + Columns - 1) / Columns;
        FrameArea(Columns * Gap * 1.15f, rows * Gap * 1.2f);
        for (var i = 0; i < bodies.Length; i++)
        {
            // The template of the package, which adds lights and particles to the model.
            if (LoadTemplate((string)bodies[i].Attribute("bundle")!) is not { } template)
                continue;
            // The cell depends on i alone, so a template that did not load leaves a gap. With two
            // rows, z is 0.5 * 2.1 * 1.4 = 1.47 for the first and -1.47 for the second.
            var at = Center + new Vector3((i % Columns - (Columns - 1) / 2f) * Gap, 0, ((rows - 1) / 2f - i / Columns) * Gap * 1.4f);
            var body = SceneObject.Instantiate(template);
            body.Transform.Position = OnGround(at);
            body.Transform.LocalEulerAngles = new Vector3(0, 160, 0);
        }
    }
}

public sealed class NpcLineupScene() : LineupScene("NPC/")
{
    public override string Name => "npcs";
}

public sealed class MonsterLineupScene() : LineupScene("Monster/")
{
    public override string Name => "monsters";
}
