using Dawnmere.Protocol;
using Dawnmere.Realms.Trial;

namespace Dawnmere.Realms.Tests;

/// <summary>Dungeons, scrolls, and what one picks and lights on the way.</summary>
public sealed class TravelTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int FirstVillager = 2130706432, Lamp = FirstVillager + 303, Scroll = 30801001;

    [Fact]
    public void ADungeonIsForOneAloneAndPaysWhenItsMasterFalls()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        var master = Enter(anna, id);
        Assert.NotEqual(master.RoleID, Enter(bert, bertID).RoleID);
        for (var life = 1L; life > 0;)
        {
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 3, 0, 6, 5, 5, 5, 6, 0, 0, 100, master.RoleID, 1, 0, 0).toBytes());
            anna.Client.Wait((int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(1));
            life = ((SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!).injuredRoleLife;
        }
        Assert.Equal(500, anna.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>()!.Value);
        Assert.Equal(1, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.FinishNum);

        // Whoever is cut off in there comes back to where it came from; whoever stays too long, too.
        Assert.True(anna.LogOn() > 0);
        var saved = anna.Enter(id);
        Assert.Equal((1, 3250), (saved.MapCode, saved.PosX));
        Pass(61);
        var back = bert.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
        Assert.Equal((0, 1), (back.State, back.NewMapCode));
        bert.Play(bertID);
        Enter(bert, bertID);
        bert.Client.Send((int)CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 30, 0, 0, 0, 0, 0).toBytes());
        Assert.Equal(1, bert.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!.NewMapCode);
        bert.Play(bertID);
        Assert.Equal(-12, Ask(bert, CMD_SPR_ENTERFUBEN, $"{bertID}:9:0").State);
    }

    [Fact]
    public void AScrollLeadsToOtherLandsAndIsUsedUp()
    {
        var anna = Playing("anna", out var id);
        anna.Client.Send((int)CMD_SPR_GOTOMAP, $"{id}:2");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:3:1");
        Assert.Equal(Scroll, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
        Assert.Equal(-15, Ask(anna, CMD_SPR_GOTOMAP, $"{id}:1").State);
        Assert.Equal(-2, Ask(anna, CMD_SPR_GOTOMAP, $"{id}:3").State);
        var there = Ask(anna, CMD_SPR_FINDMONSTERTRANSPORT, $"{id}:2:6");
        Assert.Equal((0, 2, 650), (there.State, there.NewMapCode, there.ToNewMapY));
        anna.Play(id);
        anna.Client.Send((int)CMD_SPR_GOTOMAP, $"{id}:1");
        Assert.Equal(-6, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
    }

    [Fact]
    public void WhatGrowsIsPickedAndLampsAreLitInTwoSeconds()
    {
        var anna = Playing("anna", out var id);
        MonsterData herb;
        do herb = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (herb.ExtensionID != 8);
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, Lamp)); // nobody has asked for it yet
        anna.Client.Send((int)CMD_SPR_NEWTASK, $"{id}:301:1001");
        anna.Client.Wait((int)CMD_SPR_NEWTASK);

        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, Lamp));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, Lamp));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, Lamp));
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, herb.RoleID));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_FINISH, Lamp));
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, Lamp)); // lit already

        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, herb.RoleID));
        WorldTests.Walk(anna, id, 32, 14, 32, 15);
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(-13, Gather(CMD_SPR_CAIJI_FINISH, herb.RoleID));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_START, herb.RoleID));
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(0, Gather(CMD_SPR_CAIJI_FINISH, herb.RoleID));
        Assert.Equal(-8, Gather(CMD_SPR_CAIJI_START, herb.RoleID));

        int Gather(TCPGameServerCmds command, int sprite) => int.Parse(anna.Ask(command, $"{id}:{sprite}").SVFields![2]);
    }

    private static MonsterData Enter(TrialPlayer player, int id)
    {
        Assert.Equal((0, 3), Ask(player, CMD_SPR_ENTERFUBEN, $"{id}:9:0") is var answer ? (answer.State, answer.NewMapCode) : default);
        player.Play(id);
        return player.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
    }

    private static SCMapChange Ask(TrialPlayer player, TCPGameServerCmds command, string wish)
    {
        player.Client.Send((int)command, wish);
        return player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!;
    }
}
