using Dawnmere.Protocol;
using Dawnmere.Realms.Trial;

namespace Dawnmere.Realms.Tests;

/// <summary>Those who look after the realm learn what becomes of their orders.</summary>
public sealed class MasterTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    [Fact]
    public void EachOrderHasItsAnswer()
    {
        var olga = Playing(Master, out _);
        Assert.Contains("moveto MAP X Y", Say(olga, MasterAnswers.Question).Split('#'));
        foreach (var (line, hindrance) in new[]
        {
            ("-fly", MasterAnswers.Unknown), ("-moveto 99 1 1", "MAP"), ("-summon 5", "COUNT"), ("-summon 999 1", "MONSTER"), ("-addmoney nobody 5", "NAME"), ("-addmoney olga -5", "COINS"),
            ("-additem olga 999 1", "GOODS"), ("-additem olga 2001 5000", "COUNT"), ("-additem olga 2001 1", ""), ("-recover olga", ""),
        })
            Assert.Equal($"{MasterAnswers.AnswerMark}#{hindrance}#{line}", Say(olga, line));
        Assert.Equal("-_-", Say(olga, "-_-"));
        // To whoever is no master these are words like any others.
        Assert.Equal(MasterAnswers.Question, Say(Playing("anna", out _), MasterAnswers.Question));
    }

    private static string Say(TrialPlayer player, string line)
    {
        Order(player, line);
        return player.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg!;
    }
}
