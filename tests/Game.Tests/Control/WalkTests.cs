using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>How beings get from place to place, what stops them, and what they do when they arrive.</summary>
public sealed class WalkTests : MapStage
{
    private const int Villager = 30;

    private readonly List<string> _events = [];

    private static string Way => string.Join(' ', GameInstance.Game.CurrentSession.RolePathString);

    /// <summary>The server takes no way that begins in a stone, and would throw him back from its end.</summary>
    [Theory]
    [InlineData(302, 8, "2 2")]
    [InlineData(398, 0, "4 2")]
    public void Who_is_sent_on_as_he_passes_the_corner_of_a_stone_sets_out_beside_it(int x, int goal, string first)
    {
        Draw(1, 1, ["", "", "...#"]);
        Hero.Coordinate = new Point(x, 250);
        Assert.True(Scene.LinearMove(Hero, Cell(goal, 2), GActions.Run));
        Assert.StartsWith(first, Way);
        Assert.DoesNotContain("3 2", Way);
        Pass(3);
        Assert.Equal(Cell(goal, 2), Hero.Coordinate);
    }

    [Fact]
    public void Who_let_go_of_the_mouse_while_he_lay_does_not_run_when_he_gets_up()
    {
        Draw(1, 1, []);
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        Mouse(true);
        Assert.True(Scene.LeftButtonDown);
        Hero.VLife = 0;
        Mouse(false);
        Mouse(true); // on a button
        Hero.VLife = 10;
        Input.BeginFrame();
        Scene.UpdateSelectedObject();
        Assert.False(Scene.LeftButtonDown);
        Global.MainCamera = null;
        Mouse(false);

        void Mouse(bool isHeld)
        {
            Input.BeginFrame();
            Input.FeedButton(0, isHeld);
            Scene.UpdateSelectedObject();
        }
    }

    [Fact]
    public void The_leader_walks_around_walls_and_people()
    {
        Draw(1, 0, [".....", "##.##", "..#.."]);
        Put(GSpriteTypes.Other, 5, 2, 1);
        // The only gap is taken.
        Assert.True(Scene.LinearMove(Hero, Cell(1, 2), GActions.Run));
        Assert.DoesNotContain("2 1", Way);
        Scene.ServerRoleLeave(5);
        Assert.True(Scene.LinearMove(Hero, Cell(1, 2), GActions.Run));
        Assert.Equal("1 0 2 1 1 2", Way);
        Pass(1);
        Assert.Equal((Cell(1, 2), GActions.Stand), (Hero.Coordinate, Hero.Action));
    }

    [Fact]
    public void A_click_on_the_own_cell_ends_the_walk()
    {
        Draw(1, 1, []);
        Scene.LinearMove(Hero, Cell(9, 1), GActions.Run);
        Pass(0.5);
        Assert.Equal(GActions.Run, Hero.Action);
        var here = Hero.Coordinate;
        Assert.False(Scene.LinearMove(Hero, here, GActions.Run));
        Pass(1);
        Assert.Equal((here, GActions.Stand), (Hero.Coordinate, Hero.Action));
    }

    [Fact]
    public void Who_cannot_get_there_goes_as_far_as_he_can_see()
    {
        Draw(1, 1, ["......#", "......#..", "......#", "......#", "......#", "......#", "......#", "......#",
            "......#", "......#", "......#", "......#", "......#", "......#", "......#", "......#"]);
        Assert.True(Scene.LinearMove(Hero, Cell(9, 1), GActions.Run));
        Pass(2);
        Assert.Equal((Cell(5, 1), Cell(5, 1)), (Hero.Coordinate, Hero.Destination));
    }

    /// <summary>The free cell beside it on the far shore is as near.</summary>
    [Fact]
    public void Who_points_at_a_river_goes_to_its_bank_and_not_over_the_bridge()
    {
        Draw(1, 1, [.. Enumerable.Repeat("....##", 14)]);
        Scene.GoTo(Hero, Cell(5, 2));
        Assert.Equal(Cell(3, 2), Hero.Destination);
        Scene.GoTo(Hero, Cell(6, 2));
        Assert.Equal(Cell(6, 2), Hero.Destination);
    }

    /// <summary>The wall ends in the west, and on its other side he would be nearer by a step.</summary>
    [Fact]
    public void Who_points_at_a_wall_and_holds_the_button_goes_straight_to_it()
    {
        Draw(12, 13, ["", "", "", "", "..##############", "..##############"]);
        var west = Hero.cx;
        for (var i = 0; i < 30; i++)
        {
            Scene.GoTo(Hero, Cell(9, 4));
            Pass(0.2);
            west = Math.Min(west, Hero.cx);
        }
        Assert.Equal((Cell(9, 6), 950), (Hero.Coordinate, west));
    }

    /// <summary>A picture may come so late that his way has several corners in it.</summary>
    [Fact]
    public void Who_is_stopped_where_he_has_come_stays_there()
    {
        Draw(1, 1, []);
        Hero.CoordinateChanged += hero =>
        {
            if (hero.cx >= 350) Scene.StopMoving(Hero);
        };
        Assert.True(Scene.AStarMove(Hero, Cell(9, 1), GActions.Run, pathString: [1, 1, 3, 1, 5, 1, 9, 1]));
        Pass(0.05);
        VrelTime.Update(0.8f);
        StoryBoard.runStoryBoards();
        Pass(1);
        Assert.Equal((Cell(3, 1), GActions.Stand), (Hero.Coordinate, Hero.Action));
    }

    [Fact]
    public void Others_go_where_the_server_says()
    {
        Draw(1, 1, []);
        var wolf = Put(GSpriteTypes.Monster, 8, 9, 9);
        var friend = Put(GSpriteTypes.Other, 9, 3, 3);
        Scene.ServerLinearMove(8, GActions.Walk, 950, 550, 1, 0, 0, [7, 5, 9, 5]);
        Assert.Equal(Cell(7, 5), wolf.Coordinate);
        Scene.ServerLinearMove(9, GActions.Run, 350, 650, 1, 0, autoBuildFlag: 4, null);
        Scene.ServerLinearMove(7, GActions.Run, 950, 950, 0.5, 0, 0, null);
        Pass(1);
        Assert.Equal((Cell(9, 5), Cell(3, 6), Cell(1, 1), 0.5), (wolf.Coordinate, friend.Coordinate, Hero.Coordinate, Hero.MoveSpeed));
        Scene.LinearMove(wolf, "3,5", 1000);
        Pass(0.2);
        Scene.LinearMove(wolf, "0,0", 1000);
        Pass(1);
        Assert.Equal((830, 550), (wolf.cx, wolf.cy));
    }

    /// <summary>A blow tells only the cell. In its middle his friends would see him jump whenever he begins to fight.</summary>
    [Theory]
    [InlineData(2, 210, 285)]
    [InlineData(3, 350, 250)]
    public void Who_strikes_stays_where_he_is_seen_unless_he_is_elsewhere(int column, int x, int y)
    {
        Draw(1, 1, []);
        var friend = Put(GSpriteTypes.Other, 5, 2, 2);
        friend.Coordinate = new Point(210, 285);
        var there = Cell(column, 2);
        var foe = Cell(4, 2);
        Scene.ServerRunAction(5, Scene.MapCode, 2, (int)GActions.Magic, there.X, there.Y, foe.X, foe.Y, -1, -1);
        Assert.Equal((new Point(x, y), GActions.Magic), (friend.Coordinate, friend.Action));
    }

    /// <summary>His aim is his own cell then, whose middle lies anywhere around him: his friends saw him turn there.</summary>
    [Fact]
    public void Who_heals_himself_or_cries_out_stays_as_he_looks()
    {
        Draw(1, 1, []);
        var friend = Put(GSpriteTypes.Other, 5, 2, 2);
        friend.Coordinate = new Point(210, 285);
        var cell = Cell(2, 2);
        Scene.ServerRunAction(5, Scene.MapCode, 5, (int)GActions.Magic, cell.X, cell.Y, cell.X, cell.Y, 200, 5);
        Assert.Equal(200, friend.YAngle);
    }

    /// <summary>The realm reckons so, and strikes and is struck where it has it.</summary>
    [Fact]
    public void A_monster_makes_straight_for_its_goal()
    {
        Draw(1, 1, []);
        var wolf = Put(GSpriteTypes.Monster, 8, 1, 3);
        Scene.ServerLinearMove(8, GActions.Walk, 950, 550, 1, 0, 0, null);
        Pass(0.5);
        Assert.InRange(wolf.cx, 300, 700);
        Assert.InRange(wolf.cy, 350 + (wolf.cx - 150) / 4 - 5, 350 + (wolf.cx - 150) / 4 + 5);
    }

    /// <summary>For the realm it stands at the corner of the wall already, and makes straight for its next goal from there. From where it is seen a way on
    /// the other side would be shorter.</summary>
    [Fact]
    public void A_monster_that_is_seen_a_little_behind_goes_round_a_wall_on_the_same_side()
    {
        Draw(1, 1, ["", "", "", ".....##"]);
        var wolf = Put(GSpriteTypes.Monster, 8, 5, 1);
        Scene.ServerLinearMove(8, GActions.Walk, 750, 350, 1, 0, 0, null);
        Pass(0.3);
        Assert.InRange(wolf.cx, 600, 699);
        Scene.ServerLinearMove(8, GActions.Walk, 450, 550, 1, 0, 0, null);
        var east = 0;
        for (var i = 0; i < 20; i++)
        {
            Pass(0.1);
            east = Math.Max(east, wolf.cx);
        }
        Assert.InRange(east, 710, 750);
        Assert.Equal(Cell(4, 5), wolf.Coordinate);
    }

    [Fact]
    public void Whoever_arrives_looks_where_he_went()
    {
        Draw(1, 1, []);
        for (var speed = 0.5; speed < 1; speed += 0.005)
        {
            var wolf = Put(GSpriteTypes.Monster, 8, 1, 3);
            Scene.ServerLinearMove(8, GActions.Walk, 650, 650, speed, 0, 0, null);
            Pass(3);
            Assert.Equal((650, 650), (wolf.cx, wolf.cy));
            Assert.InRange(wolf.YAngle, 58, 60);
            Global.RemoveObject(wolf, true);
        }
    }

    [Fact]
    public void Who_is_stopped_before_the_first_step_stays()
    {
        Draw(1, 1, []);
        // After a pause of the line both come at once.
        var friend = Put(GSpriteTypes.Other, 9, 3, 3);
        Scene.ServerLinearMove(9, GActions.Run, 950, 350, 1, 0, 0, [3, 3, 9, 3]);
        Scene.ServerMoveEnd(9, 1, 0, 950, 350, 2, 0);
        Scene.LinearMove(Hero, Cell(9, 1), GActions.Run);
        Scene.LinearMove(Hero, Cell(9, 2), GActions.Run);
        Scene.OnLeaderInjured(0, 10, 0, 0);
        Pass(0.5);
        Assert.Equal((Cell(9, 3), Cell(1, 1)), (friend.Coordinate, Hero.Coordinate));
    }

    /// <summary>The old way lives until the next frame, but it is not the one that has to end.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_turns_and_is_stopped_in_the_same_moment_stands(bool byText)
    {
        Draw(1, 1, []);
        var friend = Put(GSpriteTypes.Other, 9, 3, 3);
        Scene.ServerLinearMove(9, GActions.Run, 950, 350, 1, 0, 0, [3, 3, 9, 3]);
        Pass(0.2);
        var here = friend.Coordinate;
        Scene.ServerLinearMove(9, GActions.Run, 950, 950, 1, 0, 0, [4, 3, 9, 9]);
        if (byText) Scene.LinearMove(friend, "0,0", 1000);
        else Scene.ServerStopMove(9, -1);
        Pass(1);
        Assert.Equal((here, GActions.Stand), (friend.Coordinate, friend.Action));
    }

    [Theory]
    // As far before the goal as half of the offset in cells, on the own side, else on a free one.
    [InlineData(0, 6, 6)]
    [InlineData(40, 5, 5)]
    [InlineData(120, 4, 4)]
    [InlineData(160, 3, 6)]
    public void One_stops_before_a_goal(int offset, int x, int y)
    {
        Draw(1, 1, ["", "", "", "...#"]);
        Assert.True(Scene.LinearMoveByRunTo(Cell(6, 6), offset, ExtActionTypes.EXTACTION_NONE));
        Assert.Equal(Cell(x, y), Hero.Destination);
    }

    [Fact]
    public void Thrown_beings_fly_even_when_they_cannot_walk()
    {
        Draw(1, 1, []);
        (Hero.MoveSpeed, Hero.Direction) = (0, 3);
        Assert.False(Scene.HitFlySprite(Hero, new Point(1, 1)));
        Assert.True(Scene.HitFlySprite(Hero, new Point(5, 1)));
        Pass(0.1);
        Assert.Equal((390, 3, GActions.Stand), (Hero.cx, Hero.Direction, Hero.Action));
        Pass(0.2);
        Assert.Equal(Cell(5, 1), Hero.Coordinate);
    }

    [Fact]
    public void A_walk_knows_its_clock_and_its_end()
    {
        Draw(1, 1, []);
        var board = new StoryBoard(7);
        board.Completed += (_, _) => _events.Add("end");
        board.OnAgainAutoFindRoad = (_, x, y) => _events.Add($"blocked to {x} {y}");
        Assert.True(board.Start(Hero, [new(4, 1), new(4, 2), new(5, 2)], 100, 100, 5, 6, 200, noAction: false));
        Assert.False(board.Start(Hero, [new(4, 1)], 100, 100, 0, 0, 0, noAction: false));
        Put(GSpriteTypes.Other, 5, 4, 2);
        board.Binding();
        Pass(0.05);
        Assert.Equal(150 + 150, Hero.cx);
        Pass(0.25);
        Assert.Equal(["blocked to 5 6", "end"], _events);
        Assert.Equal(Cell(4, 1), Hero.Coordinate);
        // One that fails is dropped, and the others go on.
        var faulty = new StoryBoard(5);
        faulty.OnMoved += static (_, _, _) => throw new InvalidOperationException();
        faulty.Start(ObjectsManager.FindSprite(5)!, [new(9, 9)], 100, 100, 0, 0, 0, noAction: false);
        faulty.Binding();
        Pass(0.1);
        Assert.False(StoryBoard.ContainStoryBoard(5));
    }

    [Fact]
    public void Villagers_are_spoken_to_from_near()
    {
        AddXmlTable("npcs", $"<NPC ID='{Villager}' SName='Pip' />");
        Draw(1, 1, []);
        var pip = Put(GSpriteTypes.NPC, GScene.FirstNpcID + Villager, 9, 1);
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ExtensionID} {e.ShowDlg} {e.TaskID}");
        (Global.Data.TargetNpcID, Global.Data.WaitingNpcDialogTaskID) = (Villager, 1001);
        Assert.False(Scene.ProcessExtAction(ExtActionTypes.EXTACTION_NPCDLG));
        Scene.LinearMoveByRunTo(pip.Coordinate, 120, ExtActionTypes.EXTACTION_NPCDLG);
        Pass(2);
        Assert.Equal(["30 True 1001"], _events);
        Assert.Equal((Cell(7, 1), 2), (Hero.Coordinate, Hero.Direction));
    }

    /// <summary>In a straight line and from corner to corner. Between a rider and the villager stands the mount.</summary>
    [Theory]
    [InlineData(1, false, 7)]
    [InlineData(1, true, 6)]
    [InlineData(9, false, 7)]
    [InlineData(9, true, 6)]
    public void Whom_the_leader_goes_to_he_speaks_to_from_any_side(int row, bool rides, int column)
    {
        AddXmlTable("npcs", $"<NPC ID='{Villager}' SName='Pip' />");
        Draw(1, 1, []);
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + Villager, 9, row).ExtensionID = Villager;
        if (rides) Hero.mHorseObject = new SceneObject("boar");
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ShowDlg}");
        Scene.ExternalCallNpcDialog(Villager, 300);
        Pass(4);
        Assert.Equal((column, "True"), (GScene.CellOf(Hero.Coordinate).X, _events.LastOrDefault()));
    }

    /// <summary>At the edge of the cell to which his way would lead he is too far away, and can come no nearer. He has got off his mount there.</summary>
    [Fact]
    public void Whoever_can_come_no_nearer_speaks_from_there()
    {
        AddXmlTable("npcs", $"<NPC ID='{Villager}' SName='Pip' />");
        Draw(1, 1, []);
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + Villager, 9, 1).ExtensionID = Villager;
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ShowDlg}");
        Hero.Coordinate = new Point(701, 399);
        Scene.ExternalCallNpcDialog(Villager, 300);
        Assert.Equal(["False", "True"], _events);
    }

    [Fact]
    public void Whoever_cannot_come_near_is_told()
    {
        AddXmlTable("npcs", $"<NPC ID='{Villager}' SName='Pip' />");
        Draw(1, 1, ["......#", "......#", "......#", "......#", "......#", "......#", "......#", "......#",
            "......#", "......#", "......#", "......#", "......#", "......#", "......#", "......#"]);
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + Villager, 12, 1).ExtensionID = Villager;
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ShowDlg}");
        while (Super.TryTakeHint(out _)) { }
        Scene.ExternalCallNpcDialog(Villager, ArrivalAction.TalkRange);
        Pass(4);
        Assert.Equal(["False"], _events);
        Assert.True(Super.TryTakeHint(out _));
    }

    /// <summary>The realm takes him off his mount for it before the next frame.</summary>
    [Theory]
    [InlineData(GActions.Stand)]
    [InlineData(GActions.Magic)]
    [InlineData(GActions.Run)]
    public void Who_has_ridden_to_his_work_or_his_foe_does_not_run_on(GActions deed)
    {
        Draw(1, 1, []);
        Assert.True(Scene.LinearMove(Hero, Cell(8, 1), GActions.Run));
        Pass(0.3);
        if (deed != GActions.Run) Scene.StopMoving(Hero);
        Hero.Action = deed;
        Scene.ServerHorse(Hero.RoleID, 0, 0, 0, 0);
        Pass(0.1);
        Assert.Equal(deed, Hero.Action);
    }

    [Fact]
    public void Gates_take_the_leader_once_and_ask_for_his_level()
    {
        Draw(1, 1, [], """
            <Teleport Code='1' Key='10' X='850' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />
            <Teleport Code='1' Key='11' X='850' Y='1150' Radius='300' To='2' TeleportType='0' Show='1' />
            """);
        Scene.MapConversion += (_, e) => _events.Add("to " + e.Teleport!.To);
        Scene.LinearMove(Hero, Cell(12, 1), GActions.Run);
        Pass(2);
        Assert.Equal(["to 3"], _events);
        Assert.Equal(GActions.Stand, Hero.Action);
        // Still on the gate: it has taken him already.
        Scene.LinearMove(Hero, Cell(9, 1), GActions.Run);
        Pass(1);
        Assert.Equal(["to 3"], _events);
        // A click into its ring means it all the same.
        Scene.GoTo(Hero, Cell(10, 1));
        Assert.Equal(["to 3", "to 3"], _events);
        _events.RemoveAt(0);
        while (Super.TryTakeHint(out _)) { }
        Scene.LinearMove(Hero, Cell(8, 11), GActions.Run);
        Pass(3);
        Assert.Equal(["to 3"], _events);
        Assert.True(Super.TryTakeHint(out _));
        Assert.False(Super.TryTakeHint(out _)); // once is enough
        Leader.Level = 5;
        Scene.LinearMove(Hero, Cell(9, 11), GActions.Run);
        Pass(1);
        Assert.Equal(["to 3", "to 2"], _events);
    }
}
