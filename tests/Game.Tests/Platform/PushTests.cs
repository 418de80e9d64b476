using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Reminders that a phone shows to the player.</summary>
public sealed class PushTests : RuleStage
{
    private readonly List<string> _storeCalls = [];
    private DateTime _now = Noon;

    public PushTests()
    {
        StoreSdk.Called += (call, arguments) => _storeCalls.Add($"{call} {string.Join(' ', arguments)}".Trim());
        LocalPushManager.Clock = () => _now;
        PlatSDKMgr._hasEntergame = true;
        Global.IsLoadMingXiangExprInfo = true;
        Global.Data.MeditateInfoList[1] = new MeditateData { MinLevel = -1, MaxLevel = -1, MaxZhuanSheng = 9, Experience = 500 };
    }

    public override void Dispose()
    {
        StoreSdk.Reset();
        LocalPushManager.Clock = static () => DateTime.Now;
        PlatSDKMgr._hasEntergame = false;
        Global.IsLoadMingXiangExprInfo = false;
        GameHost.End();
        base.Dispose();
    }

    [Theory]
    [InlineData("Type='1' Time='20:30' Num='0'", "SetDailyPush 4 T {0} 20 30 0 2050-01-01 00:00:00")]
    [InlineData("Type='1' Time='20:30' Num='3'", "SetDailyPush 4 T {0} 20 30 0 2026-03-07 23:59:59")]
    [InlineData("Type='3' Time='6,9:05' Num='2'", "SetWeakPush 4 T {0} 6 9 5 0 2026-03-18 23:59:59")]
    [InlineData("Type='4' Time='30,18:00'", "SetCallUserBackPush 4 T {0} 2026 4 3 18 0 0")]
    [InlineData("Type='1' Time='soon'", "")]
    [InlineData("Type='2' Time='20:30'", "")]
    [InlineData("Type='5' Time='60,8:00_22:00' Num='1'", "SetCallUserBackPush exp4 T 500 2026 3 4 13 0 0")]
    [InlineData("Type='9' Time='40,8:00_22:00' Num='1'", "SetCallUserBackPush exp4 T 2×10K 2026 3 4 12 40 0")]
    [InlineData("Type='5' Time='60,8:00_12:30' Num='1'", "")]       // outside the allowed hours
    [InlineData("Type='5' Time='60,8:00_22:00,50' Num='1'", "")]    // everything was gathered before
    public void Reminder_is_scheduled_for_its_time(string row, string expected)
    {
        SetReminder(row);
        Assert.Equal(["CancelAllPush", .. expected.Length > 0 ? new[] { expected } : []],
            _storeCalls.Select(static call => call.Replace("×10K", "万").Replace("万", "×10K")));
    }

    [Fact]
    public void Alert_waits_for_the_next_day_after_its_daily_limit()
    {
        const string Row = "Type='5' Time='60,8:00_22:00' Num='1'";
        SetReminder(Row);
        _now = Noon.AddMinutes(30); // before the alert
        SetReminder(Row);
        Assert.Equal(2, CountAlerts());
        _now = Noon.AddHours(2);
        SetReminder(Row);
        Assert.Equal(2, CountAlerts());
        _now = Noon.AddDays(1);
        SetReminder(Row);
        Assert.Equal(3, CountAlerts());
        SettingsStore.SetString("exp4", "broken");
        SetReminder(Row);
        Assert.Equal(4, CountAlerts());

        int CountAlerts() => _storeCalls.Count(static call => call.StartsWith("SetCallUserBackPush", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("8:00_23:00", false, "SetDailyPush Wolf260304095000 T Wolf 21 50 0 2050-01-01 00:00:00")]
    [InlineData("8:00_21:00", false, null)]
    [InlineData("8:00_23:00", true, null)]
    public void Marked_monster_has_a_reminder_for_its_respawn(string window, bool isOff, string? expected)
    {
        ConfigMonsters.MonsterXmlNode[8] = new MonsterVO { ID = 8, MapCode = 3, SName = "Wolf" };
        AddDocument("Map3Monsters", "<A><Monsters><Monster Code='8' TimePoints='3:00|22:00'/></Monsters></A>");
        SettingsStore.SetString("BOSS_APPOINT_7", "8,,99");
        Global.Data.SysSetting = new SystemSettingData { IsUseBossTip = isOff };
        SetReminder($"Type='8' Time='10,{window}'");
        Assert.Equal(expected, _storeCalls.ElementAtOrDefault(1));
    }

    private void SetReminder(string row)
    {
        LocalPushManager.Instance.Read(XElement.Parse($"<A><TuiSong ID='4' Title='T' Description='{{0}}' {row}/></A>")!);
        LocalPushManager.Instance.SetAllPush();
    }
}
