using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Routes over several maps: search, legs, gates and arrival.</summary>
public sealed class RouteTests : MapTestBase
{
    private static readonly string Wall = string.Join('|', Enumerable.Repeat("......#", 16));

    private static void AddGates(int map, params (int To, int X, int ToX, int Key, string Tip, int Area)[] gates) =>
        Global.Data.MapTeleportsDict[map] = new MapTeleports
        {
            MapID = map,
            TeleportsList = [.. gates.Select(static gate => new TeleportItem(gate.To, Cell(gate.X, 1), gate.Tip,
            gate.Key) { ToMapPos = Cell(gate.ToX, 1), Area = gate.Area })],
        };

    private static string Describe(IEnumerable<RoadItem>? route) =>
        string.Join(' ', (route ?? []).Select(static leg => $"{leg.MapID}:{leg.ToPos.X / 100}:{leg.TeleportKey}"));

    [Theory]
    [InlineData(1, 4, "1:4:0")]
    // The destination lies behind the wall. A pair of gates within the map leads there.
    [InlineData(1, 9, "1:3:12 1:9:-1")]
    [InlineData(3, 5, "1:2:10 2:6:21 3:5:-1")]
    [InlineData(9, 5, "")]
    public void Route_over_several_maps_leads_from_gate_to_gate(int map, int x, string legs)
    {
        LoadMap(1, 1, Wall.Split('|'));
        Leader.Level = 5;
        AddGates(1, (2, 2, 1, 10, "", 0), (1, 3, 8, 12, "wall", 0), (1, 8, 3, 13, "wall", 1));
        AddGates(2, (1, 1, 2, 20, "", 0), (3, 6, 1, 21, "", 0));
        AddGates(3, (2, 1, 6, 30, "", 0));
        Assert.Equal(legs, Describe(Global.FindAutoRoadItems(map, Cell(x, 1))));
        Assert.Equal(legs, Describe(Scene.FindAutoRoadItems(map, Scene.FindPosArea(map, Cell(x, 1)), Cell(x, 1), 0)));
    }

    /// <summary>Map 2 is only for levels 5 to 9.</summary>
    [Theory]
    [InlineData(5, "1:2:10 2:6:21 5:5:-1")]
    [InlineData(99, "1:3:11 3:2:30 4:2:40 5:5:-1")]
    public void Route_takes_few_gates_and_avoids_closed_maps(int level, string legs)
    {
        LoadMap(1, 1, []);
        AddGates(1, (3, 3, 1, 11, "", 0), (2, 2, 1, 10, "", 0));
        AddGates(2, (5, 6, 1, 21, "", 0));
        AddGates(3, (4, 2, 1, 30, "", 0));
        AddGates(4, (5, 2, 1, 40, "", 0));
        Leader.Level = level;
        Assert.Equal(legs, Describe(Global.FindAutoRoadItems(5, Cell(5, 1))));
    }

    /// <summary>Three walls divide the map. A gate behind the last wall also leads to the destination.</summary>
    [Fact]
    public void Route_within_a_map_takes_few_gates()
    {
        LoadMap(1, 1, [.. Enumerable.Repeat("....#...#...#...", 16)]);
        AddGates(1, (1, 14, 10, 14, "", 0), (1, 10, 14, 15, "", 0), (1, 3, 6, 12, "", 0), (1, 7, 9, 16, "", 0));
        Assert.Equal("1:3:12 1:7:16 1:11:-1", Describe(Global.FindAutoRoadItems(1, Cell(11, 1))));
    }

    [Fact]
    public void Route_to_an_unreachable_map_with_many_gates_is_empty()
    {
        LoadMap(1, 1, []);
        for (var map = 1; map <= 30; map++)
            AddGates(map, [.. Enumerable.Range(1, 30).Where(other => other != map).Select(other => (other, 1, 1, other, "", 0))]);
        AddGates(40, (41, 1, 1, 40, "", 0));
        AddGates(41, (40, 1, 1, 41, "", 0));
        Assert.Empty(Scene.FindAutoRoadItems(41, 0, Cell(1, 1), 0));
    }

    [Fact]
    public void Route_at_its_end_runs_its_arrival_action()
    {
        LoadMap(1, 1, []);
        var arrivals = 0;
        UIEventCenter.Instance.RegisterObserver(EventType.AutoFindRoadComplete, _ => arrivals++);
        Assert.True(Scene.AutoFindRoad(1, 1080, 180, 0, ExtActionTypes.EXACTION_Event, 0));
        Assert.Equal("1:10:0", Describe(Global.Data.AutoRoadItemsList));
        Assert.True(Scene.ProcessAutoFindRoad());
        RunMovements(0.5);
        Assert.False(Scene.ProcessAutoFindRoad());
        Assert.Equal(0, arrivals);
        RunMovements(2);
        Scene.ProcessAutoFindRoad();
        Assert.Equal((1, null, Cell(10, 1)), (arrivals, Global.Data.AutoRoadItemsList, LeaderSprite.Coordinate));
        Assert.False(Scene.CancelAutoFindRoad(true));
        UIEventCenter.Instance.ClearObservers();
    }

    [Fact]
    public void Gates_on_a_route_open_only_if_they_belong_to_it()
    {
        LoadMap(1, 1, []);
        AddGates(1, (2, 5, 1, 10, "", 0), (3, 9, 1, 11, "", 0));
        Assert.True(Global.CanBeTransport(1, 10));
        Assert.True(Scene.AutoFindRoad(3, 150, 150, 0, ExtActionTypes.EXTACTION_NONE, 0));
        Assert.Equal([false, true, false],
            new[] { Global.CanBeTransport(1, 10), Global.CanBeTransport(1, 11), Global.CanBeTransport(3, 30) });
        // The leader's level is too high for map 2.
        Leader.Level = 99;
        Assert.False(Scene.AutoFindRoad(2, 150, 150, 0, ExtActionTypes.EXTACTION_NONE, 0));
    }

    /// <summary>The leader has come from another map. The server corrects his position several times at once.</summary>
    [Fact]
    public void Route_after_position_corrections_continues()
    {
        LoadMap(1, 1, []);
        (Global.Data.AutoRoadItemsList,
            Global.Data.CurrentAutoRoadIndex) = ([new RoadItem { MapID = 2 }, new RoadItem { MapID = 1, ToPos = Cell(9, 1) }], 1);
        for (var x = 2; x < 5; x++)
        {
            Scene.ServerChangePos(Leader.RoleID, 250, 150, 0);
            Scene.ServerChangePos(Leader.RoleID, x * 100 + 50, 150, 0);
            // The body arrives before the next check of the route.
            GameLoop.Step(0.5);
            Assert.True(Scene.ProcessAutoFindRoad());
        }
        RunMovements(2);
        Assert.Equal(Cell(9, 1), LeaderSprite.Coordinate);
    }

    /// <summary>The minimap also shows the land around the map. Regression: a click there stopped the leader and his auto-fight.</summary>
    [Theory]
    [InlineData(-850, 550, 0, 5)]
    [InlineData(550, 2450, 5, 15)]
    public void Route_beyond_the_map_ends_at_its_edge(int x, int y, int column, int row)
    {
        LoadMap(7, 7, []);
        Assert.True(Scene.AutoFindRoad(1, new Point(x, y), ArrivalAction.None));
        Assert.True(Scene.ProcessAutoFindRoad());
        RunMovements(5);
        Assert.Equal(Cell(column, row), LeaderSprite.Coordinate);
    }

    /// <summary>Regression: with a fast mount or a low frame rate the leader reached the NPC before the next check of the route, and did
    /// not stop beside it.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("........#")] // a wall beside the leader
    public void Route_to_an_npc_stops_beside_it(string row)
    {
        LoadMap(1, 1, [row, row, row]);
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 9, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(9, 1), new ArrivalAction(ExtActionTypes.EXTACTION_NPCDLG, 7)));
        Assert.True(Scene.ProcessAutoFindRoad());
        // After an interruption the leader still knows his destination.
        for (var interruption = 0; interruption < 3; interruption++)
        {
            StoryBoard.RemoveStoryBoard(LeaderSprite.RoleID);
            Global.Data.AutoTravel.RestartLeg();
            Assert.True(Scene.ProcessAutoFindRoad());
        }
        RunMovements(8);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(9, 1)), 200, 299);
    }

    /// <summary>Two players click the same quest at once. Each client decides alone, so the one with the higher role id must give
    /// way.</summary>
    [Theory]
    [InlineData(5, false, true)]
    [InlineData(8, false, false)]
    [InlineData(8, true, true)]
    public void Leader_stops_beside_another_player_at_the_npc(int friendID, bool isFriendThere, bool givesWay)
    {
        LoadMap(1, 7, []);
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 14, 7);
        var friend = AddSprite(GSpriteTypes.Other, friendID, 1, 7);
        Assert.True(Scene.AutoFindRoad(1, Cell(14, 7), new ArrivalAction(ExtActionTypes.EXTACTION_NPCDLG, 7)));
        Scene.ProcessAutoFindRoad();
        // The leader has started before he hears that his friend goes to the same place.
        Assert.True(Scene.LinearMove(friend, Cell(12, 7), GActions.Run));
        if (isFriendThere)
        {
            StoryBoard.RemoveStoryBoard(friendID);
            friend.Coordinate = Cell(12, 7);
            friend.Action = GActions.Stand;
        }
        for (var check = 0; check < 20 && Global.HasRoute; check++)
        {
            RunMovements(0.3);
            Scene.ProcessAutoFindRoad();
        }
        RunMovements(1);
        Assert.False(Global.HasRoute);
        Assert.Equal(givesWay, LeaderSprite.cy != Cell(1, 7).Y);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(14, 7)), 150, 300);
        if (givesWay) Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, friend.Coordinate), 90, 300);
    }

    /// <summary>Regression: other players stood in all places beside the NPC, and the leader walked on into the NPC.</summary>
    [Fact]
    public void Leader_never_stops_inside_an_npc()
    {
        const string wall = "################";
        LoadMap(1, 1, [wall, "", wall]);
        Global.CurrentMapData!.HoldRole = 0; // Players can pass each other.
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 12, 1);
        foreach (var x in new[] { 10, 11, 13, 14 }) AddSprite(GSpriteTypes.Other, 100 + x, x, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(12, 1), new ArrivalAction(ExtActionTypes.EXTACTION_NPCDLG, 7)));
        for (var check = 0; check < 40 && Global.HasRoute; check++)
        {
            Scene.ProcessAutoFindRoad();
            RunMovements(0.1);
        }
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(12, 1)), 90, 300);
    }

    /// <summary>Regression: the leader stood inside the first lamp of the story.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)] // just out of reach
    public void Route_to_a_lamp_stops_in_front_of_it(int x)
    {
        LoadMap(1, 1, ["", "", ""]);
        LeaderSprite.Coordinate = Cell(x, 1);
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 9, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(9, 1), new ArrivalAction(ExtActionTypes.EXTACTION_CAIJI, 7)));
        for (var interruption = 0; interruption < 3; interruption++)
        {
            StoryBoard.RemoveStoryBoard(LeaderSprite.RoleID);
            Global.Data.AutoTravel.RestartLeg();
            Assert.True(Scene.ProcessAutoFindRoad());
        }
        // The number of route checks makes no difference.
        for (var check = 0; check < 80; check++)
        {
            RunMovements(0.1);
            Scene.ProcessAutoFindRoad();
        }
        Assert.Equal((Cell(8, 1), false), (LeaderSprite.Coordinate, Global.HasRoute));
    }

    /// <summary>Regression: the leader stood inside the sixth lamp, because it was not loaded yet when he started.</summary>
    [Fact]
    public void Route_to_a_lamp_that_appears_on_the_way_stops_in_front_of_it()
    {
        LoadMap(1, 1, ["", "", ""]);
        LeaderSprite.Coordinate = Cell(1, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(9, 1), new ArrivalAction(ExtActionTypes.EXTACTION_CAIJI, 7)));
        Assert.True(Scene.ProcessAutoFindRoad());
        RunMovements(0.1);
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 9, 1);
        Assert.True(Scene.ProcessAutoFindRoad());
        RunMovements(0.1);
        Assert.False(Scene.ProcessAutoFindRoad());
        RunMovements(8);
        Assert.Equal(Cell(8, 1), LeaderSprite.Coordinate);
    }

    /// <summary>The leader only sees which cells are occupied when he comes near.</summary>
    [Fact]
    public void Follower_near_his_friend_avoids_occupied_cells()
    {
        LoadMap(1, 1, ["", "", ""]);
        AddSprite(GSpriteTypes.Other, 5, 9, 1);
        LeaderSprite.Coordinate = Cell(7, 1);
        Assert.True(Scene.StandsBeside(Cell(9, 1)));
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 7, 1);
        Assert.False(Scene.StandsBeside(Cell(9, 1)));
        LeaderSprite.Coordinate = Cell(3, 1);
        Assert.False(Scene.StandsBeside(Cell(9, 1)));
    }

    /// <summary>The destination is a notice board with a fence in front of it. The leader has come from another map.</summary>
    [Fact]
    public void Route_to_an_occupied_cell_ends_beside_it()
    {
        LoadMap(1, 1, [.. Enumerable.Repeat(".....#...#", 4)]);
        (Global.Data.AutoRoadItemsList,
            Global.Data.CurrentAutoRoadIndex) = ([new RoadItem { MapID = 2 }, new RoadItem { MapID = 1, ToPos = Cell(9, 1) }], 1);
        Assert.True(Scene.ProcessAutoFindRoad());
        RunMovements(5);
        Scene.ProcessAutoFindRoad();
        Assert.Equal((false, 1), (Global.HasRoute, Math.Abs(LeaderSprite.cx / 100 - 9)));
    }

    [Fact]
    public void Route_of_a_dead_leader_ends()
    {
        LoadMap(1, 1, []);
        var state = -1;
        Scene.AutoFindRoad(1, 1080, 180, 0, ExtActionTypes.EXTACTION_NONE, 0);
        Scene.AutoFindRoadDecoNotify = (_, e) => state = e.state;
        LeaderSprite.VLife = 0;
        Assert.False(Scene.ProcessAutoFindRoad());
        Assert.Equal((false, 1), (Global.HasRoute, state));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Blocked_route_runs_its_arrival_action_only_on_the_last_map(int map, bool isDone)
    {
        LoadMap(1, 1, []);
        Leader.Level = 5;
        AddGates(1, (2, 9, 1, 10, "", 0));
        AddGates(2, (1, 1, 9, 20, "", 0));
        var arrivals = 0;
        UIEventCenter.Instance.RegisterObserver(EventType.AutoFindRoadComplete, _ => arrivals++);
        Assert.True(Scene.AutoFindRoad(map, Cell(9, 1), 0, ExtActionTypes.EXACTION_Event, 0));
        // A wall appears on the leader's way.
        var ground = Global.CurrentMapData!.fixedObstruction!;
        for (var y = 0; y < ground.GetLength(1); y++) ground[GScene.CellOf(Cell(5, 1)).X, y] = 0;
        Scene.ProcessAutoFindRoad();
        Assert.Equal((isDone ? 1 : 0, false), (arrivals, Global.HasRoute));
        UIEventCenter.Instance.ClearObservers();
    }

    /// <summary>The player chose a lamp first, and then another destination without an action.</summary>
    [Theory]
    [InlineData(ExtActionTypes.EXTACTION_NONE, ExtActionTypes.EXTACTION_NONE)]
    [InlineData(ExtActionTypes.EXTACTION_NPCDLG, ExtActionTypes.EXTACTION_CAIJI)]
    public void Route_without_action_does_not_gather(ExtActionTypes wanted, ExtActionTypes done)
    {
        LoadMap(1, 1, []);
        ConfigNPCs.NPCVODict[Global.Data.TargetNpcID = 30] = new NPCInfoVO { ID = 30, GatherCondition = "1,2,3" };
        Scene.AutoFindRoad(1, 1080, 180, 0, wanted, 0);
        Scene.ProcessAutoFindRoad();
        Assert.Equal(done, LeaderSprite.ExtAction);
    }

    /// <summary>The gate to map 2 lies on the way, and needs a higher level.</summary>
    [Fact]
    public void Closed_gate_on_the_way_does_not_stop_the_leader()
    {
        LoadMap(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='2' TeleportType='0' Show='1' />");
        Scene.MapConversion += static (_, _) => { };
        Scene.AutoFindRoad(1, new Point(1080, 180), ArrivalAction.None);
        Scene.ProcessAutoFindRoad();
        RunMovements(3);
        Assert.Equal(Cell(10, 1), LeaderSprite.Coordinate);
    }

    /// <summary>The leader passes a gate on his way.</summary>
    [Theory]
    [InlineData(10, true, ExtActionTypes.EXTACTION_NONE, false)]
    [InlineData(6, true, ExtActionTypes.EXTACTION_NONE, true)]
    [InlineData(10, false, ExtActionTypes.EXACTION_Event, false)]
    [InlineData(10, false, ExtActionTypes.EXTACTION_NONE, true)] // the leader walks into the gate
    public void Gate_on_the_way_elsewhere_is_used_only_on_a_plain_walk(int x, bool byRoute, ExtActionTypes action, bool isTaken)
    {
        LoadMap(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        var isUsed = false;
        Scene.MapConversion += (_, _) => isUsed = true;
        if (!byRoute) Scene.LinearMove(LeaderSprite, Cell(x, 1), GActions.Run, action);
        else if (Scene.AutoFindRoad(1, Cell(x, 1), new ArrivalAction(action))) Scene.ProcessAutoFindRoad();
        RunMovements(3);
        Assert.Equal(isTaken, isUsed);
    }

    /// <param name="state">1 for the leader's own charge, 2 for a knockback, 0 for a correction by the server.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Forced_movement_into_a_gate_does_not_use_it(int state)
    {
        LoadMap(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        var isUsed = false;
        Scene.MapConversion += (_, _) => isUsed = true;
        LeaderSprite.AttackingSprite = AddSprite(GSpriteTypes.Monster, 9, 7, 5);
        if (state > 0) Scene.CMD_SPR_BUMPRespond(Leader.RoleID, 650, 150, 0, state, 0, 0.3f, 0);
        else Scene.ServerChangePos(Leader.RoleID, 650, 150, 0);
        for (var i = 0; i < 10; i++)
        {
            GameLoop.Step(0.05);
            LeaderSprite.OnFrameRender();
        }
        Scene.LinearMove(LeaderSprite, Cell(10, 1), GActions.Run);
        RunMovements(3);
        Assert.Equal((false, Cell(10, 1)), (isUsed, LeaderSprite.Coordinate));
    }

    [Theory]
    [InlineData("step", false)]
    [InlineData("click", true)]
    [InlineData("route", true)]
    public void Sidestep_into_a_gate_does_not_use_it(string movement, bool isTaken)
    {
        var isUsed = false;
        LoadMap(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        Scene.MapConversion += (_, _) => isUsed = true;
        Scene.Telegraphs.Add(new DecorationData
        {
            DecoID = 9100,
            MapCode = Scene.MapCode,
            PosX = 150,
            PosY = 150,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 60_000
        });
        if (movement == "step") Scene.LinearMove(LeaderSprite, Cell(7, 1), GActions.Run);
        else if (movement == "click") Scene.GoTo(LeaderSprite, Cell(7, 1));
        else if (Scene.AutoFindRoad(1, Cell(6, 1), ArrivalAction.None)) Scene.ProcessAutoFindRoad();
        RunMovements(3);
        Assert.Equal((isTaken, 11), (isUsed, Scene.LastTeleportKey));
    }

    /// <summary>The leg restarts after a reconnect or a knockback. The gate leads to another part of the same map.</summary>
    [Fact]
    public void Restarted_leg_is_repeated_until_its_gate_is_passed()
    {
        var route = new AutoTravel();
        route.Begin(ArrivalAction.None, [new RoadItem { MapID = 1 }, new RoadItem { MapID = 1 }, new RoadItem { MapID = 2 }]);
        var first = route.StartNextLeg(1);
        route.RestartLeg();
        Assert.Same(first, route.StartNextLeg(1));
        route.FinishLeg();
        Assert.NotSame(first, route.StartNextLeg(1));
        // The leader enters the gate at the moment when the route sends him back to it.
        route.RestartLeg();
        route.FinishLeg();
        Assert.Same(route.Goal, route.StartNextLeg(2));
    }

    /// <summary>The leader starts on the first gate, which needs a quest that he does not have. He walks into the second one, and stays
    /// on it.</summary>
    [Fact]
    public void Gate_below_the_leader_is_used_only_on_request()
    {
        LoadMap(1, 1, [],
            "<Teleport Code='1' Key='11' X='150' Y='150' Radius='300' To='9' TeleportType='1' Show='1' />"
            + "<Teleport Code='1' Key='12' X='950' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        AddGates(1, (3, 9, 1, 12, "", 0));
        var uses = 0;
        Scene.MapConversion += (_, _) => uses++;
        Scene.LinearMove(LeaderSprite, Cell(9, 1), GActions.Run);
        RunMovements(3);
        Assert.Equal((1, 12), (uses, Scene.LastTeleportKey));
        Scene.LinearMove(LeaderSprite, Cell(10, 1), GActions.Run);
        RunMovements(1);
        Assert.Equal((Cell(10, 1), 1), (LeaderSprite.Coordinate, uses));
        Assert.True(Scene.AutoFindRoad(3, Cell(1, 1), ArrivalAction.None));
        Scene.ProcessAutoFindRoad();
        Assert.Equal((2, true), (uses, Global.HasRoute));
    }

    [Fact]
    public void Following_the_same_player_again_starts_no_second_route()
    {
        LoadMap(1, 1, []);
        AddSprite(GSpriteTypes.Other, 5, 9, 1);
        Scene.StartFollowTarget(5, 1, 950, 150);
        Assert.Equal(ExtActionTypes.EXACTION_FOLLOW, Global.Data.AutoRoadExtActionType);
        Global.Data.AutoRoadItemsList = null;
        Scene.StartFollowTarget(5, 1, 950, 150);
        Assert.Null(Global.Data.AutoRoadItemsList);
        Scene.StopFollowTarget();
        Scene.StartFollowTarget(5, 1, 950, 150);
        Assert.NotNull(Global.Data.AutoRoadItemsList);
    }

    /// <summary>The followed player moves on. Regression: the leader ran in place until the next check of the route.</summary>
    [Fact]
    public void Follower_of_a_moving_player_runs_on()
    {
        LoadMap(1, 1, []);
        Scene.StartFollowTarget(5, 1, 950, 150);
        RunMovements(0.3);
        var here = LeaderSprite.Coordinate;
        Scene.StartFollowTarget(5, 1, 1250, 150);
        RunMovements(0.1);
        Assert.NotEqual(here, LeaderSprite.Coordinate);
    }

    /// <summary>Regression: the leader ran to the place of the last click first, and turned there.</summary>
    [Fact]
    public void New_route_replaces_the_current_walk()
    {
        LoadMap(1, 1, []);
        LeaderSprite.Coordinate = Cell(6, 1);
        Scene.LinearMove(LeaderSprite, Cell(12, 1), GActions.Run);
        RunMovements(0.3);
        var here = LeaderSprite.Coordinate;
        Assert.True(Scene.AutoFindRoad(1, Cell(1, 1), ArrivalAction.None));
        Scene.ProcessAutoFindRoad();
        RunMovements(0.3);
        Assert.True(LeaderSprite.cx < here.X);
    }

    /// <summary>The followed player runs diagonally. Regression: each check of the route found another place beside him, 70 cm to the left
    /// and to the right in turns.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(100)]
    [InlineData(160)]
    [InlineData(0)]
    public void Follower_of_a_running_player_keeps_a_straight_line(int offset)
    {
        LoadMap(1, 3, []);
        var friend = AddSprite(GSpriteTypes.Other, 5, 4, 3);
        var x = 362.0 - offset * 0.7;
        var y = 562 + offset * 0.7;
        var offsets = new List<double>();
        for (var step = 0; step < 40; step++)
        {
            friend.Coordinate = new Point((int)(x += 21.2), (int)(y += 21.2));
            friend.MoveOnGrid();
            if (step == 0) Scene.StartFollowTarget(5, 1, friend.cx, friend.cy);
            else if (step % 4 == 0) Scene.ReStartFollowTarget(5, 1, friend.cx, friend.cy);
            Scene.ProcessAutoFindRoad();
            RunMovements(0.05);
            if (step > 11) offsets.Add((LeaderSprite.cy - y - (LeaderSprite.cx - x)) * 0.7);
        }
        Assert.InRange(offsets.Max() - offsets.Min(), 0, 20);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, friend.Coordinate), 200, 450);
    }
}
