using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Heroes are turned to the front with the mouse.</summary>
public sealed class TurntableTests : IDisposable
{
    private readonly StartCreater _table;
    private readonly List<(int From, int To)> _turns = [];

    public TurntableTests()
    {
        World.Clear(survivorsToo: true);
        // Ends a click that belongs to another test.
        GameLoop.Step(1);
        _table = new SceneObject("table").AddComponent<StartCreater>();
        _table.OnDragEndHandle += (from, to) => _turns.Add((from, to));
    }

    public void Dispose() => World.Clear(survivorsToo: true);

    // The distance counts from the point where the drag is recognised, some pixels after the press.
    [Theory]
    [InlineData(6, 0, -110, 1)]
    [InlineData(6, 0, -106, 0)]
    [InlineData(6, 0, 110, 5)]
    [InlineData(6, 5, -110, 0)]
    [InlineData(4, 3, -110, 3)]
    [InlineData(4, 0, 110, 0)]
    public void Drag_turns_the_next_pillar_to_the_front(int range, int from, int distance, int to)
    {
        _table.RotationRange = range;
        _table.JumpTo(from, 0);
        var arrivals = new List<int>();
        _table.onChange += arrivals.Add;
        Drag(distance);
        Assert.Equal([(from, to)], _turns);
        Assert.Equal(to, _table.CenterIndex);
        for (var i = 0; i < 30; i++) StepFrame();
        // If the same pillar stays in front, no change is reported.
        Assert.Equal(from == to ? [] : [to], arrivals);
    }

    /// <summary>A swipe takes about 0.1 s, which may be only one or two frames at a low frame rate.</summary>
    [Theory]
    [InlineData(-107, 1)]
    [InlineData(-107, 0)]
    [InlineData(-106, 0, 0)]
    public void Fast_swipe_turns_the_table_at_a_low_frame_rate(int distance, int frames, int to = 1)
    {
        Input.FeedPointer(new Vector2(500, 300));
        Input.FeedButton(0, true);
        StepFrame();
        Input.FeedPointer(new Vector2(500 + distance, 300));
        for (var i = 0; i < frames; i++) StepFrame();
        Input.FeedButton(0, false);
        StepFrame();
        Assert.Equal([(0, to)], _turns);
    }

    [Fact]
    public void Press_before_the_turntable_is_enabled_is_ignored()
    {
        _table.IsEnable = false;
        Input.FeedButton(0, true);
        StepFrame();
        _table.IsEnable = true;
        Input.FeedPointer(new Vector2(900, 300));
        StepFrame();
        Input.FeedButton(0, false);
        StepFrame();
        Assert.Empty(_turns);
    }

    [Fact]
    public void Rotated_hero_faces_the_player_on_the_next_page()
    {
        var pillar = new SceneObject("pillar", _table.Host);
        pillar.AddComponent(new BoxCollider { Size = new Vector3(4) });
        pillar.Transform.Position = new Vector3(0, 0, 10);
        new SceneObject("hero", pillar).AddComponent<Animator>();
        (_table.creaters, _table.Camera) = ([pillar.Transform], new SceneObject("eye").AddComponent<Camera>());
        Input.FeedPointer(new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2);
        Input.FeedButton(0, true);
        StepFrame();
        for (var i = 0; i < 2; i++)
        {
            Input.FeedPointer(Input.PointerPosition + new Vector2(60, 0));
            StepFrame();
        }
        Input.FeedButton(0, false);
        StepFrame();
        Assert.NotEqual(Quaternion.Identity, pillar.Transform.LocalRotation);
        _table.JumpTo(0, 0);
        Assert.Equal(Quaternion.Identity, pillar.Transform.LocalRotation);
    }

    /// <summary>Regression: a click on a pillar did nothing if the pointer was still moving.</summary>
    [Fact]
    public void Short_drag_on_a_pillar_counts_as_a_click()
    {
        var pillar = new SceneObject("pillar", _table.Host);
        pillar.AddComponent(new BoxCollider { Size = new Vector3(4) });
        pillar.Transform.Position = new Vector3(0, 0, 10);
        (_table.creaters, _table.Camera) = ([pillar.Transform], new SceneObject("eye").AddComponent<Camera>());
        var clicked = new List<int>();
        _table.OnClickHandle += (index, _) => clicked.Add(index);
        var middle = new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2;
        Input.FeedPointer(middle);
        Input.FeedButton(0, true);
        StepFrame();
        Input.FeedPointer(middle + new Vector2(15, 4));
        StepFrame();
        Input.FeedButton(0, false);
        StepFrame();
        Assert.Equal([0], clicked);
    }

    private static void Drag(int distance)
    {
        Input.FeedPointer(new Vector2(500, 300));
        Input.FeedButton(0, true);
        StepFrame();
        Input.FeedPointer(new Vector2(500 + 6 * Math.Sign(distance), 300));
        StepFrame();
        Input.FeedPointer(new Vector2(500 + distance, 300));
        StepFrame();
        Input.FeedButton(0, false);
        StepFrame();
    }

    private static void StepFrame()
    {
        GameLoop.Step(1 / 60.0);
        Input.BeginFrame();
    }
}
