using Xunit;

namespace Dawnmere.Game.Tests;

public class PathFinderTests
{
    /// <summary>Rows from the south up; # is blocked.</summary>
    private static byte[,] Grid(int size, params string[] rows)
    {
        var grid = new byte[size, size];
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                grid[x, y] = (byte)(y < rows.Length && x < rows[y].Length && rows[y][x] == '#' ? 0 : 1);
        return grid;
    }

    private static string Way(PathFinderFast finder, Point from, Point to) =>
        finder.FindPath(from, to) is { } way ? string.Join(' ', way.Select(node => $"{node.X},{node.Y}")) : "none";

    [Theory]
    [InlineData(3, 3, 3, 3, "3,3")]
    [InlineData(0, 7, 7, 7, "0,7 7,7")]
    // The corner between two blocked cells is no wall.
    [InlineData(0, 0, 1, 1, "0,0 1,1")]
    [InlineData(4, 4, 2, 5, "none")]
    public void A_way_names_its_corners(int x, int y, int toX, int toY, string way)
    {
        var grid = Grid(8, ".#......", "#.......", "........", "...###..", "...#.#..", "..#####.");
        Assert.Equal(way, Way(new PathFinderFast(grid) { ReopenCloseNodes = true }, new(x, y), new(toX, toY)));
    }

    [Fact]
    public void Without_corners_every_cell_is_told_from_the_end()
    {
        var grid = Grid(4, "....", "###.", "....");
        var finder = new PathFinderFast(grid) { Diagonals = false, IsDoFloyd = false };
        Assert.Equal("0,2 1,2 2,2 3,2 3,1 3,0 2,0 1,0 0,0", Way(finder, new(0, 0), new(0, 2)));
        // Steps cost 2, turns 2 more; the start counts as entered from above or below.
        Assert.Equal(2 * 8 + 2 * 3, finder.FindPath(new Point(0, 0), new Point(0, 2))![0].G);
    }

    [Fact]
    public void A_search_ends_at_its_limit()
    {
        var grid = Grid(64);
        grid[63, 63] = 0;
        Assert.Equal("none", Way(new PathFinderFast(grid), new(0, 0), new(63, 63)));
        // Beyond the edge lies nothing, and not the next column.
        Assert.Equal("none", Way(new PathFinderFast(grid), new(0, 0), new(0, 65)));
        Assert.Equal("none", Way(new PathFinderFast(grid), new(0, -1), new(0, 0)));
        var far = Grid(64, [.. Enumerable.Repeat(new string('.', 64), 62), new string('#', 63)]);
        Assert.Equal("none", Way(new PathFinderFast(far), new(0, 0), new(0, 63)));
        Assert.NotEqual("none", Way(new PathFinderFast(far) { SearchLimit = int.MaxValue }, new(0, 0), new(0, 63)));
    }

    [Fact]
    public void Grids_have_sizes_of_a_power_of_two()
    {
        Assert.Equal("Invalid Grid, size in X and Y must be power of 2", Assert.Throws<ArgumentException>(() => new PathFinderFast(new byte[100, 128])).Message);
    }
}
