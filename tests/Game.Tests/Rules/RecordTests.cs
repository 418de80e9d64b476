using Xunit;

namespace Dawnmere.Game.Tests.Rules;

public class RecordTests
{
    [Theory]
    [InlineData(15, 15, 0)]
    [InlineData(21, 30, -1)]
    [InlineData(0, 9, 1)]
    [InlineData(20, 40, 0)]
    public void Range_keys_are_equal_if_they_overlap(short left, short right, int order)
    {
        var range = new RangeKey(10, 20);
        var other = new RangeKey(left, right);
        Assert.Equal(order, range.CompareTo(other));
        Assert.Equal(order == 0, range.Equals(range, other));
    }

    [Theory]
    [InlineData(null, null, 0)]
    [InlineData(30, null, 1)]
    [InlineData(30, 30, 0)]
    [InlineData(-30, null, 2)]
    [InlineData(-30, -60, 2)]
    [InlineData(-30, -10, 0)]
    public void Ancient_boss_state_depends_on_its_respawn_and_death(int? returns, int? fell, int state)
    {
        var now = TimeManager.GetCorrectDateTime();
        var boss = new ShangGuBossInfoData { leftTime = 7 };
        if (returns != null) boss.RefreshTime = now.AddSeconds(returns.Value);
        if (fell != null) boss.KillTime = now.AddSeconds(fell.Value);
        Assert.Equal(state, boss.BossState);
        if (state == 1) Assert.InRange(boss.LeftTime, 28, 30);
        else Assert.Equal(7, boss.LeftTime);
    }
}
