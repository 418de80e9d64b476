using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Clients that request what their hero cannot do or does not have.</summary>
public sealed class CheatTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    [Fact]
    public void Forged_requests_change_nothing()
    {
        var bert = EnterWorld("bert", out var bertID);
        var anna = EnterWorld("anna", out var id);
        var monster = WaitForToughMonster(anna);
        // The hero is 20 cells away from all others. Some of the requests claim another position.
        WorldTests.Walk(anna, id, 32, 14, 52, 14);
        ReceiveAll(anna);
        AdvanceSeconds(4);
        ReceiveAll(bert);
        foreach (var (x, skill) in new[] { (52, 100), (32, 100), (32, 102), (32, 901), (32, 999), (32, int.MaxValue) })
            anna.Client.Send((int)CMD_SPR_ACTTION,
                new SpriteActionData(id, 1, 0, 6, x, 14, 32, 15, 0, 0, skill, monster, 1, 3250, 1550).toBytes());
        anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = 99, GoodsId = 30801001, UseNum = 1 }.toBytes());
        foreach (var (command, request) in new[]
        {
            (CMD_SPR_LOAD_EQUIP_NEW, "99:0"), (CMD_SPR_LOAD_EQUIP_NEW, "2:0"), (CMD_SPR_NPC_BUY, "301:1:1"),
                (CMD_SPR_NPC_SALEOUT, "301:2:1"), (CMD_SPR_MERGE_GOODS, "303:1"),
            (CMD_SPR_NOTIFYGETGOODSPACK, $"{monster}"), (CMD_SPR_COMPTASK, "301:1001"), (CMD_SPR_NEWTASK, "301:1101"),
                (CMD_SPR_UPSKILLLEVEL, "901"), (CMD_SPR_GOTOMAP, "2"),
            (CMD_SPR_CAIJI_FINISH, "8"), (CMD_SPR_REALIVE, "5:5:0"),
        })
            anna.Client.Send((int)command, $"{id}:{request}");
        anna.Client.Send((int)CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 2, 550, 550, 0, 0).toBytes());
        ReceiveAll(anna);
        AdvanceSeconds(2);
        Assert.DoesNotContain(ReceiveAll(bert),
            static message => message.CmdID is not ((int)CMD_SYNC_TIME_BY_SERVER or (int)CMD_SYNC_TIME));

        anna.JoinGameServer();
        var role = anna.Enter(id);
        Assert.Equal((1, 0, 0, 1, 5250, 1450), (role.Level, (int)role.Experience, role.Money1, role.MapCode, role.PosX, role.PosY));
        Assert.Equal([(2001, 1), (1001, 20), (1002, 20)], role.GoodsDataList!.OrderBy(static item => item.Id)
            .Select(static item => (item.GoodsID, item.GCount)));
    }

    /// <summary>The cooldown is 0.8 s. The client sends ten attacks per second.</summary>
    [Fact]
    public void Hero_cannot_attack_faster_than_the_cooldown_allows()
    {
        var anna = EnterWorld("anna", out var id);
        var monster = WaitForToughMonster(anna);
        var attackCount = 0;
        for (var tenth = 0; tenth < 80; tenth++)
        {
            WorldTests.Attack(anna, id, monster, 32, 15, skill: 100);
            attackCount += ReceiveAll(anna).Count(static message => message.CmdID == (int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(0.1));
        }
        Assert.InRange(attackCount, 9, 11);
    }

    private static int WaitForToughMonster(TestPlayer player)
    {
        MonsterData monster;
        do monster = player.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != ToughMonster);
        return monster.RoleID;
    }
}
