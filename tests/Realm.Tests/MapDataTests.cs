using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Tests;

public sealed class MapDataTests
{
    [Theory]
    [InlineData(2, 1, 20, 1)]
    [InlineData(4, 3, 20, 4)] // round the end of the wall
    [InlineData(4, 3, 4, 4)]
    [InlineData(4, 3, 3, 0)] // too long
    [InlineData(3, 3, 20, 0)] // into the wall
    public void Path_leads_around_walls(int x, int y, int maxLength, int steps)
    {
        var map = new MapData(1, ["#######", "#..#..#", "#..#..#", "#.....#", "#######"]);
        var from = y == 1 ? (1, 1) : (2, 3);
        var to = (x, y);
        var path = map.FindPath(from, to, maxLength);
        Assert.Equal(steps, path.Count);
        Assert.True(steps == 0 || path[^1] == to && path.TrueForAll(cell => map.IsWalkable(cell.X, cell.Y)));
    }

    /// <summary>Clients would move a monster that was sent into a rock to the ground behind it, even across a river.</summary>
    [Theory]
    [InlineData(5, 5, 2)]
    [InlineData(4, 4, 2)]
    [InlineData(2, 2, 1)] // the rock lies at 2, 2
    [InlineData(1, 0, 0)]
    public void Last_cell_on_a_line_lies_before_a_rock(int maxLength, int x, int y) =>
        Assert.Equal(x == 0 ? null : (x, y),
            new MapData(1, ["......", "......", "......", "..#...", "......", "......"]).LastCellOnLine((1, 1), (5, 2),
                place => place.Cell.X <= maxLength));

    /// <summary>Regression: a boss at exactly the same position knocked the hero back to the corner of the map.</summary>
    [Fact]
    public void Knockback_without_a_direction_does_not_move_the_hero()
    {
        var map = new MapData(1, ["....", "....", "....", "...."]);
        var position = Position.CellCenter(2, 2);
        Assert.Equal(position, Combat.LastFreeOnLine(map, position, position, 300));
    }
}
