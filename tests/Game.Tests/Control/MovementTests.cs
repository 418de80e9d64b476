using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Movement of all sprites: paths, interruptions and arrival.</summary>
public sealed class MovementTests : MapTestBase
{
    private const int Npc = 30;

    private readonly List<string> _events = [];

    private static string SentPath => string.Join(' ', GameInstance.Game.CurrentSession.RolePathString);

    /// <summary>The server rejects paths that begin inside a rock, and would move the leader back.</summary>
    [Theory]
    [InlineData(302, 8, "2 2")]
    [InlineData(398, 0, "4 2")]
    public void Path_from_the_corner_of_a_rock_starts_beside_it(int x, int goal, string first)
    {
        LoadMap(1, 1, ["", "", "...#"]);
        LeaderSprite.Coordinate = new Point(x, 250);
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(goal, 2), GActions.Run));
        Assert.StartsWith(first, SentPath);
        Assert.DoesNotContain("3 2", SentPath);
        RunMovements(3);
        Assert.Equal(Cell(goal, 2), LeaderSprite.Coordinate);
    }

    [Fact]
    public void Mouse_button_released_while_dead_ends_steering()
    {
        LoadMap(1, 1, []);
        GameLoop.Step(0.05); // the last frame may still have another object under the pointer
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        Mouse(true);
        Assert.True(Scene.LeftButtonDown);
        LeaderSprite.VLife = 0;
        Mouse(false);
        Mouse(true); // pressed on a button of the interface
        LeaderSprite.VLife = 10;
        Input.BeginFrame();
        Scene.UpdateSelectedObject();
        Assert.False(Scene.LeftButtonDown);
        Global.MainCamera = null;
        Mouse(false);

        void Mouse(bool isPressed)
        {
            Input.BeginFrame();
            Input.FeedButton(0, isPressed);
            Scene.UpdateSelectedObject();
        }
    }

    [Fact]
    public void Path_avoids_walls_and_players()
    {
        LoadMap(1, 0, [".....", "##.##", "..#.."]);
        AddSprite(GSpriteTypes.Other, 5, 2, 1);
        // A player stands in the only gap.
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(1, 2), GActions.Run));
        Assert.DoesNotContain("2 1", SentPath);
        Scene.ServerRoleLeave(5);
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(1, 2), GActions.Run));
        Assert.Equal("1 0 2 1 1 2", SentPath);
        RunMovements(1);
        Assert.Equal((Cell(1, 2), GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
    }

    [Fact]
    public void Click_on_the_leaders_cell_ends_the_walk()
    {
        LoadMap(1, 1, []);
        Scene.LinearMove(LeaderSprite, Cell(9, 1), GActions.Run);
        RunMovements(0.5);
        Assert.Equal(GActions.Run, LeaderSprite.Action);
        var here = LeaderSprite.Coordinate;
        Assert.False(Scene.LinearMove(LeaderSprite, here, GActions.Run));
        RunMovements(1);
        Assert.Equal((here, GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
    }

    [Fact]
    public void Walk_to_an_unreachable_place_ends_at_the_obstacle()
    {
        LoadMap(1, 1, ["......#", "......#..", "......#", "......#", "......#", "......#", "......#", "......#",
            "......#", "......#", "......#", "......#", "......#", "......#", "......#", "......#"]);
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(9, 1), GActions.Run));
        RunMovements(2);
        Assert.Equal((Cell(5, 1), Cell(5, 1)), (LeaderSprite.Coordinate, LeaderSprite.Destination));
    }

    /// <summary>The nearest free cell is on the other bank.</summary>
    [Fact]
    public void Click_on_a_river_leads_to_the_near_bank()
    {
        LoadMap(1, 1, [.. Enumerable.Repeat("....##", 14)]);
        Scene.GoTo(LeaderSprite, Cell(5, 2));
        Assert.Equal(Cell(3, 2), LeaderSprite.Destination);
        Scene.GoTo(LeaderSprite, Cell(6, 2));
        Assert.Equal(Cell(6, 2), LeaderSprite.Destination);
    }

    /// <summary>The wall has a gap in the west. The cell behind the wall is one step nearer to the pointer, but the leader must not walk
    /// around to it.</summary>
    [Fact]
    public void Mouse_held_on_a_wall_leads_straight_to_it()
    {
        LoadMap(12, 13, ["", "", "", "", "..##############", "..##############"]);
        var west = LeaderSprite.cx;
        for (var i = 0; i < 30; i++)
        {
            Scene.GoTo(LeaderSprite, Cell(9, 4));
            RunMovements(0.2);
            west = Math.Min(west, LeaderSprite.cx);
        }
        Assert.Equal((Cell(9, 6), 950), (LeaderSprite.Coordinate, west));
    }

    /// <summary>With a low frame rate the path may have several corners within one frame.</summary>
    [Fact]
    public void Movement_stopped_by_a_listener_ends_there()
    {
        LoadMap(1, 1, []);
        LeaderSprite.CoordinateChanged += hero =>
        {
            if (hero.cx >= 350) Scene.StopMoving(LeaderSprite);
        };
        Assert.True(Scene.AStarMove(LeaderSprite, Cell(9, 1), GActions.Run, pathString: [1, 1, 3, 1, 5, 1, 9, 1]));
        RunMovements(0.05);
        VrelTime.Update(0.8f);
        StoryBoard.runStoryBoards();
        RunMovements(1);
        Assert.Equal((Cell(3, 1), GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
    }

    [Fact]
    public void Other_sprites_follow_the_servers_paths()
    {
        LoadMap(1, 1, []);
        var wolf = AddSprite(GSpriteTypes.Monster, 8, 9, 9);
        var friend = AddSprite(GSpriteTypes.Other, 9, 3, 3);
        Scene.ServerLinearMove(8, GActions.Walk, 950, 550, 1, 0, 0, [7, 5, 9, 5]);
        Assert.Equal(Cell(7, 5), wolf.Coordinate);
        Scene.ServerLinearMove(9, GActions.Run, 350, 650, 1, 0, autoBuildFlag: 4, null);
        Scene.ServerLinearMove(7, GActions.Run, 950, 950, 0.5, 0, 0, null);
        RunMovements(1);
        Assert.Equal((Cell(9, 5), Cell(3, 6), Cell(1, 1), 0.5),
            (wolf.Coordinate, friend.Coordinate, LeaderSprite.Coordinate, LeaderSprite.MoveSpeed));
        Scene.LinearMove(wolf, "3,5", 1000);
        RunMovements(0.2);
        Scene.LinearMove(wolf, "0,0", 1000);
        RunMovements(1);
        Assert.Equal((830, 550), (wolf.cx, wolf.cy));
    }

    /// <summary>The server reports only the cell of an attack. Moving the player to its centre would make him jump at the beginning of each
    /// fight.</summary>
    [Theory]
    [InlineData(2, 210, 285)]
    [InlineData(3, 350, 250)]
    public void Attacking_player_keeps_his_exact_position_within_the_cell(int column, int x, int y)
    {
        LoadMap(1, 1, []);
        var friend = AddSprite(GSpriteTypes.Other, 5, 2, 2);
        friend.Coordinate = new Point(210, 285);
        var there = Cell(column, 2);
        var enemy = Cell(4, 2);
        Scene.ServerRunAction(5, Scene.MapCode, 2, (int)GActions.Magic, there.X, there.Y, enemy.X, enemy.Y, -1, -1);
        Assert.Equal((new Point(x, y), GActions.Magic), (friend.Coordinate, friend.Action));
    }

    /// <summary>A skill aimed at the caster's own cell has no direction. Regression: the player turned towards the centre of the
    /// cell.</summary>
    [Fact]
    public void Skill_on_the_casters_own_cell_keeps_his_rotation()
    {
        LoadMap(1, 1, []);
        var friend = AddSprite(GSpriteTypes.Other, 5, 2, 2);
        friend.Coordinate = new Point(210, 285);
        var cell = Cell(2, 2);
        Scene.ServerRunAction(5, Scene.MapCode, 5, (int)GActions.Magic, cell.X, cell.Y, cell.X, cell.Y, 200, 5);
        Assert.Equal(200, friend.YAngle);
    }

    /// <summary>The server calculates the same straight line, and checks hits against it.</summary>
    [Fact]
    public void Monster_with_a_free_path_moves_in_a_straight_line()
    {
        LoadMap(1, 1, []);
        var wolf = AddSprite(GSpriteTypes.Monster, 8, 1, 3);
        Scene.ServerLinearMove(8, GActions.Walk, 950, 550, 1, 0, 0, null);
        RunMovements(0.5);
        Assert.InRange(wolf.cx, 300, 700);
        Assert.InRange(wolf.cy, 350 + (wolf.cx - 150) / 4 - 5, 350 + (wolf.cx - 150) / 4 + 5);
    }

    /// <summary>On the server the monster is already at the corner of the wall, and takes a straight line from there. From its position on
    /// the screen another way around the wall would be shorter.</summary>
    [Fact]
    public void Delayed_monster_passes_a_wall_on_the_servers_side()
    {
        LoadMap(1, 1, ["", "", "", ".....##"]);
        var wolf = AddSprite(GSpriteTypes.Monster, 8, 5, 1);
        Scene.ServerLinearMove(8, GActions.Walk, 750, 350, 1, 0, 0, null);
        RunMovements(0.3);
        Assert.InRange(wolf.cx, 600, 699);
        Scene.ServerLinearMove(8, GActions.Walk, 450, 550, 1, 0, 0, null);
        var east = 0;
        for (var i = 0; i < 20; i++)
        {
            RunMovements(0.1);
            east = Math.Max(east, wolf.cx);
        }
        Assert.InRange(east, 710, 750);
        Assert.Equal(Cell(4, 5), wolf.Coordinate);
    }

    [Fact]
    public void Monster_at_its_destination_keeps_its_heading()
    {
        LoadMap(1, 1, []);
        for (var speed = 0.5; speed < 1; speed += 0.005)
        {
            var wolf = AddSprite(GSpriteTypes.Monster, 8, 1, 3);
            Scene.ServerLinearMove(8, GActions.Walk, 650, 650, speed, 0, 0, null);
            RunMovements(3);
            Assert.Equal((650, 650), (wolf.cx, wolf.cy));
            Assert.InRange(wolf.YAngle, 58, 60);
            Global.RemoveObject(wolf, true);
        }
    }

    [Fact]
    public void Movement_stopped_before_its_first_step_does_not_start()
    {
        LoadMap(1, 1, []);
        // After a lag both messages come at once.
        var friend = AddSprite(GSpriteTypes.Other, 9, 3, 3);
        Scene.ServerLinearMove(9, GActions.Run, 950, 350, 1, 0, 0, [3, 3, 9, 3]);
        Scene.ServerMoveEnd(9, 1, 0, 950, 350, 2, 0);
        Scene.LinearMove(LeaderSprite, Cell(9, 1), GActions.Run);
        Scene.LinearMove(LeaderSprite, Cell(9, 2), GActions.Run);
        Scene.OnLeaderInjured(0, 10, 0, 0);
        RunMovements(0.5);
        Assert.Equal((Cell(9, 3), Cell(1, 1)), (friend.Coordinate, LeaderSprite.Coordinate));
    }

    /// <summary>The previous movement still exists until the next frame. It must not continue when the new one stops.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void New_path_stopped_at_once_leaves_the_sprite_standing(bool isByMoveData)
    {
        LoadMap(1, 1, []);
        var friend = AddSprite(GSpriteTypes.Other, 9, 3, 3);
        Scene.ServerLinearMove(9, GActions.Run, 950, 350, 1, 0, 0, [3, 3, 9, 3]);
        RunMovements(0.2);
        var here = friend.Coordinate;
        Scene.ServerLinearMove(9, GActions.Run, 950, 950, 1, 0, 0, [4, 3, 9, 9]);
        if (isByMoveData) Scene.LinearMove(friend, "0,0", 1000);
        else Scene.ServerStopMove(9, -1);
        RunMovements(1);
        Assert.Equal((here, GActions.Stand), (friend.Coordinate, friend.Action));
    }

    [Theory]
    // With an offset, the leader stops one cell before the destination for each 50 of it, but at least one. If that cell is blocked, he
    // stops on another side.
    [InlineData(0, 6, 6)]
    [InlineData(40, 5, 5)]
    [InlineData(120, 4, 4)]
    [InlineData(160, 3, 6)]
    public void Walk_with_a_stop_distance_ends_before_the_destination(int offset, int x, int y)
    {
        LoadMap(1, 1, ["", "", "", "...#"]);
        Assert.True(Scene.LinearMoveByRunTo(Cell(6, 6), offset, ExtActionTypes.EXTACTION_NONE));
        Assert.Equal(Cell(x, y), LeaderSprite.Destination);
    }

    [Fact]
    public void Knocked_back_sprite_moves_without_walking_speed()
    {
        LoadMap(1, 1, []);
        (LeaderSprite.MoveSpeed, LeaderSprite.Direction) = (0, 3);
        Assert.False(Scene.HitFlySprite(LeaderSprite, new Point(1, 1)));
        Assert.True(Scene.HitFlySprite(LeaderSprite, new Point(5, 1)));
        RunMovements(0.1);
        Assert.Equal((390, 3, GActions.Stand), (LeaderSprite.cx, LeaderSprite.Direction, LeaderSprite.Action));
        RunMovements(0.2);
        Assert.Equal(Cell(5, 1), LeaderSprite.Coordinate);
    }

    [Fact]
    public void Movement_reports_obstacles_and_its_end()
    {
        LoadMap(1, 1, []);
        var board = new StoryBoard(7);
        board.Completed += (_, _) => _events.Add("end");
        board.OnAgainAutoFindRoad = (_, x, y) => _events.Add($"blocked to {x} {y}");
        Assert.True(board.Start(LeaderSprite, [new(4, 1), new(4, 2), new(5, 2)], 100, 100, 5, 6, 200, noAction: false));
        Assert.False(board.Start(LeaderSprite, [new(4, 1)], 100, 100, 0, 0, 0, noAction: false));
        AddSprite(GSpriteTypes.Other, 5, 4, 2);
        board.Binding();
        RunMovements(0.05);
        Assert.Equal(150 + 150, LeaderSprite.cx);
        RunMovements(0.25);
        Assert.Equal(["blocked to 5 6", "end"], _events);
        Assert.Equal(Cell(4, 1), LeaderSprite.Coordinate);
        // A movement that throws is removed, and the others continue.
        var faulty = new StoryBoard(5);
        faulty.OnMoved += static (_, _, _) => throw new InvalidOperationException();
        faulty.Start(ObjectsManager.FindSprite(5)!, [new(9, 9)], 100, 100, 0, 0, 0, noAction: false);
        faulty.Binding();
        RunMovements(0.1);
        Assert.False(StoryBoard.ContainStoryBoard(5));
    }

    [Fact]
    public void Talk_starts_within_talk_range()
    {
        AddXmlTable("npcs", $"<NPC ID='{Npc}' SName='Pip' />");
        LoadMap(1, 1, []);
        var npc = AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + Npc, 9, 1);
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ExtensionID} {e.ShowDlg} {e.TaskID}");
        (Global.Data.TargetNpcID, Global.Data.WaitingNpcDialogTaskID) = (Npc, 1001);
        Assert.False(Scene.ProcessExtAction(ExtActionTypes.EXTACTION_NPCDLG));
        Scene.LinearMoveByRunTo(npc.Coordinate, 120, ExtActionTypes.EXTACTION_NPCDLG);
        RunMovements(2);
        Assert.Equal(["30 True 1001"], _events);
        Assert.Equal((Cell(7, 1), 2), (LeaderSprite.Coordinate, LeaderSprite.Direction));
    }

    /// <summary>The leader comes from straight ahead or diagonally. A rider stops one cell earlier, because of his mount.</summary>
    [Theory]
    [InlineData(1, false, 7)]
    [InlineData(1, true, 6)]
    [InlineData(9, false, 7)]
    [InlineData(9, true, 6)]
    public void Talk_starts_from_any_side_of_the_npc(int row, bool isMounted, int column)
    {
        AddXmlTable("npcs", $"<NPC ID='{Npc}' SName='Pip' />");
        LoadMap(1, 1, []);
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + Npc, 9, row).ExtensionID = Npc;
        if (isMounted) LeaderSprite.mHorseObject = new SceneObject("mount");
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ShowDlg}");
        Scene.ExternalCallNpcDialog(Npc, 300);
        RunMovements(4);
        Assert.Equal((column, "True"), (GScene.CellOf(LeaderSprite.Coordinate).X, _events.LastOrDefault()));
    }

    /// <summary>After dismounting the leader stands at the edge of the nearest reachable cell, but still too far away for a talk.</summary>
    [Fact]
    public void Talk_starts_at_the_nearest_reachable_place()
    {
        AddXmlTable("npcs", $"<NPC ID='{Npc}' SName='Pip' />");
        LoadMap(1, 1, []);
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + Npc, 9, 1).ExtensionID = Npc;
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ShowDlg}");
        LeaderSprite.Coordinate = new Point(701, 399);
        Scene.ExternalCallNpcDialog(Npc, 300);
        Assert.Equal(["False", "True"], _events);
    }

    [Fact]
    public void Talk_with_an_unreachable_npc_shows_a_hint()
    {
        AddXmlTable("npcs", $"<NPC ID='{Npc}' SName='Pip' />");
        LoadMap(1, 1, ["......#", "......#", "......#", "......#", "......#", "......#", "......#", "......#",
            "......#", "......#", "......#", "......#", "......#", "......#", "......#", "......#"]);
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + Npc, 12, 1).ExtensionID = Npc;
        Scene.LeftButtonClickOnSprite += (_, e) => _events.Add($"{e.ShowDlg}");
        while (Super.TryTakeHint(out _)) { }
        Scene.ExternalCallNpcDialog(Npc, ArrivalAction.TalkRange);
        RunMovements(4);
        Assert.Equal(["False"], _events);
        Assert.True(Super.TryTakeHint(out _));
    }

    /// <summary>The server dismounts the leader before the next frame.</summary>
    [Theory]
    [InlineData(GActions.Stand)]
    [InlineData(GActions.Magic)]
    [InlineData(GActions.Run)]
    public void Dismounting_keeps_the_current_action(GActions action)
    {
        LoadMap(1, 1, []);
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(8, 1), GActions.Run));
        RunMovements(0.3);
        if (action != GActions.Run) Scene.StopMoving(LeaderSprite);
        LeaderSprite.Action = action;
        Scene.ServerHorse(LeaderSprite.RoleID, 0, 0, 0, 0);
        RunMovements(0.1);
        Assert.Equal(action, LeaderSprite.Action);
    }

    [Fact]
    public void Gate_is_used_once_and_requires_its_level()
    {
        LoadMap(1, 1, [], """
            <Teleport Code='1' Key='10' X='850' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />
            <Teleport Code='1' Key='11' X='850' Y='1150' Radius='300' To='2' TeleportType='0' Show='1' />
            """);
        Scene.MapConversion += (_, e) => _events.Add("to " + e.Teleport!.To);
        Scene.LinearMove(LeaderSprite, Cell(12, 1), GActions.Run);
        RunMovements(2);
        Assert.Equal(["to 3"], _events);
        Assert.Equal(GActions.Stand, LeaderSprite.Action);
        // The leader is still on the gate that he has just used.
        Scene.LinearMove(LeaderSprite, Cell(9, 1), GActions.Run);
        RunMovements(1);
        Assert.Equal(["to 3"], _events);
        // A click on the gate uses it again.
        Scene.GoTo(LeaderSprite, Cell(10, 1));
        Assert.Equal(["to 3", "to 3"], _events);
        _events.RemoveAt(0);
        while (Super.TryTakeHint(out _)) { }
        Scene.LinearMove(LeaderSprite, Cell(8, 11), GActions.Run);
        RunMovements(3);
        Assert.Equal(["to 3"], _events);
        Assert.True(Super.TryTakeHint(out _));
        Assert.False(Super.TryTakeHint(out _)); // only one hint
        Leader.Level = 5;
        Scene.LinearMove(LeaderSprite, Cell(9, 11), GActions.Run);
        RunMovements(1);
        Assert.Equal(["to 3", "to 2"], _events);
    }
}
