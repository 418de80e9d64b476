using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Routes over several maps: how they are planned, walked and ended.</summary>
public sealed class RouteTests : MapStage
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
        Assert.Equal([false, true, false], new[] { Global.CanBeTransport(1, 10), Global.CanBeTransport(1, 11), Global.CanBeTransport(3, 30) });
        // The second map takes no such level.
        Leader.Level = 99;
        Assert.False(Scene.AutoFindRoad(2, 150, 150, 0, ExtActionTypes.EXTACTION_NONE, 0));
    }

    /// <summary>He has come from another map, and a lag brings several corrections at once.</summary>
    [Fact]
    public void Whoever_is_put_right_goes_on()
    {
        Draw(1, 1, []);
        (Global.Data.AutoRoadItemsList, Global.Data.CurrentAutoRoadIndex) = ([new RoadItem { MapID = 2 }, new RoadItem { MapID = 1, ToPos = Cell(9, 1) }], 1);
        for (var x = 2; x < 5; x++)
        {
            Scene.ServerChangePos(Leader.RoleID, 250, 150, 0);
            Scene.ServerChangePos(Leader.RoleID, x * 100 + 50, 150, 0);
            // His body gets there first.
            GameLoop.Step(0.5);
            Assert.True(Scene.ProcessAutoFindRoad());
        }
        Pass(2);
        Assert.Equal(Cell(9, 1), Hero.Coordinate);
    }

    /// <summary>The small map shows the country around, too. There the hero stopped, and fought by himself no more.</summary>
    [Theory]
    [InlineData(-850, 550, 0, 5)]
    [InlineData(550, 2450, 5, 15)]
    public void Whoever_points_beyond_the_land_gets_to_its_edge(int x, int y, int column, int row)
    {
        Draw(7, 7, []);
        Assert.True(Scene.AutoFindRoad(1, new Point(x, y), ArrivalAction.None));
        Assert.True(Scene.ProcessAutoFindRoad());
        Pass(5);
        Assert.Equal(Cell(column, row), Hero.Coordinate);
    }

    /// <summary>A fast mount, or a machine that stutters: he was there before the next look at his way.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("........#")] // a wall beside him
    public void Nobody_rides_into_whom_he_wants_to_speak_to(string row)
    {
        Draw(1, 1, [row, row, row]);
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 9, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(9, 1), new ArrivalAction(ExtActionTypes.EXTACTION_NPCDLG, 7)));
        Assert.True(Scene.ProcessAutoFindRoad());
        // Whoever is stopped on the way still knows where he wants to go.
        for (var blow = 0; blow < 3; blow++)
        {
            StoryBoard.RemoveStoryBoard(Hero.RoleID);
            Global.Data.AutoTravel.RestartLeg();
            Assert.True(Scene.ProcessAutoFindRoad());
        }
        Pass(8);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, Cell(9, 1)), 200, 299);
    }

    /// <summary>He stood in the foot of the first lamp that his story sends him to.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)] // just out of reach
    public void Whoever_is_sent_to_a_lamp_kneels_before_it(int x)
    {
        Draw(1, 1, ["", "", ""]);
        Hero.Coordinate = Cell(x, 1);
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 9, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(9, 1), new ArrivalAction(ExtActionTypes.EXTACTION_CAIJI, 7)));
        for (var blow = 0; blow < 3; blow++)
        {
            StoryBoard.RemoveStoryBoard(Hero.RoleID);
            Global.Data.AutoTravel.RestartLeg();
            Assert.True(Scene.ProcessAutoFindRoad());
        }
        // However often he looks at his way.
        for (var look = 0; look < 80; look++)
        {
            Pass(0.1);
            Scene.ProcessAutoFindRoad();
        }
        Assert.Equal((Cell(8, 1), false), (Hero.Coordinate, Global.HasRoute));
    }

    /// <summary>He stood in the sixth lamp: it was too far away to be seen when he set out.</summary>
    [Fact]
    public void Nor_does_he_stand_in_one_that_comes_into_sight_on_the_way()
    {
        Draw(1, 1, ["", "", ""]);
        Hero.Coordinate = Cell(1, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(9, 1), new ArrivalAction(ExtActionTypes.EXTACTION_CAIJI, 7)));
        Assert.True(Scene.ProcessAutoFindRoad());
        Pass(0.1);
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 9, 1);
        Assert.True(Scene.ProcessAutoFindRoad());
        Pass(0.1);
        Assert.False(Scene.ProcessAutoFindRoad());
        Pass(8);
        Assert.Equal(Cell(8, 1), Hero.Coordinate);
    }

    /// <summary>Villagers and others come into sight only on the way.</summary>
    [Fact]
    public void Whoever_has_come_to_a_friend_stands_in_nobody_else()
    {
        Draw(1, 1, ["", "", ""]);
        Put(GSpriteTypes.Other, 5, 9, 1);
        Hero.Coordinate = Cell(7, 1);
        Assert.True(Scene.StandsBeside(Cell(9, 1)));
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 7, 1);
        Assert.False(Scene.StandsBeside(Cell(9, 1)));
        Hero.Coordinate = Cell(3, 1);
        Assert.False(Scene.StandsBeside(Cell(9, 1)));
    }

    /// <summary>A notice board in the next land, with a fence between him and it.</summary>
    [Fact]
    public void A_goal_on_which_something_stands_is_walked_up_to_from_afar_too()
    {
        Draw(1, 1, [.. Enumerable.Repeat(".....#...#", 4)]);
        (Global.Data.AutoRoadItemsList, Global.Data.CurrentAutoRoadIndex) = ([new RoadItem { MapID = 2 }, new RoadItem { MapID = 1, ToPos = Cell(9, 1) }], 1);
        Assert.True(Scene.ProcessAutoFindRoad());
        Pass(5);
        Scene.ProcessAutoFindRoad();
        Assert.Equal((false, 1), (Global.HasRoute, Math.Abs(Hero.cx / 100 - 9)));
    }

    [Fact]
    public void Whoever_falls_on_his_way_is_seen_to_be_there_no_more()
    {
        Draw(1, 1, []);
        var state = -1;
        Scene.AutoFindRoad(1, 1080, 180, 0, ExtActionTypes.EXTACTION_NONE, 0);
        Scene.AutoFindRoadDecoNotify = (_, e) => state = e.state;
        Hero.VLife = 0;
        Assert.False(Scene.ProcessAutoFindRoad());
        Assert.Equal((false, 1), (Global.HasRoute, state));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Whoever_cannot_set_out_does_only_what_he_is_there_for(int map, bool isDone)
    {
        Draw(1, 1, []);
        Leader.Level = 5;
        Gates(1, (2, 9, 1, 10, "", 0));
        Gates(2, (1, 1, 9, 20, "", 0));
        var ends = 0;
        UIEventCenter.Instance.RegisterObserver(EventType.AutoFindRoadComplete, _ => ends++);
        Assert.True(Scene.AutoFindRoad(map, Cell(9, 1), 0, ExtActionTypes.EXACTION_Event, 0));
        // A wall rises on his way.
        var ground = Global.CurrentMapData!.fixedObstruction!;
        for (var y = 0; y < ground.GetLength(1); y++) ground[GScene.CellOf(Cell(5, 1)).X, y] = 0;
        Scene.ProcessAutoFindRoad();
        Assert.Equal((isDone ? 1 : 0, false), (ends, Global.HasRoute));
        UIEventCenter.Instance.ClearObservers();
    }

    /// <summary>The lamp was meant before; then the player has thought better of it.</summary>
    [Theory]
    [InlineData(ExtActionTypes.EXTACTION_NONE, ExtActionTypes.EXTACTION_NONE)]
    [InlineData(ExtActionTypes.EXTACTION_NPCDLG, ExtActionTypes.EXTACTION_CAIJI)]
    public void Only_a_route_for_something_gathers(ExtActionTypes wanted, ExtActionTypes done)
    {
        Draw(1, 1, []);
        ConfigNPCs.NPCVODict[Global.Data.TargetNpcID = 30] = new NPCInfoVO { ID = 30, GatherCondition = "1,2,3" };
        Scene.AutoFindRoad(1, 1080, 180, 0, wanted, 0);
        Scene.ProcessAutoFindRoad();
        Assert.Equal(done, Hero.ExtAction);
    }

    /// <summary>The second map is for higher levels; its gate lies on the way.</summary>
    [Fact]
    public void A_closed_gate_stops_nobody_who_passes_by()
    {
        Draw(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='2' TeleportType='0' Show='1' />");
        Scene.MapConversion += static (_, _) => { };
        Scene.AutoFindRoad(1, new Point(1080, 180), ArrivalAction.None);
        Scene.ProcessAutoFindRoad();
        Pass(3);
        Assert.Equal(Cell(10, 1), Hero.Coordinate);
    }

    /// <summary>The well lies between him and the lamp beside it.</summary>
    [Theory]
    [InlineData(10, true, ExtActionTypes.EXTACTION_NONE, false)]
    [InlineData(6, true, ExtActionTypes.EXTACTION_NONE, true)]
    [InlineData(10, false, ExtActionTypes.EXACTION_Event, false)]
    [InlineData(10, false, ExtActionTypes.EXTACTION_NONE, true)] // he walks into it
    public void A_gate_takes_only_those_who_go_there(int x, bool byRoute, ExtActionTypes action, bool isTaken)
    {
        Draw(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        var taken = false;
        Scene.MapConversion += (_, _) => taken = true;
        if (!byRoute) Scene.LinearMove(Hero, Cell(x, 1), GActions.Run, action);
        else if (Scene.AutoFindRoad(1, Cell(x, 1), new ArrivalAction(action))) Scene.ProcessAutoFindRoad();
        Pass(3);
        Assert.Equal(isTaken, taken);
    }

    /// <param name="state">1 for his own charge at a foe, 2 for a blow, 0 for the server's word.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Nobody_is_thrown_or_charges_through_a_gate(int state)
    {
        Draw(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        var taken = false;
        Scene.MapConversion += (_, _) => taken = true;
        Hero.AttackingSprite = Put(GSpriteTypes.Monster, 9, 7, 5);
        if (state > 0) Scene.CMD_SPR_BUMPRespond(Leader.RoleID, 650, 150, 0, state, 0, 0.3f, 0);
        else Scene.ServerChangePos(Leader.RoleID, 650, 150, 0);
        for (var i = 0; i < 10; i++)
        {
            GameLoop.Step(0.05);
            Hero.OnFrameRender();
        }
        Scene.LinearMove(Hero, Cell(10, 1), GActions.Run);
        Pass(3);
        Assert.Equal((false, Cell(10, 1)), (taken, Hero.Coordinate));
    }

    [Theory]
    [InlineData("step", false)]
    [InlineData("click", true)]
    [InlineData("route", true)]
    public void Nobody_steps_out_of_a_blows_way_through_a_gate_that_he_does_not_mean(string how, bool isTaken)
    {
        var taken = false;
        Draw(1, 1, [], "<Teleport Code='1' Key='11' X='650' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        Scene.MapConversion += (_, _) => taken = true;
        Scene.Telegraphs.Add(new DecorationData { DecoID = 9100, MapCode = Scene.MapCode, PosX = 150, PosY = 150, StartTicks = Global.GetCorrectLocalTime(), MaxLiveTicks = 60_000 });
        if (how == "step") Scene.LinearMove(Hero, Cell(7, 1), GActions.Run);
        else if (how == "click") Scene.GoTo(Hero, Cell(7, 1));
        else if (Scene.AutoFindRoad(1, Cell(6, 1), ArrivalAction.None)) Scene.ProcessAutoFindRoad();
        Pass(3);
        Assert.Equal((isTaken, 11), (taken, Scene.LastTeleportKey));
    }

    /// <summary>After a lost line, or a blow that has stopped him. The gate leads to another part of the same map.</summary>
    [Fact]
    public void Who_is_still_on_his_leg_walks_it_again_and_behind_a_gate_the_next_one()
    {
        var route = new AutoTravel();
        route.Begin(ArrivalAction.None, [new RoadItem { MapID = 1 }, new RoadItem { MapID = 1 }, new RoadItem { MapID = 2 }]);
        var first = route.StartNextLeg(1);
        route.RestartLeg();
        Assert.Same(first, route.StartNextLeg(1));
        route.FinishLeg();
        Assert.NotSame(first, route.StartNextLeg(1));
        // It takes him in the moment in which he is sent back to it.
        route.RestartLeg();
        route.FinishLeg();
        Assert.Same(route.Goal, route.StartNextLeg(2));
    }

    /// <summary>The first opens when a task is done, which he does not even have; through the second he has come.</summary>
    [Fact]
    public void The_gate_under_his_feet_lets_him_go_and_takes_him_when_he_wants_it()
    {
        Draw(1, 1, [], "<Teleport Code='1' Key='11' X='150' Y='150' Radius='300' To='9' TeleportType='1' Show='1' /><Teleport Code='1' Key='12' X='950' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        Gates(1, (3, 9, 1, 12, "", 0));
        var taken = 0;
        Scene.MapConversion += (_, _) => taken++;
        Scene.LinearMove(Hero, Cell(9, 1), GActions.Run);
        Pass(3);
        Assert.Equal((1, 12), (taken, Scene.LastTeleportKey));
        Scene.LinearMove(Hero, Cell(10, 1), GActions.Run);
        Pass(1);
        Assert.Equal((Cell(10, 1), 1), (Hero.Coordinate, taken));
        Assert.True(Scene.AutoFindRoad(3, Cell(1, 1), ArrivalAction.None));
        Scene.ProcessAutoFindRoad();
        Assert.Equal((2, true), (taken, Global.HasRoute));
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

    /// <summary>The friend walks on, and he ran on the spot until the next look at his way.</summary>
    [Fact]
    public void Who_follows_somebody_runs_on_when_that_one_does()
    {
        Draw(1, 1, []);
        Scene.StartFollowTarget(5, 1, 950, 150);
        Pass(0.3);
        var here = Hero.Coordinate;
        Scene.StartFollowTarget(5, 1, 1250, 150);
        Pass(0.1);
        Assert.NotEqual(here, Hero.Coordinate);
    }

    /// <summary>He ran to where the player had clicked first, and turned there.</summary>
    [Fact]
    public void Who_is_sent_somewhere_leaves_where_a_click_has_led_him_before()
    {
        Draw(1, 1, []);
        Hero.Coordinate = Cell(6, 1);
        Scene.LinearMove(Hero, Cell(12, 1), GActions.Run);
        Pass(0.3);
        var here = Hero.Coordinate;
        Assert.True(Scene.AutoFindRoad(1, Cell(1, 1), ArrivalAction.None));
        Scene.ProcessAutoFindRoad();
        Pass(0.3);
        Assert.True(Hero.cx < here.X);
    }

    /// <summary>Each look at a friend who ran across the cells led to another place beside him, 70 cm to the left and to the right in turns.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(100)]
    [InlineData(160)]
    [InlineData(0)]
    public void Who_runs_after_a_friend_does_not_swerve(int aside)
    {
        Draw(1, 3, []);
        var friend = Put(GSpriteTypes.Other, 5, 4, 3);
        var x = 362.0 - aside * 0.7;
        var y = 562 + aside * 0.7;
        var offs = new List<double>();
        for (var step = 0; step < 40; step++)
        {
            friend.Coordinate = new Point((int)(x += 21.2), (int)(y += 21.2));
            friend.MoveOnGrid();
            if (step == 0) Scene.StartFollowTarget(5, 1, friend.cx, friend.cy);
            else if (step % 4 == 0) Scene.ReStartFollowTarget(5, 1, friend.cx, friend.cy);
            Scene.ProcessAutoFindRoad();
            Pass(0.05);
            if (step > 11) offs.Add((Hero.cy - y - (Hero.cx - x)) * 0.7);
        }
        Assert.InRange(offs.Max() - offs.Min(), 0, 20);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, friend.Coordinate), 200, 450);
    }
}
