using Matrix;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Timers and delayed tasks. The test runs each frame itself.</summary>
public sealed class TimerTests : IDisposable
{
    private readonly Func<long> _clock = MyDateTime.TickCount;
    private readonly List<string> _events = [];

    public TimerTests()
    {
        // In this test the server's time follows the game's clock.
        MyDateTime.TickCount = () => (long)Math.Round(GameTime.RealTime * 1000);
        MyDateTime.Init(new DateTime(2024, 3, 10, 10, 30, 0));
    }

    public void Dispose()
    {
        MyDateTime.TickCount = _clock;
        MyDateTime.Init();
        GameTime.Scale = 1;
        World.Clear(survivorsToo: true);
        DispatcherTimerDriver.ClearAll();
        UITimerDriver.ClearAll();
    }

    private static void StepFrames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
        {
            GameLoop.Step(seconds);
            DispatcherTimerDriver.ExecuteTimers();
            UITimerDriver.ExecuteTimers();
        }
    }

    private int CountEvents(string word) => _events.Count(text => text == word);

    [Fact]
    public void Tasks_run_at_their_time_and_as_often_as_requested()
    {
        Action three = () => _events.Add("three");
        var id = TaskManager.IntervalTime(three, 0.25f, 3);
        Assert.Equal(id, TaskManager.DelayFrame(three));
        TaskManager.DelayFrame(() => _events.Add("next"));
        TaskManager.IntervalFrame(() => _events.Add("frames"), 2, 0, 3);
        var every = TaskManager.Update(() => _events.Add("every"));
        StepFrames(1);
        Assert.Equal(["next", "every"], _events);
        StepFrames(3);
        Assert.Equal(0, CountEvents("frames"));
        StepFrames(6);
        Assert.Equal((3, 3, 10), (CountEvents("three"), CountEvents("frames"), CountEvents("every")));
        Assert.False(TaskManager.Remove(id));
        Assert.True(TaskManager.Remove(every));
        Assert.NotEqual(id, TaskManager.DelayFrame(three));
        StepFrames(1);
        Assert.Equal((4, 10), (CountEvents("three"), CountEvents("every")));
    }

    [Fact]
    public void Tasks_can_add_and_remove_tasks()
    {
        var group = new TaskManager.Task();
        var victim = 0;
        group.Update(() =>
        {
            TaskManager.Remove(victim);
            TaskManager.DelayTime(() => _events.Add("added"), 0);
        });
        victim = group.Update(() => _events.Add("victim"));
        StepFrames(1);
        Assert.Empty(_events);
        StepFrames(1);
        Assert.Equal(["added"], _events);
        group.Clear();
        StepFrames(3);
        Assert.Equal(["added"], _events);
    }

    [Fact]
    public void Failing_task_does_not_stop_the_others()
    {
        var group = new TaskManager.Task();
        group.Update(() => throw new InvalidOperationException("broken"));
        group.Update(() => _events.Add("next"));
        StepFrames(3);
        Assert.Equal(3, CountEvents("next"));
        group.Clear();
    }

    [Fact]
    public void Paused_game_stops_only_tasks_in_game_time()
    {
        GameTime.Scale = 0;
        TaskManager.DelayTime(() => _events.Add("game"), 0.2f, false);
        TaskManager.DelayTime(() => _events.Add("real"), 0.2f);
        StepFrames(5);
        Assert.Equal(["real"], _events);
        GameTime.Scale = 1;
        StepFrames(3);
        Assert.Equal(["real", "game"], _events);
    }

    [Fact]
    public void FastSet_moves_its_last_item_to_the_place_of_a_removed_one()
    {
        var set = new FastSet<string> { "a", "b", "c" };
        set.Add("a");
        set.Remove("a");
        Assert.Equal(["c", "b"], set.ToArray());
        Assert.Equal((0, 1, -1), (set.IndexOf("c"), set.IndexOf("b"), set.IndexOf("a")));
        set.Sort(string.CompareOrdinal);
        set.RemoveAll(item => item == "b");
        Assert.Equal((0, 1), (set.IndexOf("c"), set.Count));
    }

    [Fact]
    public void Interval_timers_call_back_at_their_interval()
    {
        var second = new DispatcherTimer("second") { Interval = TimeSpan.FromSeconds(1), Tick = (_, _) => _events.Add("second") };
        var once = new DispatcherTimer("once");
        once.Tick = (_, _) =>
        {
            _events.Add("once");
            once.Dispose();
            throw new InvalidOperationException("one failing timer stops no other");
        };
        var frame = new DispatcherTimer("frame") { Tick = (_, _) => _events.Add("frame") };
        _ = new DispatcherTimer("idle") { Tick = (_, _) => _events.Add("idle") };
        OBDebug.IsOpenDebug = false;
        second.Start();
        once.Start();
        frame.Start();
        StepFrames(35);
        OBDebug.IsOpenDebug = true;
        Assert.Equal((3, 1, 35, 0), (CountEvents("second"), CountEvents("once"), CountEvents("frame"), CountEvents("idle")));
        frame.Tick = (_, _) => DispatcherTimerDriver.ClearAll();
        StepFrames(20);
        Assert.Equal(3, CountEvents("second"));
    }

    [Fact]
    public void Label_timers_count_up_or_down_to_their_target()
    {
        var down = new UITimer
        {
            TimerType = UITimerType.Countdown,
            Lable_Time = new SceneObject("a").AddComponent<UILabel>(),
            FrontString = "<",
        };
        var up = new UITimer { Lable_Time = new SceneObject("b").AddComponent<UILabel>() };
        var downLabel = down.Lable_Time;
        var upLabel = up.Lable_Time;
        down.TargetTime = up.TargetTime = MyDateTime.Now().AddSeconds(5);
        Assert.Equal(("<5秒", "0秒"), (downLabel.text, upLabel.text));
        var late = new UITimer { TimerType = UITimerType.Countdown, Lable_Time = new SceneObject("c").AddComponent<UILabel>() };
        late.TargetTime = MyDateTime.Now().AddSeconds(-5);
        Assert.Equal("", late.Lable_Time.text);
        down.TimerOver = (_, _) =>
        {
            _events.Add("over");
            throw new InvalidOperationException("a listener is told once, even when it fails");
        };
        down.Play();
        up.Play();
        StepFrames(25);
        // Labels are updated about once per second, so they can be one second behind.
        Assert.Contains((downLabel.text, upLabel.text), new[] { ("<2秒", "3秒"), ("<3秒", "2秒") });
        StepFrames(60);
        Assert.Equal(["over"], _events);
    }

    [Fact]
    public void Label_countdown_shows_the_remaining_seconds()
    {
        var host = new SceneObject("c");
        var label = host.AddComponent<UILabel>();
        host.AddComponent(new UILabelTimeCountDown
        {
            Duration = 10,
            PassTime = 7,
            IsAutoStart = true,
            FormatString = "({0})",
            OnTimeCountDownEnd = _ => _events.Add("end"),
        });
        StepFrames(2);
        Assert.Equal("(3秒)", label.text);
        StepFrames(12);
        Assert.Equal("(2秒)", label.text);
        StepFrames(40);
        Assert.Equal("(0秒)", label.text);
        Assert.Equal(["end"], _events);
    }

    [Theory]
    [InlineData(90061, "1天后", "1天1小时1分1秒", "1天后", "1天后", "1天1小时", "1天1小时", "1天后", "1天后", "1天后")]
    [InlineData(3605, "01:00:05", "1小时5秒", "01:00:05", "01:00:05", "01小时00分钟", "1小时0分钟", "60:05", "60分钟", "01小时00分钟05秒")]
    [InlineData(65, "01:05", "1分5秒", "01:05", "00:01:05", "01分钟05秒", "1分钟5秒", "01:05", "1分钟", "01分钟05秒")]
    [InlineData(5, "5", "5秒", "00:05", "00:00:05", "05秒", "0分钟5秒", "00:05", "5秒", "00分钟05秒")]
    [InlineData(0, "0", "0秒", "00:00", "00:00:00", "", "0分钟0秒", "00:00", "", "00分钟00秒")]
    public void Durations_are_written_in_each_panel_format(long seconds, params string[] texts) => Assert.Equal(texts, new[]
    {
        UITimer.GetTimeBySec(seconds), UITimer.GetTimeStrDHMSBySec(seconds), UITimer.GetTimeStrAutoChange1BySec(seconds),
        UITimer.GetTimeStrAutoChange2BySec(seconds), UITimer.GetTimeStrAutoChange3(seconds), UITimer.GetTimeStrAutoChange4(seconds),
        UITimer.GetTimeStrAutoChange5(seconds), UITimer.GetTimeStrAutoChange6(seconds), UITimer.GetTimeStrAutoChange(seconds),
    });

    [Theory]
    [InlineData(0, "", "")]
    [InlineData(125, "2分钟5秒", "2分钟5秒")]
    [InlineData(3605, "1小时0分钟5秒", "1小时0分钟")]
    [InlineData(7200, "2小时", "2小时")]
    [InlineData(86430, "1天30秒", "1天后")]
    public void Durations_are_written_in_words(long seconds, string full, string simple) =>
        Assert.Equal((full, simple), (UIHelper.FormatSecs3(seconds, false), UIHelper.FormatSecs3(seconds, true)));

    [Fact]
    public void Weekdays_and_hours_are_calculated()
    {
        Assert.Equal((3, 0), (TimeHelper.GetDayOfWeek(5, 1), TimeHelper.GetDayOfWeek(1, 1)));
        Assert.Equal(new DateTime(2024, 3, 4, 10, 30, 0), TimeHelper.GetMondayDateTime(MyDateTime.Now()));
        TimeHelper.GetStartTimeAndEndTime(MyDateTime.Now(), "20:00:00-24:00:00", out var start, out var end);
        Assert.Equal((new DateTime(2024, 3, 10, 20, 0, 0), new DateTime(2024, 3, 11)), (start, end));
        Assert.Equal((90, -90), (TimeHelper.ParseBossRefreshTime(MyDateTime.Now().AddSeconds(90.7).Ticks),
            TimeHelper.ParseBossRefreshTime(MyDateTime.Now().AddSeconds(-90.7).Ticks)));
    }
}
