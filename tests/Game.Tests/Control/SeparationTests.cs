using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Nobody stands in somebody else: friends, riders and great bodies make room.</summary>
public sealed class SeparationTests : FightStage
{
    /// <summary>A charge may end within a monster, and it may come to him. What glows on the ground strikes his place: it has to be where he is seen.</summary>
    [Theory]
    [InlineData(4, 4, 4.9f, 3, 280)]
    [InlineData(5, 4, 4.9f, 3, 280)]
    [InlineData(4, 3, 4.9f, 3, 280)] // before a wall: round it
    [InlineData(7, 4, 4.9f, 3, 300)] // beside it already
    [InlineData(4, 4, 0.9f, 2.4f, 80)] // tall and slim
    [InlineData(4, 4, 1.44f, 1.44f, 107)] // up to his chest
    [InlineData(4, 4, 1.44f, 0.9f, 0)] // up to his knees
    [InlineData(4, 4, 0.9f, 2, 0)] // no taller than he
    [InlineData(4, 4, 4.9f, 3, 0, 9)] // it holds him
    public void Whom_a_great_body_would_hide_stands_at_its_edge(int x, int y, float wide, float high, int far, int held = 0)
    {
        Draw(x, y, ["################", "################"]);
        Scene.ServerRoleStatusChanged(Leader.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), held, 0);
        var great = Monster(9, 4, 4);
        great.SetBodySize(new Vector3(wide, high, wide));
        Play(1);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, great.Coordinate), far - 2, far + 2);
    }

    /// <summary>A word of where he stands, sent after his way, would end that for the server.</summary>
    [Fact]
    public void Who_sets_out_while_he_comes_out_of_a_great_body_steps_aside_no_more()
    {
        Draw(4, 4, []);
        Monster(9, 4, 4).SetBodySize(new Vector3(4.9f, 3, 4.9f));
        Play(0.1);
        Assert.NotEqual(Cell(4, 4), Hero.Coordinate);
        Assert.True(Scene.LinearMove(Hero, Cell(12, 4), GActions.Run));
        var place = Hero.Coordinate;
        Hero.OnFrameRender();
        Assert.Equal(place, Hero.Coordinate);
    }

    /// <summary>The way out of each leads into the other.</summary>
    [Fact]
    public void Between_two_great_bodies_he_finds_one_place_beside_both()
    {
        Draw(7, 7, []);
        GSprite[] greats = [Monster(9, 6, 7), Monster(10, 9, 7)];
        foreach (var great in greats) great.SetBodySize(new Vector3(4.9f, 3, 4.9f));
        Play(2);
        var place = Hero.Coordinate;
        Assert.All(greats, great => Assert.InRange(Global.GetTwoPointDistance(place, great.Coordinate), 278, 400));
        Play(1);
        Assert.Equal(place, Hero.Coordinate);
    }

    [Fact]
    public void Who_is_bitten_from_a_step_away_takes_that_step()
    {
        SetSystemParameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        BeStruck(Monster(9, 4, 1), 4);
        Assert.Equal((9, true), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Theory]
    [InlineData(7)]
    [InlineData(1)] // there is no room for him
    public void Friends_who_stand_make_no_garbage(int x)
    {
        Draw(1, 1, ["###", "#.#", "###"]);
        var friend = Put(GSpriteTypes.Other, 5, x, 1);
        friend.Action = Hero.Action = GActions.Stand;
        Scene.MakeRoom(friend);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++) Scene.MakeRoom(friend);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>Who has come later gives way, so that not both do.</summary>
    [Theory]
    [InlineData(5, true)]
    [InlineData(8, false)]
    public void Two_who_fight_by_themselves_do_not_stand_in_one_another(int friend, bool givesWay)
    {
        Draw(3, 1, []);
        var foe = Monster(9, 4, 1);
        Put(GSpriteTypes.Other, friend, 3, 1);
        FightByItself(3);
        Assert.Equal(givesWay, Hero.Coordinate != Cell(3, 1));
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, foe.Coordinate), 80, 220);
        Assert.NotEmpty(_casts);
    }

    /// <summary>Where he looks from decides which side comes first.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Nobody_goes_round_a_fence_to_make_room(int direction)
    {
        Draw(2, 2, ["...#", "..#.", ".#..#", "#..#"]);
        var friend = Put(GSpriteTypes.Other, 5, 2, 2);
        friend.Action = GActions.Stand;
        friend.Direction = direction;
        Scene.MakeRoom(friend);
        Pass(2);
        Assert.Contains(friend.Coordinate, new[] { Cell(3, 1), Cell(3, 2), Cell(1, 3), Cell(2, 3) });
    }

    /// <summary>One step apart two boars are still in one another.</summary>
    [Theory]
    [InlineData(false, 2, 100)]
    [InlineData(true, 2, 200)]
    [InlineData(true, 3, 200)]
    [InlineData(false, 2, 100, GActions.Collect)] // two at the same herb
    [InlineData(false, 2, 100, GActions.Zuoxia)] // he sat there before
    public void Whoever_rides_needs_more_room(bool rides, int x, int expected, GActions deed = GActions.Stand)
    {
        Draw(2, 2, []);
        var friend = Put(GSpriteTypes.Other, 5, x, 2);
        friend.Action = deed;
        friend.Direction = 0;
        if (rides) friend.mHorseObject = new SceneObject("boar");
        Scene.MakeRoom(friend);
        Pass(2);
        Assert.Equal(expected, Global.GetTwoPointDistance(friend.Coordinate, Hero.Coordinate), 1.0);
        Assert.Equal((0, deed), (friend.Direction, friend.Action));
    }

    /// <summary>Who comes there finds him sitting. He was moved before his body was there, and stood up for good.</summary>
    [Fact]
    public void Who_sits_where_the_hero_arrives_still_sits_when_he_is_seen()
    {
        Draw(2, 2, []);
        var friend = Put(GSpriteTypes.Other, 5, 2, 2);
        friend.Action = GActions.Stand;
        friend.currAction = GActions.Zuoxia;
        Scene.MakeRoom(friend);
        Pass(2);
        Assert.Equal(GActions.Zuoxia, friend.currAction);
    }

    /// <summary>On the other's screen it is the other way round.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(8, 3)]
    public void Two_who_would_stand_in_one_another_agree_who_stands_on_the_right(int number, int expected)
    {
        Draw(2, 2, []);
        var friend = Put(GSpriteTypes.Other, number, 2, 2);
        (friend.Action, friend.Direction, Hero.Direction) = (GActions.Stand, 0, 0);
        Scene.MakeRoom(friend);
        Pass(2);
        Assert.Equal(Cell(expected, 2), friend.Coordinate);
    }

    /// <summary>They come to one villager, and the hero, who may be there or look on from afar, sees each of them.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(9)]
    public void Three_friends_do_not_stand_in_one_another(int x)
    {
        Draw(2, 2, []);
        var friends = new[] { 5, 8, 9 }.Select(number => Put(GSpriteTypes.Other, number, x, 2)).ToList();
        foreach (var friend in friends) (friend.Action, friend.Direction) = (GActions.Stand, 0);
        for (var i = 0; i < 4; i++)
        {
            friends.ForEach(Scene.MakeRoom);
            Pass(1);
        }
        var places = friends.Append(Hero).Select(static one => one.Coordinate).ToList();
        Assert.Equal(4, places.Distinct().Count());
        Assert.All(places.SkipLast(1), place => Assert.InRange(Global.GetTwoPointDistance(place, Cell(x, 2)), 0, 150));
        friends.ForEach(Scene.MakeRoom);
        Pass(1);
        Assert.Equal(places, friends.Append(Hero).Select(static one => one.Coordinate));
    }

    /// <summary>A villager may live beside a camp.</summary>
    [Fact]
    public void Who_shoots_steps_back_into_nobody()
    {
        Draw(8, 8, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!.AttackDistance = 900;
        var foe = Monster(9, 8, 9);
        var villager = Put(GSpriteTypes.NPC, 6, 12, 4);
        Global.Data.AutoFightData!.FightPoint = Hero.Coordinate;
        Assert.True(Scene.TryReposition(Hero, foe));
        Pass(3);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, foe.Coordinate), 400, 900);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, villager.Coordinate), 150, 900);
    }

    /// <summary>There was no room on the right of the one, but on the left of the other: each saw his friend on his own left.</summary>
    [Theory]
    [InlineData(8, 4, 3, 2)]
    [InlineData(5, 3, 4, 5)]
    public void Two_riders_agree_on_a_side_where_both_have_room(int number, int x, int other, int expected)
    {
        Draw(x, 2, ["", "", "......#"]);
        var friend = Put(GSpriteTypes.Other, number, other, 2);
        (friend.Action, friend.Direction, Hero.Direction, friend.mHorseObject) = (GActions.Stand, 0, 0, new SceneObject("boar"));
        Scene.MakeRoom(friend);
        Pass(2);
        Assert.Equal(Cell(expected, 2), friend.Coordinate);
    }

    /// <summary>Each time he stopped there, or his friend got on his boar, he rode round him to the other side. Nobody stops in the very middle of a cell.</summary>
    [Theory]
    [InlineData(5, 100, 0, 6, 2)]
    [InlineData(8, 100, 0, 6, 2)]
    [InlineData(5, -100, 0, 2, 2)]
    [InlineData(8, -100, 0, 2, 2)]
    [InlineData(8, 110, 15, 6, 2)]
    [InlineData(8, -110, -15, 2, 2)]
    [InlineData(5, 145, 3, 6, 2, 40)] // two cells away already
    [InlineData(5, 5, -120, 4, 0)]
    [InlineData(5, 5, -120, 2, 2, 0, true)] // a boar behind another one stood in it
    public void Who_stops_beside_a_rider_stays_on_that_side(int number, int right, int ahead, int x, int y, int heroRight = 0, bool bothRide = false)
    {
        Draw(4, 2, []);
        Hero.Coordinate = new Point(Hero.cx + heroRight, Hero.cy);
        var friend = Put(GSpriteTypes.Other, number, 5, 2);
        friend.Coordinate = new Point(Hero.cx + right, Hero.cy + ahead);
        friend.MoveOnGrid();
        (friend.Action, friend.Direction, Hero.Direction, friend.mHorseObject) = (GActions.Stand, 0, 0, new SceneObject("boar"));
        if (bothRide) Hero.mHorseObject = new SceneObject("boar");
        Scene.MakeRoom(friend);
        Pass(2);
        Assert.Equal(new Point(x, y), GScene.CellOf(friend.Coordinate));
    }

    [Fact]
    public void Nobody_rides_into_a_villager_to_make_room()
    {
        Draw(3, 3, []);
        var friend = Put(GSpriteTypes.Other, 8, 3, 3);
        var villager = Put(GSpriteTypes.NPC, 6, 6, 3);
        (friend.Action, friend.Direction, friend.mHorseObject) = (GActions.Stand, 0, new SceneObject("boar"));
        Scene.MakeRoom(friend);
        Pass(2);
        Assert.Equal(Cell(5, 1), friend.Coordinate);
        Assert.True(Global.GetTwoPointDistance(friend.Coordinate, villager.Coordinate) > 200);
    }
}
