using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Tests;

public sealed class LandTests
{
    [Theory]
    [InlineData(2, 1, 20, 1)]
    [InlineData(4, 3, 20, 4)] // round the end of the wall
    [InlineData(4, 3, 4, 4)]
    [InlineData(4, 3, 3, 0)] // too long
    [InlineData(3, 3, 20, 0)] // into the wall
    public void TheWayLeadsRoundWalls(int x, int y, int maxLength, int steps)
    {
        var map = new MapData(1, ["#######", "#..#..#", "#..#..#", "#.....#", "#######"]);
        var from = y == 1 ? (1, 1) : (2, 3);
        var to = (x, y);
        var path = map.FindPath(from, to, maxLength);
        Assert.Equal(steps, path.Count);
        Assert.True(steps == 0 || path[^1] == to && path.TrueForAll(cell => map.IsWalkable(cell.X, cell.Y)));
    }

    /// <summary>Clients would lead a monster that was sent into the rock beside its way to the ground behind that, over a river if need be.</summary>
    [Theory]
    [InlineData(5, 5, 2)]
    [InlineData(4, 4, 2)]
    [InlineData(2, 2, 1)] // the rock lies at 2, 2
    [InlineData(1, 0, 0)]
    public void WhoStopsOnHisWayStopsOnIt(int maxLength, int x, int y) =>
        Assert.Equal(x == 0 ? null : (x, y), new MapData(1, ["......", "......", "......", "..#...", "......", "......"]).LastCellOnLine((1, 1), (5, 2), place => place.Cell.X <= maxLength));

    /// <summary>A boss on his very place threw him to the corner of the land.</summary>
    [Fact]
    public void WhoIsThrownFromWhereHeStandsStaysThere()
    {
        var map = new MapData(1, ["....", "....", "....", "...."]);
        var here = Position.CellCenter(2, 2);
        Assert.Equal(here, Combat.LastFreeOnLine(map, here, here, 300));
    }
}
