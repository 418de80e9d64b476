using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class TimeRuleTests : RuleStage
{
    [Theory]
    [InlineData(3725, "01小时02分05秒", "01小时02分", "01小时", "1小时前")]
    [InlineData(90061, "01天01小时01分01秒", "1天01小时01分", "01天", "1天前")]
    [InlineData(3600, "01小时00分00秒", "01小时00分", "01小时", "1小时前")]
    [InlineData(30, "30秒", "1分钟", "1分", "1分钟前")]
    [InlineData(0, "", "", "1分", "1分钟前")]
    [InlineData(45 * 86400, "45天00小时00分00秒", "45天00小时00分", "45天", "1月前")]
    [InlineData(200 * 86400, "200天00小时00分00秒", "200天00小时00分", "200天", "半年前")]
    [InlineData(800 * 86400, "800天00小时00分00秒", "800天00小时00分", "800天", "2年前")]
    public void Duration_is_written_in_each_format(int seconds, string whole, string minutes, string largest, string ago) =>
        Assert.Equal((whole, minutes, largest, ago), (Global.GetTimeStrBySecEx(seconds), Global.GetTimeStrBySecExG(seconds),
            Global.GetTimeStrBySecExF(seconds), Global.GetTimeBHStrBySecExF(seconds)));

    [Theory] // 2026-03-04 is a Wednesday
    [InlineData(4, 8, 0)]
    [InlineData(4, 9, 1)]
    [InlineData(8, 9, 1)]
    [InlineData(8, 15, 1)]
    [InlineData(9, 4, -1)]
    public void Weeks_begin_on_monday(int from, int to, int weeks) =>
        Assert.Equal(weeks, Global.GetWeekNumADateToBDate(new(2026, 3, from), new(2026, 3, to)));

    [Theory]
    [InlineData(5, 6, 1, false)]
    [InlineData(6, 6, 1, true)]
    [InlineData(7, 10, 0, false)]
    [InlineData(8, 10, 0, false)]
    public void Next_date_is_found_for_tuesday_and_friday(int today, int next, int index, bool isToday)
    {
        SetClock(new DateTime(2026, 3, today, 18, 0, 0));
        var foundIndex = -1;
        var foundToday = false;
        Assert.Equal(new DateTime(2026, 3, next), Global.GetNextDate(["2", "5"], ref foundIndex));
        Assert.Equal(new DateTime(2026, 3, next), Global.GetNextDate("2,5", ref foundToday));
        Assert.Equal((index, isToday), (foundIndex, foundToday));
        Assert.Equal(new DateTime(2026, 3, 2), Global.GetCurrWeekStart());
    }

    [Fact]
    public void Days_and_seconds_are_counted_from_their_epochs()
    {
        SetClock(new DateTime(2011, 11, 13, 23, 0, 0));
        Assert.Equal((2, 20111113), (Global.GetCurrDayBy20111111(), Global.GetOffsetDayNow2()));
        SetClock(new DateTime(1970, 1, 1, 8, 0, 5));
        Assert.Equal(5, Global.UnixSecondesNow());
        Assert.Equal([new DateTime(1970, 1, 1, 7, 30, 0), new DateTime(1970, 1, 1, 9, 0, 5)],
            Global.GetTimeListByString([[7, 30], null, [9, 0, 5]]));
    }

    [Fact]
    public void Event_times_depend_on_the_dates_of_the_server()
    {
        Leader.KaiFuStartDay = "2026-03-05 10:00:00";
        Assert.Equal(new DateTime(2026, 3, 5, 1, 1, 1), Global.GetServerStartTime());
        Assert.Equal(new DateTime(2026, 3, 5), Global.GetServerKaiFuStartTimes());
        Assert.Equal(("2026-03-07 20:00:00", "03-07 20:00", "-1"), (Global.GetHuodongTimeStr(2, 20, 0, 0, false),
            Global.GetHuodongTimeStr(2, 20, 0, 0, true), Global.GetHuodongTimeStr(3, -1, 0, 0, true)));
        Leader.KaiFuStartDay = "";
        Assert.Equal(new DateTime(2026, 3, 5), Global.GetServerStartTime().Date); // last known date
        Assert.Equal(new DateTime(2000, 1, 1), Global.GetCYStartTime());

        Leader.HefuStartDay = "2026-03-01 00:00:00";
        Leader.JieriStartDay = "2026-03-01";
        Leader.JieriDaysNum = 7;
        foreach (var (time, merged, festival) in new[]
        {
            (new DateTime(2026, 2, 28, 23, 59, 59), false, false), (new(2026, 3, 8), true, true), (new(2026, 3, 8, 0, 0, 1), true, false),
            (new(2026, 3, 8, 23, 59, 59), true, false), (new(2026, 3, 9), false, false),
        })
        {
            SetClock(time);
            Assert.Equal((time, merged, festival), (time, Global.IsInHefuActivity(7), Global.IsInJieriActivity()));
        }
    }
}
