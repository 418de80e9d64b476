/*
 * Tests the rules of timed activities by loading small tables, setting the clock and reading the
 * logic objects. Those objects are shared instances that outlive a test, so handlers are set back
 * to null and the festival data is cleared where they would disturb others. Weekdays in the tables
 * run from 1 for Monday to 7 for Sunday, and Noon falls on a Wednesday. Server answers are passed
 * straight to the respond methods, without a connection.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Couple battle, treasure raid, evening light, festival multipliers and stamina. The clock shows a Wednesday.</summary>
public sealed class ActivityRuleTests : RuleStage
{
    /// <summary>
    /// Battles take place on Wednesday at 20:00 and on Friday at 19:00. The placeholder is the
    /// weekday on which the rewards begin.
    /// </summary>
    private const string Couples =
        "<CoupleBattle ID='1' StartTime='3,20:00-21:00|5,19:00-20:00' AwardsTime='{0},22:00-1,10:00' FinalTime='7,23:00-7,23:30'/>";

    [Theory]
    [InlineData(0, 7, "2026-03-08 22:00")] // on Wednesday: the coming Sunday
    [InlineData(4, 7, "2026-03-15 22:00")] // on Sunday: the next Sunday
    [InlineData(2, 1, "2026-03-09 22:00")] // on Friday: the coming Monday
    public void Couple_rewards_begin_on_the_next_matching_weekday(int later, int day, string start)
    {
        AddXmlTable("CoupleBattle/CoupleBattle", string.Format(Couples, day));
        // If today is already the reward day, the search goes on to the following week: on Sunday
        // at noon the answer is not the same evening at 22:00 but seven days later.
        SetClock(Noon.AddDays(later));
        Assert.Equal(start, $"{CoupleBattleLogic.Instance.StartAwardTime:yyyy-MM-dd HH:mm}");
    }

    [Theory]
    [InlineData(0, "03-04 20:00")]
    [InlineData(1, "03-06 19:00")] // none on Thursday, so Friday
    [InlineData(4, "03-11 20:00")] // Sunday: continues with the next week
    public void Couple_battle_begins_on_the_next_listed_weekday(int add, string begin)
    {
        AddXmlTable("CoupleBattle/CoupleBattle", string.Format(Couples, 7));
        // The argument counts days from today, and the search runs forward from there. One day
        // after Wednesday is Thursday, which has no battle, so Friday at 19:00 is found.
        Assert.Equal(begin, $"{CoupleBattleLogic.Instance.ActiveBeginTime(add):MM-dd HH:mm}");
        Assert.Equal(new DateTime(2026, 3, 4, 21, 0, 0), CoupleBattleLogic.Instance.ActiveEndTime);
        SetClock(Noon.AddDays(1));
        // On a day without a battle the end time is simply the current time.
        Assert.Equal(Noon.AddDays(1), CoupleBattleLogic.Instance.ActiveEndTime);
    }

    [Fact]
    public void Couple_battle_answers_reach_the_panel_or_become_a_hint()
    {
        AddXmlTable("Lang", "<Lang ID='710041' Content='no way'/>");
        var logic = CoupleBattleLogic.Instance;
        var events = "";
        logic.NotifyCoupleBattleScoreHandler = score => events += score;
        logic.NotifyLingQuSuccessHandler = () => events += " fetched";
        logic.NotifyCoupleBattleStateHandler = (first, second, third) => events += $" {first} {second} {third}";
        // A negative score is still handed to the panel, whereas a negative reward result becomes
        // a hint.
        logic.CMD_SRP_GET_COUPLEBATTLE_SCORE_Respond(Answer(-3));
        logic.CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_Respond(Answer(0));
        logic.CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_Respond(Answer(-22));
        // These two bytes must cause neither an event nor a hint, and no exception.
        logic.CMD_SRP_GET_COUPLEBATTLE_RANKAWARD_Respond(new SVSocketConnectEventArgs { bytesData = [0xFF, 0xFF] });
        // The text "x" is read as 0. The third number is above the 32-bit limit of about 2.1
        // billion, so it has to be read as a 64-bit value.
        logic.CMD_SPR_MARRY_BATTLE_NOTIFY_UPDATE_STATE_Respond(new SVSocketConnectEventArgs { fields = ["1", "x", "5000000000"] });
        // Two fields instead of three are ignored.
        logic.CMD_SPR_MARRY_BATTLE_NOTIFY_UPDATE_STATE_Respond(new SVSocketConnectEventArgs { fields = ["1", "2"] });
        logic.NotifyCoupleBattleScoreHandler = null;
        logic.NotifyLingQuSuccessHandler = null;
        logic.NotifyCoupleBattleStateHandler = null;
        Assert.Equal("-3 fetched 1 0 5000000000", events);
        // Single also proves that the rejected reward was the one answer that produced a hint.
        Assert.Equal("no way", Super.goodsHintDict.Keys.Single());

        static SVSocketConnectEventArgs Answer(int result) => new() { bytesData = DataHelper.ObjectToBytes<object>(result) };
    }

    [Fact]
    public void Chest_changes_notify_only_for_the_first_and_the_last_chest()
    {
        // Chest 4 counts as a big one and chest 5 does not, and the difference between them is the
        // Type.
        AddBinaryTable(new ListDBQiBinBaoXiangVO(), "<DB_QiBinBaoXiang ID='4' Type='3'/><DB_QiBinBaoXiang ID='5' Type='1'/>");
        var hunt = RaidersLostVaultLogic.Instance;
        var lists = 0;
        var changes = "";
        hunt.NotifyRaidersLostVaultTaskBox += _ => lists++;
        hunt.NotifyRaidersLostVaultTaskBuff += carries => changes += carries;
        // Role 99 is not the leader, so this change is not reported. The other three calls are for
        // the leader's role 7.
        SetCarriedChests(99, 4);
        SetCarriedChests(7, 5);
        Assert.False(hunt.IsHaveBigBox);
        SetCarriedChests(7, 5, 4);
        Assert.True(hunt.IsHaveBigBox);
        SetCarriedChests(7);
        // The list event comes with each of the leader's three changes. The other event fires when
        // he goes from none to one and from some to none, but not when a second chest is added.
        Assert.Equal((3, "TrueFalse", false, false), (lists, changes, hunt.IsHaveBox, hunt.IsHaveBigBox));

        void SetCarriedChests(int role, params int[] chests) =>
            hunt.CMD_SPR_DUOBAO_BOX_CHANGE_Respond(new SVSocketConnectEventArgs
            {
                objectData = new Protocol_DuoBao_BoxChange { BoxRoleId = role, BoxList = [.. chests] },
            });
    }

    [Theory]
    [InlineData(-1, 0, 0)]
    [InlineData(0, 1, 300)]
    [InlineData(300, 2, 2100)]
    [InlineData(2100, 3, 86400)]
    public void Treasure_raid_has_a_phase_for_each_time_of_the_day(int second, int phase, int ends)
    {
        // 300 s of preparation and 1800 s of fighting follow 20:00, so the borders lie at 0, 300
        // and 2100 s. A time exactly on a border belongs to the phase that begins there.
        AddBinaryTable(new ListDuoBaoQiBinVO(),
            "<DuoBaoQiBin MapCode='1' ApplyWeek='1,3,5' TimePoints='20:00' PrepareSecs='300' FightingSecs='1800'/>");
        var start = Noon.Date.AddHours(20);
        var hunt = RaidersLostVaultLogic.Instance;
        SetClock(start.AddSeconds(second));
        hunt.AcitivityTimeState(out var end, out var state);
        // In the last phase the end is 86400 s after the start, which is 20:00 on the next day.
        Assert.Equal((phase, start.AddSeconds(ends)), (state, end));
        // The activity counts as active during all four phases of a listed weekday, even before
        // the start and after the fighting. 2100 s are 35 minutes, hence the end at 20:35:00.
        Assert.Equal((true, "20:00-20:35:00"), (hunt.IsActivityActive, hunt.GetTimeStartToEndString));
        SetClock(start.AddDays(1));
        Assert.False(hunt.IsActivityActive);
    }

    [Theory]
    [InlineData(20.5, true)]
    [InlineData(21.1, false)]
    public void Evening_light_burns_only_during_its_event(double hour, bool burns)
    {
        AddBinaryTable(new ListMoBaiChengZhuVO(), "<MoBaiChengZhu EventTime='20:00-21:00' CP='30,30' xy='5,2' MapID='1'/>");
        SetClock(Noon.Date.AddHours(hour));
        // Until a handler answers for the event, the light is off even at half past eight.
        // Afterwards both the handler and the time must agree.
        Assert.False(MoBaiKaoHuoLogic.Instance.IsOpen());
        TunnelManager.Instance.Link(TunnelIds.IsOpen, static _ => TunnelData.Make(true));
        Assert.Equal(burns, MoBaiKaoHuoLogic.Instance.IsOpen());
    }

    [Fact]
    public void Festival_multipliers_keep_their_rows_when_only_numbers_arrive()
    {
        var festival = ActivityModuleManager.GetInstance();
        festival.Clear();
        var changes = 0;
        festival.refreshUi = () => changes++;
        // Before any data has come the remaining count is -1, which differs from the 0 given for
        // an unknown kind later.
        Assert.Equal(-1, festival.GetShengYuCiShu(3));
        festival.ReciveJieRiDuoBeiData(new JieRiDuoBeiData
        {
            Version = 2,
            XmlStrt = "<A><JieRiDuoBei ID='5' Multiplying='3'/></A>",
            ShengYuNumDic = new() { [3] = 1 },
        });
        // This message has a new version but no rows, so the row with the multiplier 3 must
        // survive it.
        festival.ReciveJieRiDuoBeiData(new JieRiDuoBeiData { Version = 4 });
        festival.ReduceShengYuCiShu(3);
        // One use was left, and the second reduction must not take the count below zero.
        festival.ReduceShengYuCiShu(3);
        festival.ReduceShengYuCiShu(8);
        // Broken XML is rejected without losing the rows read earlier.
        festival.ParseConfig("</A>");
        Assert.Equal((4, 3, 0, 0, 4),
            (festival._JieRiDoBeiDataVersion, festival.GetConfig(5)!.Multiplying, festival.GetShengYuCiShu(3), festival.GetShengYuCiShu(8),
                changes));
        // Null closes the festival but keeps its rows.
        festival.ReciveJieRiDuoBeiData(null);
        Assert.True(!festival.IsOpen && festival.GetConfig(5) != null);
        festival.Clear();
    }

    [Fact]
    public void Stamina_timer_counts_down_between_server_answers()
    {
        // Each part of Tili is a pair chosen by the number of purchases. VIPJingLI is a list by
        // VIP level.
        SetSystemParameters(("Tili", "60|20,60|40"), ("VIPJingLI", "0,1,2"), ("CommonBuyJingLiNum", "3"));
        Leader.RoleCommonUseIntPamams = new()
        {
            [(int)RoleCommonUseIntParamsIndexs.JingLiSecondLeft] = 75,
            [(int)RoleCommonUseIntParamsIndexs.JingLiGouMaiCout] = 7,
        };
        Leader.VIPLevel = 9;
        RoleJingLi.secondstick();
        // One tick turns 75 s into 74, shown as 1:14. VIP level 9 and 7 purchases lie beyond their
        // lists, so the last entries count: 3 + 2 = 5 purchases allowed, and the pair with 40.
        Assert.Equal(("1:14", "1:14", 5, 40f),
            (RoleJingLi._timestring, RoleJingLi.timestring, RoleJingLi.GouMaiCiShuMax, RoleJingLi.GouMaiCiShuPricePair.Y));
        Leader.RoleCommonUseIntPamams.Clear();
        SetClock(Noon.AddSeconds(100));
        // With no stored seconds and the clock 100 s further on, the time shows zero without
        // padding and does not go negative.
        Assert.Equal("0:0", RoleJingLi.timestring);
        // No stored purchases means the first pair.
        Assert.Equal(60f, RoleJingLi.GouMaiCiShuPricePair.X);
    }
}
