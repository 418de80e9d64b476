using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

public sealed class QuestPlantTests() : RealmFixture(mapFile: TestMapFile.Create(hasQuestPlants: true))
{
    [Fact]
    public void Quest_plants_are_visible_only_during_their_quest()
    {
        var olga = EnterWorld(GameMaster, out _);
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        Assert.Empty(QuestPlants(ReceiveAll(anna)));
        SendGmCommands(olga, "-quest anna 1104");
        ReceiveAll(olga);
        var plants = QuestPlants(ReceiveAll(anna));
        Assert.Equal((2, 0), (plants.Length, QuestPlants(ReceiveAll(bert)).Length));
        Assert.Equal("0", anna.Ask(CMD_SPR_CAIJI_START, $"{id}:{plants[0]}").SVFields![2]);
        Time.Advance(TimeSpan.FromSeconds(2));
        var messages = new List<SVSocketConnectEventArgs>();
        anna.Client.Send((int)CMD_SPR_CAIJI_FINISH, $"{id}:{plants[0]}");
        anna.Client.Wait((int)CMD_SPR_CAIJI_FINISH, messages);
        Assert.Equal(plants, messages.Select(static message => message.objectData).OfType<SpriteInjuredData>()
            .Select(static one => one.injuredRoleID));
        // A new plant has spawned, but the quest is over.
        AdvanceAndUpdate(11);
        Assert.Empty(QuestPlants(ReceiveAll(anna)));

        static int[] QuestPlants(List<SVSocketConnectEventArgs> messages) =>
            [.. messages.Where(static message => message.CmdID == (int)CMD_SYSTEM_MONSTER)
                .Select(static message => message.GetObject<MonsterData>()!)
            .Where(static one => one.ExtensionID == QuestPlant).Select(static one => one.RoleID).Distinct()];
    }
}
