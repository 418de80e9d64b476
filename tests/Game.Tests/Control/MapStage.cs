using System.Buffers.Binary;
using System.Text;
using Dawnmere.Engine;

namespace Dawnmere.Game.Tests;

/// <summary>A map that a test draws, with the leader on it.</summary>
public abstract class MapStage : RuleStage
{
    private const int Size = 16;

    protected GScene Scene { get; } = new();

    protected GSprite Hero => Scene.Leader!;

    public override void Dispose()
    {
        Scene.Close();
        Global.CurrentMapLoader = null;
        base.Dispose();
    }

    /// <summary>Rows from the south up: # is blocked, S safe. Beyond them all is free, but for the last column and row.</summary>
    protected void Draw(int x, int y, string[] rows, string gates = "")
    {
        var cells = new byte[9 + Size * Size];
        BinaryPrimitives.WriteInt32LittleEndian(cells, Size);
        BinaryPrimitives.WriteInt32LittleEndian(cells.AsSpan(4), Size);
        for (var column = 0; column < Size; column++)
            for (var row = 0; row < Size; row++)
                cells[9 + column * Size + row] = (rows.ElementAtOrDefault(row)?.ElementAtOrDefault(column) ?? '.') switch { '#' => 0, 'S' => 255, _ => 1 };
        AddXmlTable("Settings", "<Map Code='1' Name='one' ResName='one.unity3d' /><Map Code='2' Name='two' LevelLimit='0,5|0,9' /><Map Code='3' Name='three' />");
        AddXmlTable("Decorations", "<Deco Code='1' ResName='gate' />");
        AddDocument("Map1MapConfig", "<A><Settings HoldRole='1'/></A>");
        AddDocument("Map1teleports", $"<A><Teleports>{gates}</Teleports></A>");
        AddDocument("Map1guangmu", "<A/>");
        Global.CurrentMapLoader = Bundle.Open(BundleWriter.Write([("obs.bytes", cells), ("Mask.xml", Encoding.UTF8.GetBytes("<Mask/>"))]), "map");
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

    protected GSprite Put(GSpriteTypes type, int id, int x, int y)
    {
        var sprite = new GSprite { Name = "Role_" + id, RoleID = id, SpriteType = type, VLife = 10, Coordinate = Cell(x, y) };
        ObjectsManager.Add(sprite);
        sprite.MoveOnGrid();
        return sprite;
    }

    protected static void Pass(double seconds)
    {
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            VrelTime.Update(0.05f);
            StoryBoard.runStoryBoards();
        }
    }
}
