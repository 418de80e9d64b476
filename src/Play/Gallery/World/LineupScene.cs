using System.Numerics;
using System.Xml.Linq;

namespace Dawnmere.Play.Gallery;

/// <summary>All bodies of one kind beside each other, without names, so that each has to be known by its looks.</summary>
public abstract class LineupScene(string kind) : TerrainScene
{
    private const float Gap = 2.1f;
    private const int InRow = 7;

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        var bodies = XDocument.Load(ContentPath("models", "bodies.xml")).Root!.Elements("Body")
            .Where(body => ((string)body.Attribute("bundle")!).StartsWith(kind, StringComparison.Ordinal)).ToArray();
        var rows = (bodies.Length + InRow - 1) / InRow;
        FrameRow(InRow * Gap * 1.15f, rows * Gap * 1.2f);
        for (var i = 0; i < bodies.Length; i++)
        {
            // As the game has them, with their lights and sparks.
            if (LoadTemplate((string)bodies[i].Attribute("bundle")!) is not { } template)
                continue;
            var at = Center + new Vector3((i % InRow - (InRow - 1) / 2f) * Gap, 0, ((rows - 1) / 2f - i / InRow) * Gap * 1.4f);
            var body = SceneObject.Instantiate(template);
            body.Transform.Position = at with { Y = Physics.GroundHeight(at.X, at.Z, out var height) ? height : at.Y };
            body.Transform.LocalEulerAngles = new Vector3(0, 160, 0);
        }
    }
}

public sealed class NpcLineupScene() : LineupScene("NPC/")
{
    public override string Name => "villagers";
}

public sealed class MonsterLineupScene() : LineupScene("Monster/")
{
    public override string Name => "monsters";
}
