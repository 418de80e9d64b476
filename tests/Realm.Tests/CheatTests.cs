using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>A client that claims what its role cannot do or does not have: nothing comes of it, and nobody else notices.</summary>
public sealed class CheatTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Tough = 7;

    [Fact]
    public void NothingComesOfForgedWishes()
    {
        var bert = Playing("bert", out var bertID);
        var anna = Playing("anna", out var id);
        var monster = Find(anna);
        // Twenty cells away from everybody; whoever lies about that is not believed either.
        WorldTests.Walk(anna, id, 32, 14, 52, 14);
        Settle(anna);
        Pass(4);
        Settle(bert);
        foreach (var (x, skill) in new[] { (52, 100), (32, 100), (32, 102), (32, 901), (32, 999), (32, int.MaxValue) })
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, x, 14, 32, 15, 0, 0, skill, monster, 1, 3250, 1550).toBytes());
        anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = 99, GoodsId = 30801001, UseNum = 1 }.toBytes());
        foreach (var (command, request) in new[]
        {
            (CMD_SPR_LOAD_EQUIP_NEW, "99:0"), (CMD_SPR_LOAD_EQUIP_NEW, "2:0"), (CMD_SPR_NPC_BUY, "301:1:1"), (CMD_SPR_NPC_SALEOUT, "301:2:1"), (CMD_SPR_MERGE_GOODS, "303:1"),
            (CMD_SPR_NOTIFYGETGOODSPACK, $"{monster}"), (CMD_SPR_COMPTASK, "301:1001"), (CMD_SPR_NEWTASK, "301:1101"), (CMD_SPR_UPSKILLLEVEL, "901"), (CMD_SPR_GOTOMAP, "2"),
            (CMD_SPR_CAIJI_FINISH, "8"), (CMD_SPR_REALIVE, "5:5:0"),
        })
            anna.Client.Send((int)command, $"{id}:{request}");
        anna.Client.Send((int)CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 2, 550, 550, 0, 0).toBytes());
        Settle(anna);
        Pass(2);
        Assert.DoesNotContain(Settle(bert), static message => message.CmdID is not ((int)CMD_SYNC_TIME_BY_SERVER or (int)CMD_SYNC_TIME));

        anna.JoinGameServer();
        var role = anna.Enter(id);
        Assert.Equal((1, 0, 0, 1, 5250, 1450), (role.Level, (int)role.Experience, role.Money1, role.MapCode, role.PosX, role.PosY));
        Assert.Equal([(2001, 1), (1001, 20), (1002, 20)], role.GoodsDataList!.OrderBy(static item => item.Id).Select(static item => (item.GoodsID, item.GCount)));
    }

    /// <summary>The skill rests 0.8 seconds; a client that strikes ten times as often strikes no more than others.</summary>
    [Fact]
    public void NobodyStrikesFasterThanHisSkillAllows()
    {
        var anna = Playing("anna", out var id);
        var monster = Find(anna);
        var taken = 0;
        for (var tenth = 0; tenth < 80; tenth++)
        {
            WorldTests.Strike(anna, id, monster, 32, 15, skill: 100);
            taken += Settle(anna).Count(static message => message.CmdID == (int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(0.1));
        }
        Assert.InRange(taken, 9, 11);
    }

    private static int Find(TestPlayer player)
    {
        MonsterData monster;
        do monster = player.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != Tough);
        return monster.RoleID;
    }
}
