using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The stick leads the leader step by step, wherever it is held, and everything else gives way.</summary>
public sealed class StickTests : MapStage
{
    private readonly UIJoystick _stick = new SceneObject("stick").AddComponent<UIJoystick>();

    public StickTests() => Global.Joystick = _stick;

    private static string Way => string.Join(' ', GameInstance.Game.CurrentSession.RolePathString);

    public override void Dispose()
    {
        EngineObject.DestroyNow(_stick.Host);
        Global.Joystick = null;
        base.Dispose();
    }

    [Theory]
    [InlineData(0, 0, -1, -1)]
    [InlineData(0, 1, 1, 1)]
    [InlineData(1, 0, 3, 10)]
    [InlineData(0, -1, 5, 19)]
    [InlineData(-1, 0, 7, 28)]
    [InlineData(0.4142, 1, 1, 3)]
    [InlineData(0.4143, 1, 2, 3)]
    [InlineData(-0.4143, 1, 0, 35)]
    [InlineData(-0.1, 1, 1, 1)]
    [InlineData(-0.2, 1, 1, 0)]
    public void Up_on_the_screen_is_north_east(float x, float y, int eight, int thirtySix)
    {
        _stick.position = new Vector2(x, y) * 40;
        Assert.Equal((eight, thirtySix), (Global.GetInputDirection(_stick, out _), Global.GetInput36Direction(_stick, out _)));
    }

    [Fact]
    public void Who_holds_it_runs_without_a_halt_and_ends_on_a_cell()
    {
        Draw(1, 1, []);
        Global.Data.AutoRoadItemsList = [new RoadItem { MapID = 1, ToPos = Cell(9, 9) }];
        _stick.position = new Vector2(28, 28);
        for (var i = 0; i < 15; i++)
        {
            Scene.UpdateLeaderDirection(false);
            Pass(0.05);
            Assert.Equal(GActions.Run, Hero.Action);
        }
        Assert.False(Global.HasRoute);
        // Straight to the east, and no time is lost between two steps.
        Assert.InRange(Hero.cx, 150 + 0.7 * 600 - 10, 150 + 0.75 * 600);
        _stick.ResetJoystick();
        Scene.UpdateLeaderDirection(false);
        Pass(0.5);
        Assert.Equal((Cell(7, 1), GActions.Stand), (Hero.Coordinate, Hero.Action));
    }

    [Fact]
    public void Who_holds_the_button_and_taps_a_key_follows_the_pointer_again()
    {
        Draw(1, 1, []);
        GameLoop.Step(0.05); // in the last frame the pointer may have been on something else
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        Input.BeginFrame();
        Input.FeedButton(0, true);
        Assert.True(IsLedByPointer(Vector2.Zero));
        Assert.False(IsLedByPointer(new Vector2(28, 28)));
        Assert.True(IsLedByPointer(Vector2.Zero));
        // The other button was to strike a foe, and has missed him.
        Input.FeedButton(1, true);
        Assert.True(IsLedByPointer(Vector2.Zero));
        Input.FeedButton(1, false);
        Assert.True(IsLedByPointer(Vector2.Zero));
        // He lets go while the key is held.
        IsLedByPointer(new Vector2(28, 28));
        Input.FeedButton(0, false);
        IsLedByPointer(new Vector2(28, 28));
        Assert.False(IsLedByPointer(Vector2.Zero));
        Global.MainCamera = null;

        bool IsLedByPointer(Vector2 pulled)
        {
            _stick.position = pulled;
            Scene.UpdateLeaderDirection(false);
            Scene.UpdateSelectedObject();
            Input.BeginFrame();
            return Scene.LeftButtonDown;
        }
    }

    [Fact]
    public void The_hero_slides_along_a_wall_and_stands_in_a_corner()
    {
        Draw(1, 1, ["", "..##", "", "", ""]);
        _stick.position = new Vector2(28, 28);
        Scene.UpdateLeaderDirection(false);
        Assert.Equal("1 1 2 0 3 0".Length, Way.Length);
        Assert.DoesNotContain("2 1", Way);
        Draw(1, 1, ["###", "#.#", "###"]);
        Scene.UpdateLeaderDirection(false);
        Pass(0.5);
        Assert.Equal((Cell(1, 1), GActions.Stand), (Hero.Coordinate, Hero.Action));
    }

    [Fact]
    public void Who_pushes_straight_at_a_wall_slides_to_its_end_and_not_back()
    {
        Draw(1, 1, ["######", "#...##", "#...##", "#...##", "######"]);
        _stick.position = new Vector2(28, 28);
        for (var i = 0; i < 40; i++)
        {
            Scene.UpdateLeaderDirection(false);
            Pass(0.05);
        }
        var end = Hero.Coordinate;
        for (var i = 0; i < 20; i++)
        {
            Scene.UpdateLeaderDirection(false);
            Pass(0.05);
            Assert.Equal((end, GActions.Stand), (Hero.Coordinate, Hero.Action));
        }
    }

    [Fact]
    public void Who_slides_to_a_wall_s_end_does_not_slide_back_behind_it()
    {
        Draw(2, 6, ["#######", "#.....#", .. Enumerable.Repeat("#..#..#", 8), "#######"]);
        (Hero.Direction, _stick.position) = (4, new Vector2(28, 28));
        for (var i = 0; i < 60; i++)
        {
            Scene.UpdateLeaderDirection(false);
            Pass(0.05);
        }
        Assert.Equal((Cell(5, 1), GActions.Stand), (Hero.Coordinate, Hero.Action));
    }

    /// <summary>Between two stones there is room for one cell at a time.</summary>
    [Fact]
    public void The_hero_slides_round_stones_that_leave_little_room()
    {
        Draw(1, 1, ["####", "#.##", "##..#", "###.#", ""]);
        _stick.position = new Vector2(0, 40);
        for (var i = 0; i < 30; i++)
        {
            Scene.UpdateLeaderDirection(false);
            Pass(0.05);
        }
        Assert.True(Hero.Coordinate is { X: > 400, Y: > 400 }, $"he stands at {Hero.Coordinate}");
    }

    /// <summary>The villager stands at 5, 5, and the stick points from 1, 1 to him.</summary>
    [Theory]
    [InlineData(2, 2, true)]    // straight at him
    [InlineData(5, 5, false)]   // he has mounted where the villager stands
    [InlineData(1, 2, false)]   // past him
    public void A_rider_stops_before_a_villager_and_rides_into_nobody(int x, int y, bool stops)
    {
        Draw(x, y, []);
        Put(GSpriteTypes.NPC, 6, 5, 5);
        Hero.mHorseObject = new SceneObject("boar");
        _stick.position = new Vector2(0, 40);
        for (var i = 0; i < 40; i++)
        {
            Scene.UpdateLeaderDirection(false);
            Pass(0.05);
            Assert.True(x == 5 || Global.GetTwoPointDistance(Hero.Coordinate, Cell(5, 5)) > 150);
        }
        Assert.True(stops ? Hero.Coordinate == Cell(3, 3) : Hero.Coordinate is { X: > 800, Y: > 800 }, $"he stands at {Hero.Coordinate}");
    }

    [Fact]
    public void Near_its_middle_one_walks()
    {
        Draw(1, 1, []);
        Global.Data.MoveMode = 0;
        _stick.position = new Vector2(7, 7);
        Scene.UpdateLeaderDirection(false);
        Assert.Equal("1 1 2 1", Way);
    }
}
