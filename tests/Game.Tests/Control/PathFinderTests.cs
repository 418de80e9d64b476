using Xunit;

namespace Dawnmere.Game.Tests;

public class PathFinderTests
{
    /// <param name="rows">Rows from south to north: # is blocked.</param>
    private static byte[,] Grid(int size, params string[] rows)
    {
        var grid = new byte[size, size];
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                grid[x, y] = (byte)(y < rows.Length && x < rows[y].Length && rows[y][x] == '#' ? 0 : 1);
        return grid;
    }

    private static string FindPath(PathFinderFast finder, Point from, Point to) =>
        finder.FindPath(from, to) is { } path ? string.Join(' ', path.Select(node => $"{node.X},{node.Y}")) : "none";

    [Theory]
    [InlineData(3, 3, 3, 3, "3,3")]
    [InlineData(0, 7, 7, 7, "0,7 7,7")]
    // A path may pass diagonally between two blocked cells.
    [InlineData(0, 0, 1, 1, "0,0 1,1")]
    [InlineData(4, 4, 2, 5, "none")]
    public void Path_contains_only_its_corners(int x, int y, int toX, int toY, string expected)
    {
        var grid = Grid(8, ".#......", "#.......", "........", "...###..", "...#.#..", "..#####.");
        Assert.Equal(expected, FindPath(new PathFinderFast(grid) { ReopenCloseNodes = true }, new(x, y), new(toX, toY)));
    }

    [Fact]
    public void Path_without_corner_reduction_contains_every_cell_from_the_end()
    {
        var grid = Grid(4, "....", "###.", "....");
        var finder = new PathFinderFast(grid) { Diagonals = false, IsDoFloyd = false };
        Assert.Equal("0,2 1,2 2,2 3,2 3,1 3,0 2,0 1,0 0,0", FindPath(finder, new(0, 0), new(0, 2)));
        // A step costs 2 and a turn 2 more. The start counts as entered vertically.
        Assert.Equal(2 * 8 + 2 * 3, finder.FindPath(new Point(0, 0), new Point(0, 2))![0].G);
    }

    [Fact]
    public void Search_beyond_its_limit_or_the_grid_finds_nothing()
    {
        var grid = Grid(64);
        grid[63, 63] = 0;
        Assert.Equal("none", FindPath(new PathFinderFast(grid), new(0, 0), new(63, 63)));
        // Cells outside of the grid must not wrap into the next column.
        Assert.Equal("none", FindPath(new PathFinderFast(grid), new(0, 0), new(0, 65)));
        Assert.Equal("none", FindPath(new PathFinderFast(grid), new(0, -1), new(0, 0)));
        var far = Grid(64, [.. Enumerable.Repeat(new string('.', 64), 62), new string('#', 63)]);
        Assert.Equal("none", FindPath(new PathFinderFast(far), new(0, 0), new(0, 63)));
        Assert.NotEqual("none", FindPath(new PathFinderFast(far) { SearchLimit = int.MaxValue }, new(0, 0), new(0, 63)));
    }

    [Fact]
    public void Grid_of_another_size_than_a_power_of_two_is_rejected()
    {
        Assert.Equal("Invalid Grid, size in X and Y must be power of 2",
            Assert.Throws<ArgumentException>(() => new PathFinderFast(new byte[100, 128])).Message);
    }
}
