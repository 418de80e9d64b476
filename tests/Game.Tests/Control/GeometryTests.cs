/*
 * Pins down the angle, line, obstruction and skill-pattern helpers of Global and ScanUtils by
 * comparing them with hand-worked values. The expectations share one convention: direction 0
 * points towards positive Y, and directions and angles grow clockwise, 45 degrees a step.
 * Obstruction tests build a small square grid with Map, whose cells are 100 position units wide.
 * Only the walking test changes shared state, the static move mode, and sets it afterwards.
 */
using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Directions, lines and free cells.</summary>
public sealed class GeometryTests : RuleStage
{
    private static GMapData Map(int size, params (int X, int Y)[] blocked)
    {
        // A cell holds 1 when it can be walked on and 0 when it is blocked; a cell not listed in
        // blocked is free.
        var ground = new byte[size, size];
        for (var x = 0; x < size; x++)
            for (var y = 0; y < size; y++)
                ground[x, y] = (byte)(Array.IndexOf(blocked, (x, y)) < 0 ? 1 : 0);
        return new GMapData
        {
            MapWidth = size * 100,
            MapHeight = size * 100,
            GridSizeXNum = size,
            GridSizeYNum = size,
            fixedObstruction = ground
        };
    }

    [Theory]
    [InlineData(100, 100, 45, 1)]
    [InlineData(100, -100, 135, 3)]
    [InlineData(-100, -100, 225, 5)]
    [InlineData(-100, 100, 315, 7)]
    [InlineData(0, 0, 0, 0)]
    [InlineData(-5, 0, 270, 6)]
    public void Offset_has_an_angle_and_a_direction(int x, int y, int angle, int direction)
    {
        Assert.Equal(angle, Global.GetCircleAngle(new Point(0, 0), new Point(x, y)), 9);
        // The target comes first here and the origin second, the reverse of the angle call. A zero
        // offset must give 0 in both.
        Assert.Equal(direction, Global.GetDirectionByTan(x, y, 0, 0));
    }

    [Fact]
    public void Sector_around_north_contains_both_sides()
    {
        // Half the width goes to each side of north, so the low end wraps to 315 and exceeds the
        // high end; the range check must still accept 350 and 10.
        Global.GetAngleRangeByDirection(0, 90, out var low, out var high);
        Assert.Equal((315, 45), (low, high));
        Assert.Equal([true, true, false], new double[] { 350, 10, 180 }.Select(angle => Global.InAngleRange(angle, low, high)));
    }

    [Fact]
    public void Rotation_of_a_direction_is_a_multiple_of_45_degrees()
    {
        for (var direction = 0; direction < 8; direction++)
            Assert.Equal(direction * 45, Global.GetYAngle(Global.GetQuaternionByDir(direction)));
        // The map's Y axis is the world's Z axis, so facing positive map X must turn UnitZ onto X.
        var east = Vector3.Transform(Vector3.UnitZ, Global.FromToRotation(new Point(0, 0), new Point(50, 0), Quaternion.Identity));
        Assert.Equal(1, east.X, 5);
        Assert.Equal(270, Global.GetYAngle(Global.GetRotaionByAngle(270)));
    }

    [Fact]
    public void Extension_point_lies_at_the_given_distance()
    {
        // The two points are 50 apart: asking for 100 gives the first point, while 25 gives the
        // midpoint.
        Assert.Equal(new Point(0, 0), Global.GetExtensionPoint(new Point(0, 0), new Point(30, 40), 100));
        Assert.Equal(new Point(15, 20), Global.GetExtensionPoint(new Point(0, 0), new Point(30, 40), 25));
        Assert.Equal(new Point(0, 0), Global.GetExtensionPoint(new Point(0, 0), new Point(0, 0), 0));
        var around = new double[] { 0, 90, 180, 270, 360 }.Select(angle => Global.GetExtensionPoint(new Point(500, 500), angle, 100));
        // 360 is not folded to 0: the expected result is the centre itself.
        Assert.Equal([new(500, 600), new(600, 500), new(500, 400), new(400, 500), new(500, 500)], around);
    }

    [Fact]
    public void Line_ends_at_the_first_blocked_cell()
    {
        Assert.Equal("0,0 1,0 2,1 3,1 free", Line(Map(8), 0, 0, 3, 1));
        Assert.Equal("3,1 2,1 1,0 0,0 free", Line(Map(8), 3, 1, 0, 0));
        // The line stops at 2,4, because the blocked cell 2,3 is left out of the list.
        Assert.Equal("2,5 2,4 barred", Line(Map(8, (2, 3)), 2, 5, 2, 0));
        // The server may send any position.
        Assert.Equal("4,1 5,1 6,1 barred", Line(Map(8), 4, 1, int.MaxValue, 1));
        // Downwards the line reaches row 0, whereas the line to the right ends at column 6 of a
        // grid whose last column is 7.
        Assert.Equal("1,2 1,1 1,0 barred", Line(Map(8), 1, 2, 1, int.MinValue));

        static string Line(GMapData map, int x1, int y1, int x2, int y2)
        {
            var cells = new List<ANode>();
            var free = Global.Bresenham(cells, x1, y1, x2, y2, map.fixedObstruction!);
            return string.Join(' ', cells.Select(cell => $"{cell.x},{cell.y}")) + (free ? " free" : " barred");
        }
    }

    [Fact]
    public void Blocked_position_has_a_free_neighbour()
    {
        var map = Map(8, (3, 3), (4, 4), (4, 2));
        Assert.Equal([true, false, true], new Point[] { new(350, 350), new(-500, 350), new(9999, 9999) }
            .Select(place => Global.OnObstruction(place, map)));
        Assert.False(Global.OnObstruction(new Point(1, 1), null));
        // Straight neighbours such as 2,3 are free, yet the diagonal 2,4 is expected; a free
        // start, as below, is returned unchanged.
        Assert.Equal(new Point(2, 4), Global.GetAGridPointIn4Direction(new Point(3, 3), map.fixedObstruction!, map));
        Assert.Equal(new Point(5, 5), Global.GetAGridPointIn4Direction(new Point(5, 5), map.fixedObstruction!, map));
        Assert.Equal(new Point(250, 350), Global.GetAPointIn4Direction(new Point(350, 350), 100, map.fixedObstruction, 800, 800, 100, 100));
    }

    [Theory]
    [InlineData(1050, 1090, -1)]
    [InlineData(1050, 1130, 1)]
    [InlineData(1050, 1140, 2)]
    public void Short_distance_is_walked(int from, int to, int action)
    {
        // Distances of 40, 80 and 90 give -1, 1 and 2.
        Assert.Equal(action, Global.GetMovingAction(new Point(1050, from), new Point(1050, to)));
        // Mode 0 caps the action at 1, so 2 becomes 1 while -1 stays. The mode is static, and the
        // row expecting 2 relies on it being 1 again.
        Global.Data.MoveMode = 0;
        Assert.Equal(Math.Min(action, 1), Global.GetMovingAction(new Point(1050, from), new Point(1050, to)));
        Global.Data.MoveMode = 1;
    }

    [Fact]
    public void Skill_patterns_contain_the_expected_cells()
    {
        Assert.Equal("0,1 1,1 1,0 1,-1 0,-1 -1,-1 -1,0 -1,1", Cells(ScanUtils.ScanRectX(0, 1, 0)));
        Assert.Equal("0,2 1,2 2,2 2,1", Cells(ScanUtils.ScanRectX(0, 2, 0).Skip(8).Take(4)));
        // Rings one and two hold 8 + 16 cells; the last argument of 1 adds the centre, making 25.
        Assert.Equal(25, ScanUtils.ScanRectX(3, 2, 1).Distinct().Count());
        // Cells fan out from direction 3, alternating sides; a count of 9 exceeds the eight
        // neighbours and yields nothing.
        Assert.Equal([3, 2, 4, 1, 5, 0, 6, 7], ScanUtils.ScanAroundX(3, 8, 0)
            .Select(static step => ScanUtils.CalcDircetion(0, 0, step.X, step.Y)));
        Assert.Empty(ScanUtils.ScanAroundX(3, 9, 1));
        Assert.Equal("3,0 2,0 1,0 0,0", Cells(ScanUtils.ScanSignleX2(2, 3, 1)));
        Assert.Equal("0,0 1,1 2,2", Cells(ScanUtils.ScanSignleX(1, 2, 1)));
        Assert.Equal("0,1 -1,1 1,1 -1,0 1,0 -1,-1 1,-1 0,-1 0,2", Cells(ScanUtils.ScanEightX(0, 2, 0).Take(9)));
        // Equal arguments return the same instance, so a caller that altered the result would
        // alter it for others too.
        Assert.Same(ScanUtils.ScanRectX(0, 1, 0), ScanUtils.ScanRectX(0, 1, 0));

        static string Cells(IEnumerable<Point> cells) => string.Join(' ', cells.Select(static cell => $"{cell.X},{cell.Y}"));
    }
}
