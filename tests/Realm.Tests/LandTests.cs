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
    public void TheWayLeadsRoundWalls(int x, int y, int most, int steps)
    {
        var land = new MapData(1, ["#######", "#..#..#", "#..#..#", "#.....#", "#######"]);
        var from = y == 1 ? (1, 1) : (2, 3);
        var to = (x, y);
        var way = land.FindPath(from, to, most);
        Assert.Equal(steps, way.Count);
        Assert.True(steps == 0 || way[^1] == to && way.TrueForAll(cell => land.IsWalkable(cell.X, cell.Y)));
    }

    /// <summary>Clients would lead a monster that was sent into the rock beside its way to the ground behind that, over a river if need be.</summary>
    [Theory]
    [InlineData(5, 5, 2)]
    [InlineData(4, 4, 2)]
    [InlineData(2, 2, 1)] // the rock lies at 2, 2
    [InlineData(1, 0, 0)]
    public void WhoStopsOnHisWayStopsOnIt(int most, int x, int y) =>
        Assert.Equal(x == 0 ? null : (x, y), new MapData(1, ["......", "......", "......", "..#...", "......", "......"]).LastCellOnLine((1, 1), (5, 2), place => place.Cell.X <= most));

    /// <summary>A boss on his very place threw him to the corner of the land.</summary>
    [Fact]
    public void WhoIsThrownFromWhereHeStandsStaysThere()
    {
        var land = new MapData(1, ["....", "....", "....", "...."]);
        var here = Position.CellCenter(2, 2);
        Assert.Equal(here, Combat.LastFreeOnLine(land, here, here, 300));
    }
}
