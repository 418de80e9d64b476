using System.Buffers.Binary;
using System.Text;
using Dawnmere.Engine;

namespace Dawnmere.Game.Tests;

/// <summary>Base of tests on a small map with the leader on it.</summary>
public abstract class MapTestBase : RuleStage
{
    private const int Size = 16;

    protected GScene Scene { get; } = new();

    protected GSprite LeaderSprite => Scene.Leader!;

    public override void Dispose()
    {
        Scene.Close();
        Global.CurrentMapLoader = null;
        base.Dispose();
    }

    /// <summary>Loads a map of 16 x 16 cells.</summary>
    /// <param name="rows">Rows from south to north: # is blocked, S is safe, all other cells are free.</param>
    protected void LoadMap(int x, int y, string[] rows, string gates = "")
    {
        var cells = new byte[9 + Size * Size];
        BinaryPrimitives.WriteInt32LittleEndian(cells, Size);
        BinaryPrimitives.WriteInt32LittleEndian(cells.AsSpan(4), Size);
        for (var column = 0; column < Size; column++)
            for (var row = 0; row < Size; row++)
                cells[9 + column * Size + row] = (rows.ElementAtOrDefault(row)?.ElementAtOrDefault(column)
                    ?? '.') switch
                { '#' => 0, 'S' => 255, _ => 1 };
        AddXmlTable("Settings",
            "<Map Code='1' Name='one' ResName='one.unity3d' /><Map Code='2' Name='two' LevelLimit='0,5|0,9' />"
            + "<Map Code='3' Name='three' />");
        AddXmlTable("Decorations", "<Deco Code='1' ResName='gate' />");
        AddDocument("Map1MapConfig", "<A><Settings HoldRole='1'/></A>");
        AddDocument("Map1teleports", $"<A><Teleports>{gates}</Teleports></A>");
        AddDocument("Map1guangmu", "<A/>");
        Global.CurrentMapLoader = Bundle.Open(BundleWriter.Write([("obs.bytes", cells), ("Mask.xml", Encoding.UTF8.GetBytes("<Mask/>"))]),
            "map");
        Leader.LifeV = 10;
        Leader.MaxLifeV = 10;
        Leader.Level = 1;
        Global.Data.AutoFightData = new LocalAutoFightData();
        GameInstance.Game.CurrentSession.PlayGame = true;
        GameInstance.Game.CurrentSession.RolePathString = [];
        Scene.LoadScene(1, x * 100 + 50, y * 100 + 50, 0, false);
        Global.Data.GameScene = Scene;
    }

    protected static Point Cell(int x, int y) => new(x * 100 + 50, y * 100 + 50);

    protected GSprite AddSprite(GSpriteTypes type, int id, int x, int y)
    {
        var sprite = new GSprite { Name = "Role_" + id, RoleID = id, SpriteType = type, VLife = 10, Coordinate = Cell(x, y) };
        ObjectsManager.Add(sprite);
        sprite.MoveOnGrid();
        return sprite;
    }

    protected static void RunMovements(double seconds)
    {
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            VrelTime.Update(0.05f);
            StoryBoard.runStoryBoards();
        }
    }
}
