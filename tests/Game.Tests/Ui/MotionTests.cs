/*
 * Checks time-driven movement by attaching components to _host, advancing the game loop with
 * Frames and comparing the resulting positions, scales and alpha values. A frame lasts 0.1 seconds
 * unless a test passes another length, so expected values follow from the elapsed share of a
 * duration. Several tests also change state in the middle of a movement, by stopping, reversing,
 * hiding or dragging, and check what is kept or restarted. The world is static, so Dispose empties
 * it after each test case.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Tween players, panel stretching, snapping lists and rolling rows.</summary>
public sealed class MotionTests : IDisposable
{
    private readonly SceneObject _host = new("Thing");

    /// <summary>
    /// Objects left behind would go on being updated by the frames of the next test.
    /// </summary>
    public void Dispose() => World.Clear(survivorsToo: true);

    private static void Frames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step(seconds);
    }

    [Fact]
    public void Tween_player_reports_the_end_of_its_last_tween_once()
    {
        _host.AddComponent<UIWidget>();
        var player = TweenPlay.Get(_host);
        var finished = 0;
        // A callback with the wrong sender or arguments adds 100 instead of 1, so a single counter
        // reveals both bad and repeated calls.
        player.OnTweenFinish += (sender, e) => finished += sender == player && e == null ? 1 : 100;
        player.PlayForward();
        Frames(3);
        // With no kind of tween switched on, playing reports nothing and creates no tween. The one
        // component counted is the player itself.
        Assert.Equal((0, 1), (finished, _host.Components.Count(static part => part is TweenPlay or UITween)));

        player.UsePosition = true;
        player.UseAlpha = true;
        player.TPData = new TweenData { duration = 0.3f, to = new Vector3(30, 0, 0), aniCurve = Curve.Linear };
        // Alpha uses only the X of these vectors; the 9s would show up in the result if another
        // component were read.
        player.TAData = new TweenData
        {
            duration = 0.8f,
            from = new Vector3(0.2f, 9, 9),
            to = new Vector3(0.8f, 9, 9),
            aniCurve = Curve.Linear
        };
        player.PlayForward();
        Frames(5);
        Assert.Equal((0, true, false, true), (finished, player.TPFinish, player.TAFinish, player.TRFinish));
        // After 0.5 of 0.8 seconds alpha is 0.2 + 0.6 * 0.625 = 0.575. The position needed only
        // 0.3 seconds and is done, but the end is not reported until alpha finishes too.
        Assert.Equal((30, 0.575f), (_host.Transform.LocalPosition.X, MathF.Round(player.AlphaTween.value, 3)));

        // Stopped tweens keep their value, and playing again adds no second callback.
        player.Stop();
        Frames(9);
        Assert.Equal((0, 0.575f), (finished, MathF.Round(player.AlphaTween.value, 3)));
        // Open resumes from 0.575 with 0.3 seconds left, so four frames are enough. A restart
        // would need eight.
        player.Open();
        Frames(4);
        Assert.Equal((1, 0.8f), (finished, player.AlphaTween.value));
        player.ResetToBeginning();
        player.PlayForward();
        Frames(1);
        // Turning back after one frame means the forward run never ends, so only the end of the
        // reverse run raises the count to 2.
        player.PlayReverse();
        Frames(10);
        Assert.Equal((2, 0, 0.2f), (finished, _host.Transform.LocalPosition.X, player.AlphaTween.value));

        // The player owns the tweens it created, so they must disappear with it.
        EngineObject.Destroy(player);
        Frames(1);
        Assert.Null(_host.GetComponent<UITween>());
    }

    [Fact]
    public void Tween_player_starts_when_its_object_is_shown()
    {
        // Hidden before the component is added, so that the first enabling happens in the
        // SetActive(true) below. The starting scale of 0.6 must apply at once, before any frame.
        _host.SetActive(false);
        _host.AddComponent(new TweenPlay { UseScale = true, PlayOnEnable = true, TSData = TweenDataManager.TS_AwardGoodsTipsIcon });
        _host.SetActive(true);
        Assert.Equal(0.6f, _host.Transform.LocalScale.X);
        var largestScale = 0f;
        for (var i = 0; i < 25; i++)
        {
            Frames(1, 1 / 60.0);
            largestScale = Math.Max(largestScale, _host.Transform.LocalScale.X);
        }
        // The curve overshoots its target of 1 before settling, so the maximum is tracked frame by
        // frame.
        Assert.InRange(largestScale, 1.05f, 1.1f);
        Assert.Equal(1, _host.Transform.LocalScale.X);

        var simple = new SceneObject("Simple");
        var tween = simple.AddComponent(new TweenPosition { to = new Vector3(5, 0, 0), duration = 0.2f });
        var replay = simple.AddComponent(new SVTweenPlay());
        replay.Init();
        Frames(5);
        foreach (var isForward in new[] { true, false })
        {
            tween.Play(isForward);
            Frames(5);
            simple.SetActive(false);
            simple.SetActive(true);
            // Showing the object again restarts the tween forwards from 0, even if it last played
            // in reverse.
            Assert.Equal((0, true), (simple.Transform.LocalPosition.X, tween.Enabled));
            Frames(5);
            Assert.Equal(5, simple.Transform.LocalPosition.X);
        }
    }

    [Fact]
    public void Panel_stretches_to_its_target_scale()
    {
        // There is no panel on the object yet, so the value reads 0 and the target of 2 has no
        // effect on it.
        Assert.Equal(0, TweenPanelStretch.Begin(_host, 0, 2).value);
        var panel = _host.AddComponent<UIPanel>();
        // A duration of 0 applies the target immediately and leaves the tween disabled.
        Assert.Equal((false, 2), (TweenPanelStretch.Begin(_host, 0, 2).Enabled, panel.stretchScale));
        TweenPanelStretch.Begin(_host, 0.2f, 1);
        Frames(1);
        // Half of the 0.2 seconds has passed on the way from 2 to 1, so a linear curve would give
        // 1.5; the range leaves room for easing.
        Assert.InRange(panel.stretchScale, 1.2f, 1.8f);
    }

    /// <summary>
    /// The offset is rounded to whole cells: 119 / 80 is 1.49 and gives 1 cell or 80, while 121 /
    /// 80 is 1.51 and gives 160. The horizontal -130 ends at 0 and not at -100.
    /// </summary>
    [Theory]
    [InlineData(ArrangementList.Arrangement.Vertical, 119, 80)]
    [InlineData(ArrangementList.Arrangement.Vertical, 121, 160)]
    [InlineData(ArrangementList.Arrangement.Horizontal, 130, 100)]
    [InlineData(ArrangementList.Arrangement.Horizontal, 170, 200)]
    [InlineData(ArrangementList.Arrangement.Horizontal, -130, 0)]
    public void Dragged_list_snaps_to_a_cell(ArrangementList.Arrangement arrangement, float from, float to)
    {
        _host.AddComponent(new ArrangementList { _Arrangement = arrangement, CellWidth = 100, CellHeight = 80 }).OnDragFinish();
        var axis = arrangement == ArrangementList.Arrangement.Vertical ? Vector3.UnitY : Vector3.UnitX;
        _host.Transform.LocalPosition = axis * from;
        _host.GetComponent<ArrangementList>()!.OnDragFinish();
        Frames(30);
        Assert.Equal(axis * to, _host.Transform.LocalPosition);
    }

    /// <summary>For each arrangement and direction, rolling items stay one cell apart, also from the last to the first.</summary>
    [Theory]
    [InlineData(UIArrangement.Horizontal, UIPivot.Left, 50)]
    [InlineData(UIArrangement.Horizontal, UIPivot.Left, -50)]
    [InlineData(UIArrangement.Horizontal, UIPivot.Right, 50)]
    [InlineData(UIArrangement.Vertical, UIPivot.Top, 50)]
    public void Rolling_row_has_no_gaps(UIArrangement arrangement, UIPivot pivot, float cell)
    {
        var grid = _host.AddComponent(new UIGrid { arrangement = arrangement, pivot = pivot, cellWidth = cell, cellHeight = cell });
        var items = Enumerable.Range(0, 4).Select(_ => new SceneObject("Item", _host).Transform).ToList();
        grid.Reposition();
        var roll = _host.AddComponent(new AutoRoll { mGrid = grid, mRollSpeed = 10 });
        roll.SetAnimState(true);
        roll.InitGameObj([]);
        // An empty list must stop the roll, and the call with real items below has to start it
        // again.
        Assert.True(roll.mStop);
        roll.InitGameObj(items);
        var positions = new HashSet<float>();
        for (var frame = 0; frame < 60; frame++)
        {
            Frames(1);
            var current = items.Select(item => arrangement == UIArrangement.Horizontal ? item.LocalPosition.X
                : item.LocalPosition.Y).Order().ToArray();
            positions.UnionWith(current);
            // Four items one cell apart span 150. The bounds leave room for the frames around an
            // item's jump from one end to the other.
            Assert.InRange(current[^1] - current[0], 3 * 50 - 10, 4 * 50);
            Assert.Equal(4, current.Distinct().Count());
        }
        // The items move 10 per frame through a loop of 4 * 50 = 200, which makes about 20
        // distinct positions. Sixty frames are three rounds, so rounding drift or uneven jumps
        // would push the count above 22.
        Assert.InRange(positions.Count, 20, 22);
    }

    [Fact]
    public void Entries_shrink_with_their_distance_from_the_center()
    {
        var panel = _host.AddComponent(new UIPanel { clipping = UIClipping.SoftEdges, baseClipRegion = new Vector4(0, 0, 300, 100) });
        var list = new SceneObject("List", panel.Host)
            .AddComponent(new UIGradationOnChild
            {
                ScaleDist = 10000,
                aniCurve = new Curve(new CurveKey(0, 1, -0.5f, -0.5f), new CurveKey(1, 0.5f, -0.5f, -0.5f))
            });
        var middle = new SceneObject("Middle", list.Host);
        var edge = new SceneObject("Edge", list.Host);
        edge.Transform.LocalPosition = new Vector3(150, 0, 0);
        Frames(1);
        // Without a scroll view it disables itself.
        Assert.Equal((false, 1), (list.Enabled, edge.Transform.LocalScale.X));
        var view = _host.AddComponent<UIScrollView>();
        list.Enabled = true;
        Frames(1);
        // The clip region is 300 wide, so the edge entry at 150 lies a full half-width from the
        // center and gets the curve's end value, 0.5.
        Assert.Equal((1, 0.5f), (middle.Transform.LocalScale.X, edge.Transform.LocalScale.X));

        // Calling the view's delegates directly requires that the list has subscribed to them.
        // After the stop, scales are frozen: the moved entry keeps 0.5 until a drag starts.
        view.onStoppedMoving!();
        edge.Transform.LocalPosition = Vector3.Zero;
        Frames(1);
        Assert.Equal(0.5f, edge.Transform.LocalScale.X);
        view.onDragStarted!();
        Frames(1);
        Assert.Equal(1, edge.Transform.LocalScale.X);
    }
}
