using System.Buffers.Binary;
using System.Text;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Map files, and the grid of occupied cells.</summary>
public sealed class MapTests : RuleStage
{
    private static byte[] Cells(int width, int height, Func<int, int, byte> cell)
    {
        var bytes = new byte[9 + (width - 1) * width + height];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, width);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4), height);
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++)
                bytes[9 + x * width + y] = cell(x, y);
        return bytes;
    }

    private static GMapData Read(byte[] cells, string mask = "<Mask/>")
    {
        var map = new GMapData();
        var bundle = Bundle.Open(BundleWriter.Write([("obs.bytes", cells), ("Mask.xml", Encoding.UTF8.GetBytes(mask))]), "map")!;
        GMapData.LoadObstruction(map, 1, bundle);
        GMapData.LoadMapSections(GMapData.LoadMapXML(map, 1, bundle), map);
        return map;
    }

    [Fact]
    public void Grid_size_is_the_next_power_of_two()
    {
        var map = Read(Cells(4, 2, static (x, y) => (byte)(x == 3 ? 255 : x + y)));
        Assert.Equal((400, 200, 4, 2), (map.MapWidth, map.MapHeight, map.GridSizeXNum, map.GridSizeYNum));
        Assert.Equal((1, 255, 2, 0), (map.fixedObstruction![3, 1], map.TerrainWithTeleports![3, 1], map.fixedObstruction[1, 1],
            map.fixedObstruction[0, 0]));
        Assert.Equal(8, Read(Cells(5, 3, static (_, _) => 1)).GridSizeXNum);
        // A truncated file is rejected.
        Assert.Null(Read(Cells(5, 3, static (_, _) => 1)[..20]).fixedObstruction);
        // The header of a small file must not cause a huge allocation.
        Assert.Null(Read(Cells(1, 60_000, static (_, _) => 1)).fixedObstruction);
    }

    [Fact]
    public void Map_objects_belong_to_sections()
    {
        var map = Read(Cells(4, 4, static (_, _) => 1), """
            <Mask Width="400" Height="400" SectWith="200" SectHeight="200">
              <GameObjects><A name="oak" transform="1_2_3,0_90_0,1_1_2" /><A name="lost" transform="1,2" /></GameObjects>
              <Sections><S X="1" Z="0" GameObjects="1,0" /><S X="0" Z="1" /></Sections>
            </Mask>
            """);
        Assert.Equal(("oak", 3, 90, 2),
            (map.GameObjectList[0].ObjName, map.GameObjectList[0].Pos_z, map.GameObjectList[0].Rot_y, map.GameObjectList[0].Sca_z));
        Assert.Equal((2, 25), (map.SectionXNum, map.SectionList.Count));
        Assert.Equal([1, 0], map.MapSections["1_0"].Indexes!);
        Assert.Null(map.MapSections["0_1"].Indexes);
    }

    [Theory]
    [InlineData(300, 9)]
    [InlineData(200, 1)]
    [InlineData(150, 0)]
    public void Gate_marks_its_cells(int radius, int cells)
    {
        var map = Read(Cells(64, 64, static (_, _) => 1));
        map.MarkTeleport(new GTeleport("") { Key = 12, cx = 5050, cy = 5050, Radius = radius });
        Assert.Equal(cells, map.TerrainWithTeleports!.Cast<byte>().Count(static cell => cell == 12));
        Assert.Equal(cells > 0 ? 12 : 1, map.TerrainWithTeleports![50, 50]);
    }

    [Fact]
    public void Barrier_restores_the_original_cells()
    {
        var barrier = new GGuangMuData();
        Assert.Equal(0, barrier.SetValue(3, 4, 0, 7));
        barrier.SetValue(3, 4, 0, 0);
        Assert.Equal((7, 5), (barrier.ResetValue(3, 4, 0), barrier.ResetValue(4, 3, 5)));
    }

    [Fact]
    public void Occupied_cells_depend_on_the_rules_of_the_map()
    {
        var map = new GMapData { MapWidth = 800, MapHeight = 800 };
        var grid = new MapGrid(1, map);
        var other = new GSprite { RoleID = 5, SpriteType = GSpriteTypes.Other };
        Assert.True(grid.MoveObject(3, 4, other) && grid.MoveObject(3, 5, other));
        Assert.False(grid.MoveObject(-1, 4, other));
        Assert.Equal((0, 1), (grid.GetMapGridSpriteNum(3, 4)!.TotalNum, grid.GetGirdRoleNumber(3, 5)));
        Assert.True(grid.CanMove(0, 3, 5, 0, 0));
        map.HoldRole = 1;
        Assert.Equal([false, true, false, true],
            new[] { grid.CanMove(0, 3, 5, 0, 0), grid.CanMove(0, 3, 5, 1, 0), grid.CanMove(0, 3, 4, 0, 1), grid.CanMove(0, 7, 7, 0, 1) });
        grid.RemoveObject(other);
        grid.RemoveObject(other);
        Assert.Equal((0, true), (grid.GetGirdRoleNumber(3, 5), grid.CanMove(0, 3, 5, 0, 0)));
    }
}
