using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Progress bars use the clock of the server, which the test sets.</summary>
public sealed class ProgressBarTests : ControlTestBase
{
    private readonly Func<long> _clock = MyDateTime.TickCount;
    private long _now;

    public ProgressBarTests() => MyDateTime.TickCount = () => _now;

    public override void Dispose()
    {
        MyDateTime.TickCount = _clock;
        base.Dispose();
    }

    /// <summary>Returns the value of the bar at the start and after each half second.</summary>
    private string Record(PercentBar bar, int steps)
    {
        var values = new List<string> { $"{bar.Percent:0.##}" };
        for (var i = 0; i < steps; i++)
        {
            _now += 500;
            Step();
            values.Add($"{bar.Percent:0.##}");
        }
        return string.Join(' ', values);
    }

    [Theory]
    [InlineData(0.5, 1.5, 2, "0.5 0.75 0 0.25 1 1")]
    [InlineData(0.2, 1.0, 1, "0.2 0.6 1 1 1 1")]
    [InlineData(0.2, 0.7, 0, "0.7 0.7 0.7 0.7 0.7 0.7")]
    public void Bar_continues_from_zero_after_one(double from, double to, double seconds, string expected)
    {
        var bar = AddClickable().AddComponent<GImgProgressBar>();
        bar.TweenPercent(0, 1, 60);
        bar.TweenPercent(from, to, seconds);
        Assert.Equal(expected, Record(bar, 5));
    }

    [Theory]
    [InlineData(0.3, 0.8, 1, 0, false, "0.3 0.55 0.8 0.8 0.8 0.8 0.8 0.8", 0)]
    [InlineData(0.3, 0.8, 3, 1, false, "0.3 0.55 0.8 0.8 0.3 0.55 0.8 0.8", 1)]
    [InlineData(0.8, 0.3, 1, 0, true, "0.8 0.55 0.3 0.3 0.3 0.3 0.3 0.3", 0)]
    [InlineData(0.8, 0.3, 3, 1, true, "0.8 0.55 0.3 0.05 -0.2 0.55 0.3 0.3", 1)]
    [InlineData(0.8, 0.3, 1, 0, false, "0.3 0.3 0.3 0.3 0.3 0.3 0.3 0.3", 0)]
    public void Slider_counts_rounds_in_both_directions(double from, double to, double seconds, int loops, bool reverse, string expected,
        int rounds)
    {
        var bar = AddClickable().AddComponent<SVSlider>();
        var reported = 0;
        bar.TweenPercent(from, to, seconds, loops, reverse, () => reported++);
        Assert.Equal((expected, rounds), (Record(bar, 7), reported));
    }

    [Fact]
    public void Round_handler_may_start_another_animation()
    {
        var bar = AddClickable().AddComponent<SVSlider>();
        bar.TweenPercent(0, 1, 0, 1, false, () => bar.TweenPercent(0, 0.8, 2, 0, false, null));
        Assert.Equal("0 0.2 0.4 0.6", Record(bar, 3));
        bar.StopTween();
        bar.PercentByStopTween = 0.1;
        Assert.Equal("0.1 0.1", Record(bar, 1));
    }

    [Fact]
    public void Level_sets_the_width_or_the_filled_part()
    {
        var front = new SceneObject("front", Top).AddComponent<UISprite>();
        var back = new SceneObject("back", Top).AddComponent<UISprite>();
        var bar = AddClickable().AddComponent(new GImgProgressBar { foregroundWidget = front, backgroundWidget = back });
        bar.ItemWidth = 20.7f;
        bar.MaxLevel = 5;
        bar.Level = 3;
        Assert.Equal((100, 60), (back.width, front.width));
        bar.PartNum = 5;
        bar.Level = 2;
        Assert.Equal((0.4f, 2), (bar.value, bar.Level));
    }

    [Fact]
    public void Stopped_animation_jumps_to_its_end_and_allows_new_values()
    {
        var bar = AddClickable().AddComponent<SVSlider>();
        bar.TweenPercent(0, 0.9, 1, 0, false, null);
        bar.StopTween();
        Assert.Equal(0.9, bar.Percent);
        bar.PercentByStopTween = 0.4;
        Assert.Equal("0.4 0.4 0.4", Record(bar, 2));
    }
}
