/*
 * Runs tweens, a grid and a scroll view through simulated frames and compares the results with
 * values worked out by hand. The numbers rest on 60 frames per second, so Step(15) is a quarter of
 * a second. The scrolling tests build their list with AddScroll and measure it with Hidden. Its
 * window is 200 units high, so content of height h scrolls from 0 to h - 200, and one wheel notch
 * is worth 60 units. Tests that set the static GameLoop.UpdateGame hook clear it afterwards,
 * because it would otherwise run in later tests.
 */
using Xunit;

namespace Dawnmere.Widgets.Tests;

/// <summary>Tests tweens, springs, grids and scrolling.</summary>
public sealed class MotionTests : WidgetTestBase
{
    /// <summary>
    /// The delay of 0.25 seconds takes 15 frames and the move of 0.5 seconds another 30. The way
    /// back has no delay, so it is half done after 15 frames.
    /// </summary>
    [Fact]
    public void Tween_plays_forward_and_back_and_reports_its_end()
    {
        var widget = Add<UIWidget>(Top);
        var done = 0;
        var tween = TweenPosition.Begin(widget.Host, 0.5f, new Vector3(100, 0, 0));
        tween.animationCurve = Curve.Linear;
        tween.delay = 0.25f;
        tween.AddOnFinished(() => done++);
        Step(15);
        Assert.Equal(0, widget.Transform.LocalPosition.X, 0.1f);
        // Now 15 of the 30 moving frames have passed, so x is near 50. One frame moves it by 100 /
        // 30 = 3.3 units, which the tolerance of 4 covers.
        Step(15);
        Assert.Equal(50, widget.Transform.LocalPosition.X, 4f);
        Step(20);
        Assert.Equal((100f, 1, false), (widget.Transform.LocalPosition.X, done, tween.Enabled));
        tween.delay = 0;
        tween.PlayReverse();
        Step(15);
        // A disabled tween keeps its progress: these 15 frames change nothing, and after enabling
        // it needs about 15 more to get from 50 to 0.
        tween.Enabled = false;
        Step(15);
        Assert.Equal(50, widget.Transform.LocalPosition.X, 4f);
        tween.Enabled = true;
        Step(20);
        Assert.Equal((0f, 2), (widget.Transform.LocalPosition.X, done));
    }

    /// <summary>Regression: the object was visible in its full size for one frame.</summary>
    [Fact]
    public void Tween_applies_its_start_value_before_the_first_frame()
    {
        var sceneObject = new SceneObject("thing", Top);
        sceneObject.SetActive(false);
        sceneObject.AddComponent(new TweenScale { from = new Vector3(0.1f) });
        // The object becomes active in the middle of a frame, so the tween has to write its scale
        // within that same frame.
        GameLoop.UpdateGame = () => sceneObject.SetActive(true);
        Step(1);
        GameLoop.UpdateGame = null;
        Assert.Equal(0.1f, sceneObject.Transform.LocalScale.X, 0.01f);
    }

    /// <summary>Regression: a toggle that is off appeared as on for one frame.</summary>
    [Fact]
    public void Tween_without_duration_applies_its_end_value_before_the_first_frame()
    {
        var mark = Add<UIWidget>(Top);
        // The second argument is the duration. With 0, the end value has to be there after the
        // very frame that starts the tween.
        GameLoop.UpdateGame = () => TweenAlpha.Begin(mark.Host, 0, 0);
        Step(1);
        GameLoop.UpdateGame = null;
        Assert.Equal(0, mark.alpha);
    }

    /// <summary>
    /// Forward begins at from = 0, backward at to = 1. No frame is run here, so the resets have to
    /// write the alpha themselves.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void Reset_moves_to_the_ends_of_the_current_direction(bool forward, float start)
    {
        var widget = Add<UIWidget>(Top);
        var tween = TweenAlpha.Begin(widget.Host, 1, 0);
        tween.from = 0;
        tween.to = 1;
        tween.Play(forward);
        tween.ResetToBeginning();
        Assert.Equal(start, widget.alpha);
        tween.ResetToEnd();
        Assert.Equal(1 - start, widget.alpha);
        // Halfway is the same value from both ends, so 0.5 is expected in both directions.
        tween.ResetToBeginning(0.5f);
        Assert.Equal(0.5f, widget.alpha, 0.01f);
    }

    /// <summary>
    /// One pass takes 60 frames. Loop is halfway through its second pass after 90, so x is 50.
    /// PingPong has come back by a quarter after 75 frames, so 75; after 135 it has done 2.25
    /// passes and is a quarter on its way out again, so 25.
    /// </summary>
    [Theory]
    [InlineData(UITweenStyle.Loop, 90, 50)]
    [InlineData(UITweenStyle.PingPong, 75, 75)]
    [InlineData(UITweenStyle.PingPong, 135, 25)]
    public void Looping_tween_repeats_in_its_style(UITweenStyle style, int frames, float x)
    {
        var tween = TweenPosition.Begin(Add<UIWidget>(Top).Host, 1, new Vector3(100, 0, 0));
        tween.animationCurve = Curve.Linear;
        tween.style = style;
        Step(frames);
        Assert.Equal(x, tween.value.X, 3f);
    }

    /// <summary>
    /// With 0 per line there is no limit, so the five cells form one row from 0 to 40. The pivot
    /// Center shifts that row by half its length, to -20 up to 20.
    /// </summary>
    [Theory]
    [InlineData(UIArrangement.Horizontal, 2, UIPivot.TopLeft, "0,0 10,0 0,-20 10,-20 0,-40")]
    [InlineData(UIArrangement.Vertical, 2, UIPivot.TopLeft, "0,0 0,-20 10,0 10,-20 20,0")]
    [InlineData(UIArrangement.Horizontal, 0, UIPivot.TopLeft, "0,0 10,0 20,0 30,0 40,0")]
    [InlineData(UIArrangement.Horizontal, 0, UIPivot.Center, "-20,0 -10,0 0,0 10,0 20,0")]
    public void Grid_arranges_active_children_in_lines(UIArrangement arrangement, int perLine, UIPivot pivot, string places)
    {
        var grid = new SceneObject("grid", Top).AddComponent(new UIGrid
        { arrangement = arrangement, maxPerLine = perLine, cellWidth = 10, cellHeight = 20, pivot = pivot });
        // The cell with index 3 is inactive and must leave no gap: index 4 takes the place that it
        // would have had.
        for (var i = 0; i < 6; i++)
            new SceneObject("cell", grid.Host).SetActive(i != 3);
        grid.repositionNow = true;
        Step();
        var shown = Enumerable.Range(0, 6).Where(i => i != 3).Select(i => grid.Transform.GetChild(i).LocalPosition);
        Assert.Equal(places, string.Join(' ', shown.Select(place => $"{place.X},{place.Y}")));
    }

    /// <summary>
    /// Builds a list that is scrolled to its top, so Hidden starts at 0. The content is as wide as
    /// the window and has a collider, which lets the pointer hit it.
    /// </summary>
    private (UIPanel Panel, UIScrollView View, UITexture Content) AddScroll(int contentHeight, SceneObject? window = null)
    {
        var panel = AddPanel(window ?? Top, 5);
        panel.clipping = UIClipping.SoftEdges;
        panel.baseClipRegion = new Vector4(0, 0, 200, 200);
        // A soft border could take space from the window and shift the ends, so it is set to zero
        // to keep the expected distances exact.
        panel.clipSoftness = Vector2.Zero;
        var view = panel.Host.AddComponent<UIScrollView>();
        var content = AddPicture(panel.Host, Texture2D.White, 0);
        // The size comes first, because the collider is fitted to it and ResetPosition needs the
        // final bounds to find the top.
        content.Resize(200, contentHeight);
        UITools.FitCollider(content.Host);
        view.ResetPosition();
        Step();
        return (panel, view, content);
    }

    /// <summary>Returns how far the content is scrolled from its top, in units.</summary>
    private static float Hidden(UIScrollView view) =>
        view.bounds.Max.Y - view.panel!.finalClipRegion.Y - view.panel.finalClipRegion.W / 2;

    /// <summary>
    /// 600 units in a window of 200 leave 400 to scroll. Content of 100 units fits, so it must stay
    /// at 0.
    /// </summary>
    [Theory]
    [InlineData(600, 400)]
    [InlineData(100, 0)]
    public void Wheel_stops_at_the_end_of_the_content(int height, float hidden)
    {
        var view = AddScroll(height).View;
        // The short content fills just the upper half of the window, y from 0 to 100, so the
        // pointer has to be above the middle to hit it.
        Point(0, 60);
        for (var notch = 0; notch < 30; notch++)
        {
            Input.FeedWheel(-1);
            Step(2);
        }
        Step(60);
        Assert.Equal(hidden, Hidden(view), 0.5f);
    }

    /// <summary>Regression: the rows were shifted by 200 pixels for a moment, and clicks hit others than those the player saw.</summary>
    [Fact]
    public void Wheel_beyond_the_top_barely_moves_the_content_in_a_long_frame()
    {
        var view = AddScroll(600).View;
        Point(0, 60);
        // Five notches would be 300 units if they were applied in full, but less than one notch
        // may show beyond the top.
        for (var notch = 0; notch < 5; notch++) Input.FeedWheel(1);
        GameLoop.Step(0.3);
        Assert.InRange(Hidden(view), -60, 0);
        Step(60);
        Assert.Equal(0, Hidden(view), 0.5f);
    }

    /// <summary>
    /// The pointer goes from 0,0 to 0,first and then to x,y. Moving 15 sideways and 3 up is still a
    /// click, 15 up scrolls instead. In the third case the way of 80 counts although the pointer
    /// ends near its start.
    /// </summary>
    [Theory]
    [InlineData(600, 0, 15, 3, 1)]
    [InlineData(600, 0, 3, 15, 0)]
    [InlineData(600, 80, 3, 3, 0)] // the list was scrolled down and back
    [InlineData(180, 0, 3, 15, 1)] // the list is too short to scroll
    public void Small_movement_that_scrolls_no_list_counts_as_a_click(int height, int first, int x, int y, int expected)
    {
        var clicks = 0;
        var row = AddScroll(height).Content;
        UIEventListener.Get(row.Host).onClick = _ => clicks++;
        Point(0, 0);
        Press(true);
        Point(0, first);
        Point(x, y);
        Press(false);
        Assert.Equal(expected, clicks);
    }

    /// <summary>Rows may disappear while the player scrolls or clicks.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void List_that_gets_shorter_scrolls_back_to_its_end(bool isPressed)
    {
        var (_, view, content) = AddScroll(600);
        Point(0, 60);
        // 15 notches ask for 900 units, more than the 400 there are, so the list is driven to its
        // end.
        for (var notch = 0; notch < 15; notch++)
        {
            Input.FeedWheel(-1);
            Step(2);
        }
        // With a press, the list first comes to rest and is then held. Without one, it may still
        // be moving when the content shrinks.
        if (isPressed)
        {
            Step(60);
            Input.FeedButton(0, true);
            Step();
        }
        content.Resize(200, 400);
        // The content shrinks around its middle, so its top sinks by 100. Moving it up by 100
        // keeps the top in place and removes the rows at the bottom, which leaves the list 200
        // units beyond its new end.
        content.Transform.LocalPosition += new Vector3(0, 100, 0);
        view.OnContentResized();
        Input.FeedButton(0, false);
        Step(60);
        Assert.Equal(200, Hidden(view), 0.5f);
    }

    [Fact]
    public void Wheel_scrolls_a_list_while_something_in_it_is_dragged()
    {
        var (panel, view, _) = AddScroll(600);
        var thing = AddPicture(panel.Host, Texture2D.White, 1);
        thing.Host.AddComponent<UITextInput>();
        // Cancels the position of the panel, so that the thing lies at the origin of the panel's
        // parent, under the pointer, and not scrolled away with the content.
        thing.Transform.LocalPosition = -panel.Transform.LocalPosition;
        UITools.FitCollider(thing.Host);
        Step();
        Point(0, 0);
        Press(true);
        Point(0, 30);
        // The thing under the pointer keeps the drag for itself, so moving it by 30 must not
        // scroll the list.
        Assert.Equal(0, Hidden(view), 0.5f);
        Input.FeedWheel(-1);
        Step(60);
        Assert.Equal(60, Hidden(view), 2f);
        Press(false);
    }

    [Fact]
    public void Drag_scrolls_the_content_and_its_ends_spring_back()
    {
        var (panel, view, _) = AddScroll(600);
        var moves = 0;
        panel.onClipMove = _ => moves++;
        var stopped = 0;
        view.onStoppedMoving += () => stopped++;
        Assert.Equal(0, Hidden(view), 0.01f);
        Point(0, 0);
        Press(true);
        Point(0, 30);
        Point(0, 60);
        Assert.Equal(60, Hidden(view), 0.5f);
        Assert.True(moves > 0);
        // Copied while the list is scrolled by 60, to compare with the corners after the glide.
        var corners = panel.worldCorners.ToArray();
        Press(false);
        Step(200);
        Assert.True(Hidden(view) > 100, "it glides on");
        Assert.Equal(1, stopped);
        for (var i = 0; i < 4; i++)
            Assert.True(Vector3.Distance(corners[i], panel.worldCorners[i]) < 1e-4f, "the window itself stands still");
        Point(0, 90);
        Press(true);
        // Pulls down by 2090 units, more than the whole range of 400, so the list ends up beyond
        // its top wherever the glide had stopped.
        Point(0, -2000);
        Press(false);
        Step(200);
        Assert.Equal(0, Hidden(view), 0.5f);
    }

    [Fact]
    public void Wheel_scrolls_by_one_step_and_updates_the_scroll_bar()
    {
        var (_, view, _) = AddScroll(600);
        var track = AddPicture(Top, Texture2D.White, 10);
        track.Resize(10, 200);
        view.verticalScrollBar = track.Host.AddComponent(new UIScrollBar
        { backgroundWidget = track, direction = UISlideDirection.TopToBottom });
        // The bar was assigned when the view was already running. Switching the view off and on
        // runs its enabling code again, now with the bar.
        view.Enabled = false;
        view.Enabled = true;
        view.UpdateScrollbars();
        Point(0, 0);
        Input.FeedWheel(-1);
        Step(120);
        Assert.Equal(60, Hidden(view), 2f);
        // The bar shows the visible share, 200 / 600, and its value is the scrolled share, 60 /
        // 400 = 0.15.
        Assert.Equal((1 / 3f, 60 / 400f), (view.verticalScrollBar.barSize, MathF.Round(view.verticalScrollBar.value, 2)));
        Input.FeedWheel(-100);
        Step(200);
        Assert.Equal(400, Hidden(view), 1f);
    }

    [Fact]
    public void Pointer_between_the_rows_scrolls_the_list()
    {
        var window = AddPicture(AddPanel(Top, 1).Host, Texture2D.White, 0);
        window.Resize(400, 400);
        UITools.FitCollider(window.Host);
        var (_, view, content) = AddScroll(600, window.Host);
        // The row's collider covers only its right part, so the pointer is beside it.
        content.GetComponent<BoxCollider>()!.Center = new Vector3(100, 0, 0);
        // The shifted collider covers x from 0 to 200, while the window of the list reaches from
        // -100 to 100. At -50 the pointer is inside the list but hits the picture behind it.
        Point(-50, 0);
        Assert.Same(window.Host, UIPointer.hoveredObject);
        Input.FeedWheel(-1);
        Step(120);
        Assert.Equal(60, Hidden(view), 2f);
        Press(true);
        Point(-50, 40);
        // The drag of 40 adds to the 60 units from the wheel.
        Assert.Equal(100, Hidden(view), 2f);
        Press(false);
        Step(200);
        var before = Hidden(view);
        // Outside of the list the wheel has no effect.
        Point(-150, 0);
        Input.FeedWheel(1);
        Step(120);
        Assert.Equal(before, Hidden(view));
    }

    [Fact]
    public void Content_shorter_than_the_view_returns_to_its_start()
    {
        var (_, view, _) = AddScroll(50);
        Assert.Equal(0, Hidden(view), 0.01f);
        // Content of 50 units lies at the top of the window, y from 50 to 100, so 80 hits it.
        Point(0, 80);
        Press(true);
        Point(0, 0);
        Press(false);
        Step(200);
        Assert.Equal(0, Hidden(view), 0.5f);
    }
}
