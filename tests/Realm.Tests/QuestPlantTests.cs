using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

public sealed class QuestPlantTests() : RealmFixture(world: WorldTests.MakeWorld(hasNotes: true))
{
    [Fact]
    public void WhatGrowsForAQuestAloneComesAndGoesWithIt()
    {
        var olga = Playing(Master, out _);
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Assert.Empty(Grown(Settle(anna)));
        Order(olga, "-quest anna 1104");
        Settle(olga);
        var grown = Grown(Settle(anna));
        Assert.Equal((2, 0), (grown.Length, Grown(Settle(bert)).Length));
        Assert.Equal("0", anna.Ask(CMD_SPR_CAIJI_START, $"{id}:{grown[0]}").SVFields![2]);
        Time.Advance(TimeSpan.FromSeconds(2));
        var messages = new List<SVSocketConnectEventArgs>();
        anna.Client.Send((int)CMD_SPR_CAIJI_FINISH, $"{id}:{grown[0]}");
        anna.Client.Wait((int)CMD_SPR_CAIJI_FINISH, messages);
        Assert.Equal(grown, messages.Select(static message => message.objectData).OfType<SpriteInjuredData>().Select(static one => one.injuredRoleID));
        // Another one comes in its place, for nobody.
        Step(11);
        Assert.Empty(Grown(Settle(anna)));

        static int[] Grown(List<SVSocketConnectEventArgs> news) =>
            [.. news.Where(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER).Select(static message => message.GetObject<MonsterData>()!)
            .Where(static one => one.ExtensionID == 28).Select(static one => one.RoleID).Distinct()];
    }
}
