using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>What moves in panels: tween players, snapping lists, rolling rows.</summary>
public sealed class MotionTests : IDisposable
{
    private readonly SceneObject _thing = new("Thing");

    public void Dispose() => World.Clear(survivorsToo: true);

    private static void Frames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step(seconds);
    }

    [Fact]
    public void A_player_tells_once_when_its_last_tween_ends()
    {
        _thing.AddComponent<UIWidget>();
        var player = TweenPlay.Get(_thing);
        var finished = 0;
        player.OnTweenFinish += (sender, e) => finished += sender == player && e == null ? 1 : 100;
        player.PlayForward();
        Frames(3);
        Assert.Equal((0, 1), (finished, _thing.Components.Count(static part => part is TweenPlay or UITween)));

        player.UsePosition = true;
        player.UseAlpha = true;
        player.TPData = new TweenData { duration = 0.3f, to = new Vector3(30, 0, 0), aniCurve = Curve.Linear };
        player.TAData = new TweenData { duration = 0.8f, from = new Vector3(0.2f, 9, 9), to = new Vector3(0.8f, 9, 9),
            aniCurve = Curve.Linear };
        player.PlayForward();
        Frames(5);
        Assert.Equal((0, true, false, true), (finished, player.TPFinish, player.TAFinish, player.TRFinish));
        Assert.Equal((30, 0.575f), (_thing.Transform.LocalPosition.X, MathF.Round(player.AlphaTween.value, 3)));

        // Held tweens keep their place, and a second play adds no second call.
        player.Stop();
        Frames(9);
        Assert.Equal((0, 0.575f), (finished, MathF.Round(player.AlphaTween.value, 3)));
        player.Open();
        Frames(4);
        Assert.Equal((1, 0.8f), (finished, player.AlphaTween.value));
        player.ResetToBeginning();
        player.PlayForward();
        Frames(1);
        player.PlayReverse();
        Frames(10);
        Assert.Equal((2, 0, 0.2f), (finished, _thing.Transform.LocalPosition.X, player.AlphaTween.value));

        EngineObject.Destroy(player);
        Frames(1);
        Assert.Null(_thing.GetComponent<UITween>());
    }

    [Fact]
    public void A_player_begins_when_its_object_shows()
    {
        _thing.SetActive(false);
        _thing.AddComponent(new TweenPlay { UseScale = true, PlayOnEnable = true, TSData = TweenDataManager.TS_AwardGoodsTipsIcon });
        _thing.SetActive(true);
        Assert.Equal(0.6f, _thing.Transform.LocalScale.X);
        var most = 0f;
        for (var i = 0; i < 25; i++)
        {
            Frames(1, 1 / 60.0);
            most = Math.Max(most, _thing.Transform.LocalScale.X);
        }
        Assert.InRange(most, 1.05f, 1.1f);
        Assert.Equal(1, _thing.Transform.LocalScale.X);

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
            Assert.Equal((0, true), (simple.Transform.LocalPosition.X, tween.Enabled));
            Frames(5);
            Assert.Equal(5, simple.Transform.LocalPosition.X);
        }
    }

    [Fact]
    public void A_panel_unrolls()
    {
        Assert.Equal(0, TweenPanelStretch.Begin(_thing, 0, 2).value);
        var panel = _thing.AddComponent<UIPanel>();
        Assert.Equal((false, 2), (TweenPanelStretch.Begin(_thing, 0, 2).Enabled, panel.stretchScale));
        TweenPanelStretch.Begin(_thing, 0.2f, 1);
        Frames(1);
        Assert.InRange(panel.stretchScale, 1.2f, 1.8f);
    }

    [Theory]
    [InlineData(ArrangementList.Arrangement.Vertical, 119, 80)]
    [InlineData(ArrangementList.Arrangement.Vertical, 121, 160)]
    [InlineData(ArrangementList.Arrangement.Horizontal, 130, 100)]
    [InlineData(ArrangementList.Arrangement.Horizontal, 170, 200)]
    [InlineData(ArrangementList.Arrangement.Horizontal, -130, 0)]
    public void A_list_comes_to_rest_on_a_cell(ArrangementList.Arrangement way, float from, float to)
    {
        _thing.AddComponent(new ArrangementList { _Arrangement = way, CellWidth = 100, CellHeight = 80 }).OnDragFinish();
        var along = way == ArrangementList.Arrangement.Vertical ? Vector3.UnitY : Vector3.UnitX;
        _thing.Transform.LocalPosition = along * from;
        _thing.GetComponent<ArrangementList>()!.OnDragFinish();
        Frames(30);
        Assert.Equal(along * to, _thing.Transform.LocalPosition);
    }

    /// <summary>However a row grows, it rolls without ever tearing: its entries stay one cell apart, round the end.</summary>
    [Theory]
    [InlineData(UIArrangement.Horizontal, UIPivot.Left, 50)]
    [InlineData(UIArrangement.Horizontal, UIPivot.Left, -50)]
    [InlineData(UIArrangement.Horizontal, UIPivot.Right, 50)]
    [InlineData(UIArrangement.Vertical, UIPivot.Top, 50)]
    public void A_row_rolls_round(UIArrangement arrangement, UIPivot pivot, float cell)
    {
        var grid = _thing.AddComponent(new UIGrid { arrangement = arrangement, pivot = pivot, cellWidth = cell, cellHeight = cell });
        var items = Enumerable.Range(0, 4).Select(_ => new SceneObject("Item", _thing).Transform).ToList();
        grid.Reposition();
        var roll = _thing.AddComponent(new AutoRoll { mGrid = grid, mRollSpeed = 10 });
        roll.SetAnimState(true);
        roll.InitGameObj([]);
        Assert.True(roll.mStop);
        roll.InitGameObj(items);
        var seen = new HashSet<float>();
        for (var frame = 0; frame < 60; frame++)
        {
            Frames(1);
            var places = items.Select(item => arrangement == UIArrangement.Horizontal ? item.LocalPosition.X
                : item.LocalPosition.Y).Order().ToArray();
            seen.UnionWith(places);
            Assert.InRange(places[^1] - places[0], 3 * 50 - 10, 4 * 50);
            Assert.Equal(4, places.Distinct().Count());
        }
        Assert.InRange(seen.Count, 20, 22);
    }

    [Fact]
    public void Entries_shrink_towards_the_edge()
    {
        var panel = _thing.AddComponent(new UIPanel { clipping = UIClipping.SoftEdges, baseClipRegion = new Vector4(0, 0, 300, 100) });
        var list = new SceneObject("List", panel.Host)
            .AddComponent(new UIGradationOnChild { ScaleDist = 10000,
                aniCurve = new Curve(new CurveKey(0, 1, -0.5f, -0.5f), new CurveKey(1, 0.5f, -0.5f, -0.5f)) });
        var middle = new SceneObject("Middle", list.Host);
        var edge = new SceneObject("Edge", list.Host);
        edge.Transform.LocalPosition = new Vector3(150, 0, 0);
        Frames(1);
        // Without a scroll view above it gives up, and says so.
        Assert.Equal((false, 1), (list.Enabled, edge.Transform.LocalScale.X));
        var view = _thing.AddComponent<UIScrollView>();
        list.Enabled = true;
        Frames(1);
        Assert.Equal((1, 0.5f), (middle.Transform.LocalScale.X, edge.Transform.LocalScale.X));

        view.onStoppedMoving!();
        edge.Transform.LocalPosition = Vector3.Zero;
        Frames(1);
        Assert.Equal(0.5f, edge.Transform.LocalScale.X);
        view.onDragStarted!();
        Frames(1);
        Assert.Equal(1, edge.Transform.LocalScale.X);
    }
}
