using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Players, mounts and large monsters do not overlap.</summary>
public sealed class CollisionAvoidanceTests : CombatTestBase
{
    /// <summary>A charge may end inside a monster, or the monster may walk into the leader. Telegraphs hit the leader's real position, so
    /// he must be visible there.</summary>
    [Theory]
    [InlineData(4, 4, 4.9f, 3, 280)]
    [InlineData(5, 4, 4.9f, 3, 280)]
    [InlineData(4, 3, 4.9f, 3, 280)] // in front of a wall
    [InlineData(7, 4, 4.9f, 3, 300)] // already beside it
    [InlineData(4, 4, 0.9f, 2.4f, 80)] // tall and slim
    [InlineData(4, 4, 1.44f, 1.44f, 107)] // up to the leader's chest
    [InlineData(4, 4, 1.44f, 0.9f, 0)] // up to the leader's knees
    [InlineData(4, 4, 0.9f, 2, 0)] // no taller than the leader
    [InlineData(4, 4, 4.9f, 3, 0, 9)] // the leader is rooted
    public void Leader_hidden_by_a_large_monster_moves_to_its_edge(int x, int y, float width, float height, int expected,
        int rootedSeconds = 0)
    {
        LoadMap(x, y, ["################", "################"]);
        Scene.ServerRoleStatusChanged(Leader.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), rootedSeconds, 0);
        var monster = AddMonster(9, 4, 4);
        monster.SetBodySize(new Vector3(width, height, width));
        Play(1);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, monster.Coordinate), expected - 2, expected + 2);
    }

    /// <summary>A sidestep ends with a position report. Sent after the new path, the report would end that path on the server.</summary>
    [Fact]
    public void Movement_during_a_sidestep_ends_the_sidestep()
    {
        LoadMap(4, 4, []);
        AddMonster(9, 4, 4).SetBodySize(new Vector3(4.9f, 3, 4.9f));
        Play(0.1);
        Assert.NotEqual(Cell(4, 4), LeaderSprite.Coordinate);
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(12, 4), GActions.Run));
        var place = LeaderSprite.Coordinate;
        LeaderSprite.OnFrameRender();
        Assert.Equal(place, LeaderSprite.Coordinate);
    }

    /// <summary>Moving out of one monster leads into the other one.</summary>
    [Fact]
    public void Leader_between_two_large_monsters_finds_one_place_beside_both()
    {
        LoadMap(7, 7, []);
        GSprite[] monsters = [AddMonster(9, 6, 7), AddMonster(10, 9, 7)];
        foreach (var monster in monsters) monster.SetBodySize(new Vector3(4.9f, 3, 4.9f));
        Play(2);
        var place = LeaderSprite.Coordinate;
        Assert.All(monsters, monster => Assert.InRange(Global.GetTwoPointDistance(place, monster.Coordinate), 278, 400));
        Play(1);
        Assert.Equal(place, LeaderSprite.Coordinate);
    }

    [Fact]
    public void Leader_attacked_from_slightly_out_of_range_steps_closer()
    {
        SetSystemParameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        HitLeader(AddMonster(9, 4, 1), 4);
        Assert.Equal((9, true), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Theory]
    [InlineData(7)]
    [InlineData(1)] // no free cell
    public void Collision_check_of_standing_players_allocates_no_memory(int x)
    {
        LoadMap(1, 1, ["###", "#.#", "###"]);
        var friend = AddSprite(GSpriteTypes.Other, 5, x, 1);
        friend.Action = LeaderSprite.Action = GActions.Stand;
        Scene.MakeRoom(friend);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++) Scene.MakeRoom(friend);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>Only the player with the higher role id moves aside. Otherwise both would.</summary>
    [Theory]
    [InlineData(5, true)]
    [InlineData(8, false)]
    public void Auto_fight_of_overlapping_players_moves_the_one_with_the_higher_id(int friend, bool isMoving)
    {
        LoadMap(3, 1, []);
        var enemy = AddMonster(9, 4, 1);
        AddSprite(GSpriteTypes.Other, friend, 3, 1);
        PlayAutoFight(3);
        Assert.Equal(isMoving, LeaderSprite.Coordinate != Cell(3, 1));
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, enemy.Coordinate), 80, 220);
        Assert.NotEmpty(_casts);
    }

    /// <summary>The direction in which the player looks determines which side is tried first.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Sidestep_at_a_fence_stays_on_the_same_side(int direction)
    {
        LoadMap(2, 2, ["...#", "..#.", ".#..#", "#..#"]);
        var friend = AddSprite(GSpriteTypes.Other, 5, 2, 2);
        friend.Action = GActions.Stand;
        friend.Direction = direction;
        Scene.MakeRoom(friend);
        RunMovements(2);
        Assert.Contains(friend.Coordinate, new[] { Cell(3, 1), Cell(3, 2), Cell(1, 3), Cell(2, 3) });
    }

    /// <summary>Two mounts on neighbouring cells still overlap.</summary>
    [Theory]
    [InlineData(false, 2, 100)]
    [InlineData(true, 2, 200)]
    [InlineData(true, 3, 200)]
    [InlineData(false, 2, 100, GActions.Collect)] // two players at the same plant
    [InlineData(false, 2, 100, GActions.Zuoxia)] // he was already sitting
    public void Sidestep_of_a_mounted_player_is_longer(bool isMounted, int x, int expected, GActions action = GActions.Stand)
    {
        LoadMap(2, 2, []);
        var friend = AddSprite(GSpriteTypes.Other, 5, x, 2);
        friend.Action = action;
        friend.Direction = 0;
        if (isMounted) friend.mHorseObject = new SceneObject("mount");
        Scene.MakeRoom(friend);
        RunMovements(2);
        Assert.Equal(expected, Global.GetTwoPointDistance(friend.Coordinate, LeaderSprite.Coordinate), 1.0);
        Assert.Equal((0, action), (friend.Direction, friend.Action));
    }

    /// <summary>Regression: a sitting player stood up when he was moved aside before his body was loaded.</summary>
    [Fact]
    public void Sitting_player_without_body_stays_seated()
    {
        LoadMap(2, 2, []);
        var friend = AddSprite(GSpriteTypes.Other, 5, 2, 2);
        friend.Action = GActions.Stand;
        friend.currAction = GActions.Zuoxia;
        Scene.MakeRoom(friend);
        RunMovements(2);
        Assert.Equal(GActions.Zuoxia, friend.currAction);
    }

    /// <summary>Each client decides by the role ids, so that both players see the same order.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(8, 3)]
    public void Overlapping_players_put_the_higher_id_on_the_right(int roleID, int expected)
    {
        LoadMap(2, 2, []);
        var friend = AddSprite(GSpriteTypes.Other, roleID, 2, 2);
        (friend.Action, friend.Direction, LeaderSprite.Direction) = (GActions.Stand, 0, 0);
        Scene.MakeRoom(friend);
        RunMovements(2);
        Assert.Equal(Cell(expected, 2), friend.Coordinate);
    }

    /// <summary>Three players meet at one NPC. The leader stands there too, or watches from far away.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(9)]
    public void Three_overlapping_players_get_separate_places(int x)
    {
        LoadMap(2, 2, []);
        var friends = new[] { 5, 8, 9 }.Select(roleID => AddSprite(GSpriteTypes.Other, roleID, x, 2)).ToList();
        foreach (var friend in friends) (friend.Action, friend.Direction) = (GActions.Stand, 0);
        for (var i = 0; i < 4; i++)
        {
            friends.ForEach(Scene.MakeRoom);
            RunMovements(1);
        }
        var places = friends.Append(LeaderSprite).Select(static one => one.Coordinate).ToList();
        Assert.Equal(4, places.Distinct().Count());
        Assert.All(places.SkipLast(1), place => Assert.InRange(Global.GetTwoPointDistance(place, Cell(x, 2)), 0, 150));
        friends.ForEach(Scene.MakeRoom);
        RunMovements(1);
        Assert.Equal(places, friends.Append(LeaderSprite).Select(static one => one.Coordinate));
    }

    /// <summary>An NPC may stand near a spawn point of monsters.</summary>
    [Fact]
    public void Ranged_leader_who_retreats_avoids_npcs()
    {
        LoadMap(8, 8, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttack)!.AttackDistance = 900;
        var enemy = AddMonster(9, 8, 9);
        var npc = AddSprite(GSpriteTypes.NPC, 6, 12, 4);
        Global.Data.AutoFightData!.FightPoint = LeaderSprite.Coordinate;
        Assert.True(Scene.TryReposition(LeaderSprite, enemy));
        RunMovements(3);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, enemy.Coordinate), 400, 900);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, npc.Coordinate), 150, 900);
    }

    /// <summary>Regression: one player had no room on his right and the other one none on his left, so each client showed the other player
    /// to the left of its own.</summary>
    [Theory]
    [InlineData(8, 4, 3, 2)]
    [InlineData(5, 3, 4, 5)]
    public void Rider_overlapping_a_player_chooses_a_side_that_is_free_for_both(int roleID, int x, int other, int expected)
    {
        LoadMap(x, 2, ["", "", "......#"]);
        var friend = AddSprite(GSpriteTypes.Other, roleID, other, 2);
        (friend.Action, friend.Direction, LeaderSprite.Direction, friend.mHorseObject) = (GActions.Stand, 0, 0, new SceneObject("mount"));
        Scene.MakeRoom(friend);
        RunMovements(2);
        Assert.Equal(Cell(expected, 2), friend.Coordinate);
    }

    /// <summary>Players rarely stop exactly in the centre of a cell. Regression: the friend moved to the other side whenever the leader
    /// stopped or one of them mounted.</summary>
    [Theory]
    [InlineData(5, 100, 0, 6, 2)]
    [InlineData(8, 100, 0, 6, 2)]
    [InlineData(5, -100, 0, 2, 2)]
    [InlineData(8, -100, 0, 2, 2)]
    [InlineData(8, 110, 15, 6, 2)]
    [InlineData(8, -110, -15, 2, 2)]
    [InlineData(5, 145, 3, 6, 2, 40)] // already two cells away
    [InlineData(5, 5, -120, 4, 0)]
    [InlineData(5, 5, -120, 2, 2, 0, true)] // two mounts in a row would overlap
    public void Rider_beside_a_player_stays_on_his_side(int roleID, int right, int ahead, int x, int y, int heroRight = 0,
        bool areBothMounted = false)
    {
        LoadMap(4, 2, []);
        LeaderSprite.Coordinate = new Point(LeaderSprite.cx + heroRight, LeaderSprite.cy);
        var friend = AddSprite(GSpriteTypes.Other, roleID, 5, 2);
        friend.Coordinate = new Point(LeaderSprite.cx + right, LeaderSprite.cy + ahead);
        friend.MoveOnGrid();
        (friend.Action, friend.Direction, LeaderSprite.Direction, friend.mHorseObject) = (GActions.Stand, 0, 0, new SceneObject("mount"));
        if (areBothMounted) LeaderSprite.mHorseObject = new SceneObject("mount");
        Scene.MakeRoom(friend);
        RunMovements(2);
        Assert.Equal(new Point(x, y), GScene.CellOf(friend.Coordinate));
    }

    [Fact]
    public void Sidestep_of_a_rider_avoids_npcs()
    {
        LoadMap(3, 3, []);
        var friend = AddSprite(GSpriteTypes.Other, 8, 3, 3);
        var npc = AddSprite(GSpriteTypes.NPC, 6, 6, 3);
        (friend.Action, friend.Direction, friend.mHorseObject) = (GActions.Stand, 0, new SceneObject("mount"));
        Scene.MakeRoom(friend);
        RunMovements(2);
        Assert.Equal(Cell(5, 1), friend.Coordinate);
        Assert.True(Global.GetTwoPointDistance(friend.Coordinate, npc.Coordinate) > 200);
    }
}
