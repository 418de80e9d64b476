using System.Globalization;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Opening times of activities in server time. 2 March 2026 is a Monday.</summary>
public sealed class TimetableTests : RuleStage
{
    private static void SetTime(string moment) => SetClock(ParseTime(moment));

    private static DateTime ParseTime(string moment) => DateTime.Parse("2026-03-" + moment, CultureInfo.InvariantCulture);

    private static void OpenFunction(int function) =>
        TunnelManager.Instance.Link(10011, data => TunnelData.Make(data.Read<int>() == function));

    [Theory]
    [InlineData("07 11:00", ShiMuMiZhenActivityState.Wait, "07 12:00")]
    [InlineData("07 12:00", ShiMuMiZhenActivityState.Opening, "07 20:00")]
    [InlineData("07 12:30", ShiMuMiZhenActivityState.Wait, "07 20:00")] // between both openings
    [InlineData("07 20:40", ShiMuMiZhenActivityState.Close, "07 20:00")]
    [InlineData("08 12:10", ShiMuMiZhenActivityState.Opening, "08 20:00")]
    [InlineData("09 12:10", ShiMuMiZhenActivityState.NoOpen, "09 20:00")]
    public void Maze_opens_twice_a_day_at_weekends(string now, ShiMuMiZhenActivityState state, string next)
    {
        AddBinaryTable(new ListShiMuMiZhenVO(),
            "<ShiMuMiZhen ID='1' OpenWeek='6, 7' ActivityTime='12:00|20:00' ExitTime='1800' MGFuBenID='101,102,103'/>");
        SetTime(now);
        var maze = ConfigShiMuMiZhen.Instance;
        Assert.Equal((state, ParseTime(next), 4), (maze.GetShiMuMiZhenState(), maze.GetActivityCloseTime(), maze.GetMaxLayer()));
    }

    [Theory]
    [InlineData("04 20:00", 0)] // not open in the first second
    [InlineData("04 20:15", 1)]
    [InlineData("04 20:30", 2)]
    [InlineData("05 20:15", 0)]
    [InlineData("08 23:59", 2)]
    public void Status_of_the_tower_follows_from_the_time(string now, int status)
    {
        AddBinaryTable(new ListHuYueTaInfoVO(), "<HuYueTaInfo ActivityTime='20:00-20:30' OpenWeek='1,3,7' ShangLou='10,20'/>");
        SetTime(now);
        var tower = ConfigHuYueTaInfo.Instance;
        Assert.Equal(status, tower.GetActivityStatus());
        Assert.Equal([10, 20, 0, 0], new[] { 1, 2, 3, 0 }.Select(floor => { tower.GetKillNumByCeng(floor); return tower.KillNumByCeng; }));
    }

    [Fact]
    public void Maps_are_found_after_their_table_has_been_loaded()
    {
        Assert.Equal((0, 0), (ConfigGuMoDong.Instance.GetGuMoDongMaps().Count, ConfigHuWangActivity.Instance.GetHYDMaps().Count));
        AddBinaryTable(new ListGuMoDongVO(), "<GuMoDong ID='1' MGFuBenID='11,12' BOSSFuBenID='13'/>");
        AddBinaryTable(new ListHuWangActivityVO(), "<HuWangHuoDong ID='1' MapCode='21,22'/>");
        Assert.Equal([11, 12, 13], ConfigGuMoDong.Instance.GetGuMoDongMaps());
        Assert.Equal([21, 22], ConfigHuWangActivity.Instance.GetHYDMaps());
    }

    [Fact]
    public void Merge_date_is_that_of_the_current_server()
    {
        SetTime("20 12:00");
        Leader.HefuStartDay = "2026-03-20";
        Assert.Equal(ParseTime("20 00:00"), Global.GetServerMergeTime());
        Leader.HefuStartDay = "";
        Assert.Equal(Global.NoDate, Global.GetServerMergeTime());
    }

    /// <summary>The server was opened on the 1st and merged on the 20th. Sieges are on Saturdays.</summary>
    [Theory]
    [InlineData("01 00:30", "03 20:00", "03 21:00")]
    [InlineData("07 01:01:00", "03 20:00", "03 21:00")]
    [InlineData("07 01:02", "07 20:00", "07 21:00")]
    [InlineData("08 12:00", "07 20:00", "07 21:00")] // A week ends on Sunday.
    [InlineData("09 00:00", "14 20:00", "14 21:00")]
    [InlineData("20 00:00", "24 20:00", "24 21:00")]
    [InlineData("26 00:00", "28 20:00", "28 21:00")]
    public void First_siege_depends_on_server_opening_or_merge_and_others_on_the_weekday(string now, string siegeStart, string banquetStart)
    {
        AddBinaryTable(new ListDuChengZhengBaVO(),
            "<DuChengZhengBa NewFirstTime='2' MergeFirstTime='4' RestDay='3' WeekDay='6' Time='20:00' Flag='7,8'/>");
        AddBinaryTable(new ListDuChengYanHuiVO(), "<DuChengYanHui MapID='1' ReserveTime='21:00:00'/>");
        SetTime(now);
        Leader.KaiFuStartDay = "2026-03-01";
        Leader.HefuStartDay = ParseTime(now).Day >= 20 ? "2026-03-20" : "";
        Global._ServerMergeTime = Global.NoDate;
        Assert.Equal((ParseTime(siegeStart), ParseTime(banquetStart)),
            (ConfigDuChengZhengBa.Instance.GetActivityStartTime(), ConfigDuChengYanHui.Instance.GetActivityStartTime()));
        Assert.True(ConfigDuChengZhengBa.Instance.BelongToWangDuFlag(8));
    }

    [Theory]
    [InlineData(0, "own", "04 20:00", true)]
    [InlineData(GongNengIDs.KFWuDouDaHui, "between", "04 21:00", false)]
    [InlineData(GongNengIDs.ZWWuDouDaHui, null, "01-01", false)] // The active variant has no rows.
    public void Arena_belongs_to_the_active_variant(int openFunction, string? name, string beginTime, bool isOpenToday)
    {
        AddBinaryTable(new ListArenaBattleVO(),
            "<ArenaBattle ID='1' Name='own' OpenWeek='3' TimePoints='20:00'/><ArenaBattle ID='2' Name='second'/>");
        AddBinaryTable(new ListKfArenaBattleVO(),
            "<ArenaBattle ID='1' Name='between' OpenWeek='7' TimePoints='21:00:00' AwardHuoBi1='5'/>", "Kf_ArenaBattle");
        OpenFunction(openFunction);
        var arena = ConfigArenaBattle.Instance;
        Assert.Equal((name, name == null ? Global.NoDate : ParseTime(beginTime), isOpenToday),
            (arena.ArenaBattle?.Name, arena.BeginTime, arena.IsOpenToday()));
        arena.ArenaBattle = new ArenaBattleVO { Name = "script" };
        Assert.Equal("script", arena.ArenaBattle.Name);
    }

    [Theory]
    [InlineData(0, "300:3:1 100:1:2")]
    [InlineData(GongNengIDs.KFDuoBaoQiBing, "900:3:3")]
    public void Chests_above_players_belong_to_the_active_raid(int openFunction, string boxes)
    {
        AddBinaryTable(new ListDBQiBinBaoXiangVO(),
            "<DB_QiBinBaoXiang ID='5' Type='1' GoodsID='100'/><DB_QiBinBaoXiang ID='7' Type='3' GoodsID='300'/>");
        AddBinaryTable(new ListKfDBQiBinBaoXiangVO(),
            "<Kf_DB_QiBinBaoXiang ID='5' Type='3' GoodsID='900'/><Kf_DB_QiBinBaoXiang ID='7' Type='3' GoodsID='901'/>",
            "DuoBaoQiBing/Kf_DB_QiBinBaoXiang");
        OpenFunction(openFunction);
        Assert.Equal(boxes, string.Join(' ', ConfigDBQiBinBaoXiang.Instance.GetHeadBoxData([5, 7, 5, 99])
            .Select(static box => $"{box.id}:{box.type}:{box.count}")));
        Assert.Empty(ConfigDBQiBinBaoXiang.Instance.GetHeadBoxData(null));
    }

    [Theory]
    [InlineData("04 12:00", "04 14:00", "04 19:00")]
    [InlineData("04 14:00", "04 20:00", "04 19:00")]
    [InlineData("04 21:00", "04 10:00", "04 10:00")] // All times are over, so the first one is returned.
    public void Next_boss_and_cave_times_follow_from_their_tables(string now, string nextBoss, string nextCave)
    {
        AddBinaryTable(new ListHuanJingSBKVO(), "<HuanJingSBK ID='1' BossRealiveTime='20:00:00,10:00:00,soon,14:00:00'/>");
        AddBinaryTable(new ListGuMoDongVO(),
            "<GuMoDong ID='1' ActivityTime='10:00:00-10:30:00|19:00:00-19:30:00' MGFuBenID='11,12' BOSSFuBenID='13'/>");
        SetTime(now);
        Assert.Equal((ParseTime(nextBoss), ParseTime(nextCave)),
            (ConfigHuanJingSBK.Instance.GetNextMonsterRefreshTime(), ConfigGuMoDong.Instance.GetNextOpenTime()));
        Assert.Equal([11, 12, 13], ConfigGuMoDong.Instance.GetGuMoDongMaps());
    }

    /// <summary>The first round begins on the 31st. The second one is on the next day and ends after midnight.</summary>
    [Theory]
    [InlineData("2026-03-10", "2026-03-31 20:00", "2026-04-01 23:30", "2026-04-02 00:10")]
    [InlineData("2026-02-10", "2026-02-28 20:00", "2026-03-01 23:30", "2026-03-02 00:10")]
    public void Tournament_on_the_31st_starts_on_the_last_day_of_a_short_month(string now, string firstStart, string secondStart,
        string secondEnd)
    {
        SetClock(DateTime.Parse(now, CultureInfo.InvariantCulture));
        var row = XmlRow.From<JinJiHuoDongVo>(XElement.Parse("<A InitialTime='31,20:00' TimePoints='0,20:00-20:30|1,23:30-00:10'/>"));
        Assert.Equal([firstStart, secondStart, secondEnd],
            new[] { row.GetInitTime(), row.GetCurrenRountStartTime(2), row.GetCurrentRountEndTime(2) }.Select(static time =>
            time.ToString("yyyy-MM-dd HH:mm")));
        Assert.Equal(("20:00-20:30", Global.NoDate), (row.GetCurrentRountStartTimeText(0), row.GetCurrenRountStartTime(3)));
    }

    [Theory]
    [InlineData("2026-03-04 11:59:59", false)]
    [InlineData("2026-03-04 12:00:00", true)]
    [InlineData("2026-03-05 00:00:00", true)]
    [InlineData("2026-03-05 00:00:01", false)]
    public void Festival_includes_its_first_and_last_second(string now, bool isOn)
    {
        AddXmlTable("JieRiDuoBei",
            "<Activities FromDate='2026-03-04 12:00:00' ToDate='2026-03-05 00:00:00'/><JieRiDuoBei TypeID='3' Effective='1'/>" +
            "<JieRiDuoBei TypeID='3' Effective='0'/><JieRiDuoBei TypeID='4'/>");
        SetClock(DateTime.Parse(now, CultureInfo.InvariantCulture));
        Assert.Equal((isOn, true, false),
            (ConfigJieriFanbei.isInFanbei(), ConfigJieriFanbei.FanbeiIsEffective(3), ConfigJieriFanbei.LianzhiBothIsEffective(3, 4)));
    }

    [Fact]
    public void Wedding_parade_follows_its_timetable()
    {
        AddBinaryTable(new ListHuaCheXunYouVO(),
            "<HuaCheXunYou XunYouCiShu='1' XunYouTime='12:00-12:30,20:00-20:30,soon' SugerNeedMoney='1,10|1,20' " +
            "BubblePos='10,20|30|-5,7'/>");
        SetTime("04 20:10");
        var weddingParade = ConfigHuaCheXunYou.Instance;
        Assert.Equal([false, true, false, false], Enumerable.Range(0, 4).Select(weddingParade.IsInTime));
        Assert.Equal((true, false), (weddingParade.IsPass(0, Global.GetCorrectDateTime()), weddingParade.IsPass(1, ParseTime("05 12:00"))));
        Assert.Equal(["1", "20"], weddingParade.GetSugarCost(7)!);
        Assert.Equal((-5f, 0f, 10f), (weddingParade.GetBubblePos(5).X, weddingParade.GetBubblePos(1).X, weddingParade.GetBubblePos(-2).X));
    }

    [Fact]
    public void Daily_hint_appears_once_a_day()
    {
        var hint = new DailyHint();
        SetTime("04 23:59");
        Assert.Equal((true, false), (hint.TryTake(), hint.TryTake()));
        SetClock(new DateTime(2026, 4, 4)); // the same day of the next month
        Assert.Equal((true, false), (hint.TryTake(), hint.TryTake()));
    }
}
