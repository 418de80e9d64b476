using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Routes over several maps: how they are planned, walked and ended.</summary>
public sealed class RoadTests : MapStage
{
    private static readonly string Wall = string.Join('|', Enumerable.Repeat("......#", 16));

    private static void Gates(int map, params (int To, int X, int ToX, int Key, string Tip, int Area)[] gates) => Global.Data.MapTeleportsDict[map] = new MapTeleports
    {
        MapID = map,
        TeleportsList = [.. gates.Select(static gate => new TeleportItem(gate.To, Cell(gate.X, 1), gate.Tip, gate.Key) { ToMapPos = Cell(gate.ToX, 1), Area = gate.Area })],
    };

    private static string Legs(IEnumerable<RoadItem>? road) =>
        string.Join(' ', (road ?? []).Select(static leg => $"{leg.MapID}:{leg.ToPos.X / 100}:{leg.TeleportKey}"));

    [Theory]
    [InlineData(1, 4, "1:4:0")]
    // Behind the wall, through the pair of gates within the map.
    [InlineData(1, 9, "1:3:12 1:9:-1")]
    [InlineData(3, 5, "1:2:10 2:6:21 3:5:-1")]
    [InlineData(9, 5, "")]
    public void Roads_lead_from_gate_to_gate(int map, int x, string legs)
    {
        Draw(1, 1, Wall.Split('|'));
        Leader.Level = 5;
        Gates(1, (2, 2, 1, 10, "", 0), (1, 3, 8, 12, "wall", 0), (1, 8, 3, 13, "wall", 1));
        Gates(2, (1, 1, 2, 20, "", 0), (3, 6, 1, 21, "", 0));
        Gates(3, (2, 1, 6, 30, "", 0));
        Assert.Equal(legs, Legs(Global.FindAutoRoadItems(map, Cell(x, 1))));
        Assert.Equal(legs, Legs(Scene.FindAutoRoadItems(map, Scene.FindPosArea(map, Cell(x, 1)), Cell(x, 1), 0)));
    }

    /// <summary>The second map is for the levels 5 to 9.</summary>
    [Theory]
    [InlineData(5, "1:2:10 2:6:21 5:5:-1")]
    [InlineData(99, "1:3:11 3:2:30 4:2:40 5:5:-1")]
    public void Roads_take_few_gates_and_pass_no_closed_map(int level, string legs)
    {
        Draw(1, 1, []);
        Gates(1, (3, 3, 1, 11, "", 0), (2, 2, 1, 10, "", 0));
        Gates(2, (5, 6, 1, 21, "", 0));
        Gates(3, (4, 2, 1, 30, "", 0));
        Gates(4, (5, 2, 1, 40, "", 0));
        Leader.Level = level;
        Assert.Equal(legs, Legs(Global.FindAutoRoadItems(5, Cell(5, 1))));
    }

    /// <summary>Three walls part the map; a gate from behind the last one leads to the goal too.</summary>
    [Fact]
    public void Within_a_map_roads_take_few_gates()
    {
        Draw(1, 1, [.. Enumerable.Repeat("....#...#...#...", 16)]);
        Gates(1, (1, 14, 10, 14, "", 0), (1, 10, 14, 15, "", 0), (1, 3, 6, 12, "", 0), (1, 7, 9, 16, "", 0));
        Assert.Equal("1:3:12 1:7:16 1:11:-1", Legs(Global.FindAutoRoadItems(1, Cell(11, 1))));
    }

    [Fact]
    public void A_goal_without_a_way_is_known_at_once_however_many_gates_there_are()
    {
        Draw(1, 1, []);
        for (var map = 1; map <= 30; map++)
            Gates(map, [.. Enumerable.Range(1, 30).Where(other => other != map).Select(other => (other, 1, 1, other, "", 0))]);
        Gates(40, (41, 1, 1, 40, "", 0));
        Gates(41, (40, 1, 1, 41, "", 0));
        Assert.Empty(Scene.FindAutoRoadItems(41, 0, Cell(1, 1), 0));
    }

    [Fact]
    public void A_route_is_walked_and_ends_with_what_it_was_for()
    {
        Draw(1, 1, []);
        var ends = 0;
        UIEventCenter.Instance.RegisterObserver(EventType.AutoFindRoadComplete, _ => ends++);
        Assert.True(Scene.AutoFindRoad(1, 1080, 180, 0, ExtActionTypes.EXACTION_Event, 0));
        Assert.Equal("1:10:0", Legs(Global.Data.AutoRoadItemsList));
        Assert.True(Scene.ProcessAutoFindRoad());
        Pass(0.5);
        Assert.False(Scene.ProcessAutoFindRoad());
        Assert.Equal(0, ends);
        Pass(2);
        Scene.ProcessAutoFindRoad();
        Assert.Equal((1, null, Cell(10, 1)), (ends, Global.Data.AutoRoadItemsList, Hero.Coordinate));
        Assert.False(Scene.CancelAutoFindRoad(true));
        UIEventCenter.Instance.ClearObservers();
    }

    [Fact]
    public void On_a_route_only_its_own_gates_open()
    {
        Draw(1, 1, []);
        Gates(1, (2, 5, 1, 10, "", 0), (3, 9, 1, 11, "", 0));
        Assert.True(Global.CanBeTransport(1, 10));
        Assert.True(Scene.AutoFindRoad(3, 150, 150, 0, ExtActionTypes.EXTACTION_NONE, 0));
        Assert.Equal([false, true, true], new[] { Global.CanBeTransport(1, 10), Global.CanBeTransport(1, 11), Global.CanBeTransport(3, 30) });
        // The second map takes no such level.
        Leader.Level = 99;
        Assert.False(Scene.AutoFindRoad(2, 150, 150, 0, ExtActionTypes.EXTACTION_NONE, 0));
    }

    [Fact]
    public void Whom_the_leader_follows_is_not_set_out_for_twice()
    {
        Draw(1, 1, []);
        Put(GSpriteTypes.Other, 5, 9, 1);
        Scene.StartFollowTarget(5, 1, 950, 150);
        Assert.Equal(ExtActionTypes.EXACTION_FOLLOW, Global.Data.AutoRoadExtActionType);
        Global.Data.AutoRoadItemsList = null;
        Scene.StartFollowTarget(5, 1, 950, 150);
        Assert.Null(Global.Data.AutoRoadItemsList);
        Scene.StopFollowTarget();
        Scene.StartFollowTarget(5, 1, 950, 150);
        Assert.NotNull(Global.Data.AutoRoadItemsList);
    }
}
