using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The first minutes of a new player. `./bench life` plays on for three hours.</summary>
public sealed class LifeTests
{
    private const int Mage = 1;

    public LifeTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void A_newcomer_wins_his_first_fights_and_defeats_Old_Tusker()
    {
        using var life = new PlayedLife(Mage);
        life.Live(20 * 60, () => life.Quest >= 1013);
        Assert.True(life.Quest >= 1013, life.ToString());
        Assert.InRange(life.Defeats, 0, 1);
        Assert.Empty(life.Complaints);
    }
}
