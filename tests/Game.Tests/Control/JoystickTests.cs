/*
 * Checks how a pull of the joystick becomes a direction, a path and a movement of the leader, and
 * how it ends routes and mouse steering. The tests set the position of _stick, which the
 * constructor publishes as Global.Joystick, and then alternate UpdateLeaderDirection with
 * RunMovements as the frames of a game would. Maps are rows of text, with the row as y and the
 * column as x; # blocks a cell, and missing text leaves it free.
 */
using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The joystick moves the leader step by step, and interrupts everything automatic.</summary>
public sealed class JoystickTests : MapTestBase
{
    private readonly UIJoystick _stick = new SceneObject("stick").AddComponent<UIJoystick>();

    public JoystickTests() => Global.Joystick = _stick;

    /// <summary>
    /// Pairs of cell coordinates: "1 1 2 1" is a step from cell (1, 1) to cell (2, 1).
    /// </summary>
    private static string SentPath => string.Join(' ', GameInstance.Game.CurrentSession.RolePathString);

    public override void Dispose()
    {
        EngineObject.DestroyNow(_stick.Host);
        // Global.Joystick is static and would otherwise hand a destroyed joystick to the next
        // test.
        Global.Joystick = null;
        base.Dispose();
    }

    /// <summary>
    /// Both scales run clockwise, and -1 means no pull. In the scale of eight, up is 1 and right is
    /// 3. Its sectors meet 22.5 degrees from up, where x / y is about 0.41421, so 0.4142 still
    /// gives 1 and 0.4143 gives 2. In the scale of 36, up is 1, and each quarter turn adds 9. Left
    /// of up, 5.7 degrees (x = -0.1) still give 1, and 11.3 degrees (x = -0.2) give 0.
    /// </summary>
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
    public void Joystick_pulled_up_means_north_east(float x, float y, int eight, int thirtySix)
    {
        _stick.position = new Vector2(x, y) * 40;
        Assert.Equal((eight, thirtySix), (Global.GetInputDirection(_stick, out _), Global.GetInput36Direction(_stick, out _)));
    }

    [Fact]
    public void Joystick_held_in_one_direction_moves_without_stops()
    {
        LoadMap(1, 1, []);
        Global.Data.AutoRoadItemsList = [new RoadItem { MapID = 1, ToPos = Cell(9, 9) }];
        _stick.position = new Vector2(28, 28);
        for (var i = 0; i < 15; i++)
        {
            Scene.UpdateLeaderDirection(false);
            RunMovements(0.05);
            Assert.Equal(GActions.Run, LeaderSprite.Action);
        }
        // The first pull has dropped the route to (9, 9) that was set above.
        Assert.False(Global.HasRoute);
        // The leader runs straight east, and loses no time between two steps.
        Assert.InRange(LeaderSprite.cx, 150 + 0.7 * 600 - 10, 150 + 0.75 * 600);
        _stick.ResetJoystick();
        Scene.UpdateLeaderDirection(false);
        RunMovements(0.5);
        // He does not stop between cells: the step under way is finished, up to the centre of cell
        // 7 at x = 750.
        Assert.Equal((Cell(7, 1), GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
    }

    [Fact]
    public void Direction_key_while_the_mouse_is_held_interrupts_mouse_steering()
    {
        LoadMap(1, 1, []);
        GameLoop.Step(0.05); // the last frame may still have another object under the pointer
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        Input.BeginFrame();
        Input.FeedButton(0, true);
        Assert.True(IsLedByPointer(Vector2.Zero));
        Assert.False(IsLedByPointer(new Vector2(28, 28)));
        Assert.True(IsLedByPointer(Vector2.Zero));
        // A right click that hits no enemy does not stop the run.
        Input.FeedButton(1, true);
        Assert.True(IsLedByPointer(Vector2.Zero));
        Input.FeedButton(1, false);
        Assert.True(IsLedByPointer(Vector2.Zero));
        // The player releases the mouse button while the key is held.
        IsLedByPointer(new Vector2(28, 28));
        // The mouse goes first and the key afterwards. Letting go of the key must not revive
        // steering by a button that is no longer down.
        Input.FeedButton(0, false);
        IsLedByPointer(new Vector2(28, 28));
        Assert.False(IsLedByPointer(Vector2.Zero));
        Global.MainCamera = null;

        // Plays one frame. The joystick is handled before the mouse, so that its pull can end the
        // steering, and BeginFrame comes last, so that button changes fed by the caller belong to
        // the next call.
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
    public void Leader_steered_into_a_wall_slides_along_it()
    {
        LoadMap(1, 1, ["", "..##", "", "", ""]);
        _stick.position = new Vector2(28, 28);
        Scene.UpdateLeaderDirection(false);
        // The way round may lead through row 0 or row 2, so the length is compared: three cells
        // with one digit for each coordinate.
        Assert.Equal("1 1 2 0 3 0".Length, SentPath.Length);
        Assert.DoesNotContain("2 1", SentPath);
        // The leader is walled in on all sides, so there is nowhere to slide and he must not even
        // start to run.
        LoadMap(1, 1, ["###", "#.#", "###"]);
        Scene.UpdateLeaderDirection(false);
        RunMovements(0.5);
        Assert.Equal((Cell(1, 1), GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
    }

    [Fact]
    public void Leader_steered_straight_at_a_wall_slides_to_its_end_only()
    {
        LoadMap(1, 1, ["######", "#...##", "#...##", "#...##", "######"]);
        _stick.position = new Vector2(28, 28);
        for (var i = 0; i < 40; i++)
        {
            Scene.UpdateLeaderDirection(false);
            RunMovements(0.05);
        }
        var end = LeaderSprite.Coordinate;
        // After 2 s he has reached the end. One more second under the same pull must not make him
        // turn and slide back.
        for (var i = 0; i < 20; i++)
        {
            Scene.UpdateLeaderDirection(false);
            RunMovements(0.05);
            Assert.Equal((end, GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
        }
    }

    [Fact]
    public void Leader_at_the_end_of_a_wall_does_not_slide_back_behind_it()
    {
        // The wall in column 3 leaves row 1 as the passage. Pulled east and facing 4, he slides
        // down to row 1 and on to column 5. From there the outer wall would let him slide up
        // column 5, behind the inner wall, and this is what must not happen.
        LoadMap(2, 6, ["#######", "#.....#", .. Enumerable.Repeat("#..#..#", 8), "#######"]);
        (LeaderSprite.Direction, _stick.position) = (4, new Vector2(28, 28));
        for (var i = 0; i < 60; i++)
        {
            Scene.UpdateLeaderDirection(false);
            RunMovements(0.05);
        }
        Assert.Equal((Cell(5, 1), GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
    }

    /// <summary>Between the two rocks there is room for one cell only.</summary>
    [Fact]
    public void Leader_between_rocks_slides_through_the_gap()
    {
        LoadMap(1, 1, ["####", "#.##", "##..#", "###.#", ""]);
        _stick.position = new Vector2(0, 40);
        for (var i = 0; i < 30; i++)
        {
            Scene.UpdateLeaderDirection(false);
            RunMovements(0.05);
        }
        Assert.True(LeaderSprite.Coordinate is { X: > 400, Y: > 400 }, $"he stands at {LeaderSprite.Coordinate}");
    }

    /// <summary>The NPC stands at (5, 5), and the joystick points north-east.</summary>
    [Theory]
    [InlineData(2, 2, true)]    // straight at the NPC
    [InlineData(5, 5, false)]   // mounted at the place of the NPC
    [InlineData(1, 2, false)]   // past the NPC
    public void Rider_steered_at_an_npc_stops_in_front_of_it(int x, int y, bool isStopping)
    {
        LoadMap(x, y, []);
        AddSprite(GSpriteTypes.NPC, 6, 5, 5);
        LeaderSprite.mHorseObject = new SceneObject("mount");
        _stick.position = new Vector2(0, 40);
        for (var i = 0; i < 40; i++)
        {
            Scene.UpdateLeaderDirection(false);
            RunMovements(0.05);
            // The straight diagonal from (1, 2) would pass about 71 units from the NPC, so this
            // distance also proves that the rider goes round. The case that starts on the NPC is
            // exempt.
            Assert.True(x == 5 || Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(5, 5)) > 150);
        }
        Assert.True(isStopping ? LeaderSprite.Coordinate == Cell(3, 3) : LeaderSprite.Coordinate is { X: > 800, Y: > 800 },
            $"he stands at {LeaderSprite.Coordinate}");
    }

    [Fact]
    public void Joystick_near_its_centre_makes_the_leader_walk()
    {
        LoadMap(1, 1, []);
        Global.Data.MoveMode = 0;
        _stick.position = new Vector2(7, 7);
        Scene.UpdateLeaderDirection(false);
        // The small pull sends a path of a single step to the next cell in the east.
        Assert.Equal("1 1 2 1", SentPath);
    }
}
