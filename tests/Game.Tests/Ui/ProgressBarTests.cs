using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Progress bars go by the server's clock, which these tests turn by hand.</summary>
public sealed class ProgressBarTests : ControlStage
{
    private readonly Func<long> _clock = MyDateTime.TickCount;
    private long _now;

    public ProgressBarTests() => MyDateTime.TickCount = () => _now;

    public override void Dispose()
    {
        MyDateTime.TickCount = _clock;
        base.Dispose();
    }

    /// <summary>What the bar shows at the start and after each half second.</summary>
    private string Watch(PercentBar bar, int steps)
    {
        var seen = new List<string> { $"{bar.Percent:0.##}" };
        for (var i = 0; i < steps; i++)
        {
            _now += 500;
            Step();
            seen.Add($"{bar.Percent:0.##}");
        }
        return string.Join(' ', seen);
    }

    [Theory]
    [InlineData(0.5, 1.5, 2, "0.5 0.75 0 0.25 1 1")]
    [InlineData(0.2, 1.0, 1, "0.2 0.6 1 1 1 1")]
    [InlineData(0.2, 0.7, 0, "0.7 0.7 0.7 0.7 0.7 0.7")]
    public void A_bar_fills_and_begins_again(double from, double to, double seconds, string expected)
    {
        var bar = Place().AddComponent<GImgProgressBar>();
        bar.TweenPercent(0, 1, 60);
        bar.TweenPercent(from, to, seconds);
        Assert.Equal(expected, Watch(bar, 5));
    }

    [Theory]
    [InlineData(0.3, 0.8, 1, 0, false, "0.3 0.55 0.8 0.8 0.8 0.8 0.8 0.8", 0)]
    [InlineData(0.3, 0.8, 3, 1, false, "0.3 0.55 0.8 0.8 0.3 0.55 0.8 0.8", 1)]
    [InlineData(0.8, 0.3, 1, 0, true, "0.8 0.55 0.3 0.3 0.3 0.3 0.3 0.3", 0)]
    [InlineData(0.8, 0.3, 3, 1, true, "0.8 0.55 0.3 0.05 -0.2 0.55 0.3 0.3", 1)]
    [InlineData(0.8, 0.3, 1, 0, false, "0.3 0.3 0.3 0.3 0.3 0.3 0.3 0.3", 0)]
    public void Rounds_are_counted_either_way(double from, double to, double seconds, int loops, bool reverse, string expected, int rounds)
    {
        var bar = Place().AddComponent<SVSlider>();
        var told = 0;
        bar.TweenPercent(from, to, seconds, loops, reverse, () => told++);
        Assert.Equal((expected, rounds), (Watch(bar, 7), told));
    }

    [Fact]
    public void The_end_of_a_round_may_start_another_animation_or_stop_all()
    {
        var bar = Place().AddComponent<SVSlider>();
        bar.TweenPercent(0, 1, 0, 1, false, () => bar.TweenPercent(0, 0.8, 2, 0, false, null));
        Assert.Equal("0 0.2 0.4 0.6", Watch(bar, 3));
        bar.StopTween();
        bar.PercentByStopTween = 0.1;
        Assert.Equal("0.1 0.1", Watch(bar, 1));
    }

    [Fact]
    public void Bars_are_made_of_parts_or_of_items()
    {
        var front = new SceneObject("front", Top).AddComponent<UISprite>();
        var back = new SceneObject("back", Top).AddComponent<UISprite>();
        var bar = Place().AddComponent(new GImgProgressBar { foregroundWidget = front, backgroundWidget = back });
        bar.ItemWidth = 20.7f;
        bar.MaxLevel = 5;
        bar.Level = 3;
        Assert.Equal((100, 60), (back.width, front.width));
        bar.PartNum = 5;
        bar.Level = 2;
        Assert.Equal((0.4f, 2), (bar.value, bar.Level));
    }

    [Fact]
    public void A_stopped_animation_leaves_the_bar_to_its_owner()
    {
        var bar = Place().AddComponent<SVSlider>();
        bar.TweenPercent(0, 0.9, 1, 0, false, null);
        bar.StopTween();
        Assert.Equal(0.9, bar.Percent);
        bar.PercentByStopTween = 0.4;
        Assert.Equal("0.4 0.4 0.4", Watch(bar, 2));
    }
}
