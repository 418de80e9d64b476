using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Server.Data;

namespace Dawnmere.Realms.Tests;

/// <summary>Prize wheel, medals, red envelopes, events and daily rewards.</summary>
public sealed class EventTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    private const int Coins = 1, Diamonds = 40, Renown = 113;

    [Fact]
    public void Prize_wheel_costs_coins_and_gives_the_prize()
    {
        var anna = CreateRichHero("anna", out var id);
        anna.Client.Send((int)CMD_SPR_XINGYUNCHOUJIANG, $"{id}");
        var prize = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal((1021, 3, 0), (prize.goodsID, prize.goodsNum, prize.newHint));
        Assert.Equal(["0", "1"], anna.Client.Wait((int)CMD_SPR_XINGYUNCHOUJIANG).SVFields!);
        Assert.Equal("-9", anna.Ask(CMD_SPR_XINGYUNCHOUJIANG, $"{id}").SVFields![0]);
    }

    [Fact]
    public void Evening_event_gives_experience_to_heroes_near_the_fountain()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        WorldTests.Walk(bert, bertID, 32, 14, 32, 24);
        anna.Client.Wait((int)CMD_SPR_MOVE);
        AdvanceAndUpdate(30);
        AdvanceAndUpdate(3600);
        var earlierMessages = new List<SVSocketConnectEventArgs>();
        foreach (var progress in new[] { "12", "24" })
        {
            AdvanceAndUpdate(61);
            Assert.Equal([$"{annaID}", progress], anna.Client.Wait((int)CMD_SPR_CZMB_REFRESHKAOHUOEXP, earlierMessages).SVFields!);
        }
        // Bert stands too far away.
        bert.Client.Send((int)CMD_SYNC_TIME, $"{bertID}:0");
        bert.Client.Wait((int)CMD_SYNC_TIME, earlierMessages);
        Assert.DoesNotContain(earlierMessages, static message => message.CmdID == (int)CMD_SPR_CZMB_REFRESHKAOHUOEXP);
        // After a reconnect the progress is sent at once.
        anna.Dispose();
        anna = OpenCharacterList("anna");
        anna.Enter(annaID);
        anna.ReportMapLoaded(annaID);
        Assert.Equal([$"{annaID}", "24"], anna.Client.Wait((int)CMD_SPR_CZMB_REFRESHKAOHUOEXP).SVFields!);
    }

    /// <summary>All players are told when the bonus begins and ends, and when they enter the world.</summary>
    [Fact]
    public void Double_experience_at_the_weekend_is_announced_when_it_begins_and_ends()
    {
        var anna = EnterWorld("anna", out _);
        foreach (var (hours, effective) in new[] { (0, 0), (12, 1), (48, 0) })
        {
            AdvanceAndUpdate(hours * 3600 + 1);
            Assert.Contains($"Effective=\"{effective}\"",
                anna.Client.Wait((int)CMD_SPR_QUERY_JIERIMULT_INFO).GetObject<JieRiDuoBeiData>()!.XmlStrt);
        }
        // The event has ended before the next weekend.
        AdvanceAndUpdate(5 * 24 * 3600);
        Assert.DoesNotContain(ReceiveAll(anna), static message => message.CmdID == (int)CMD_SPR_QUERY_JIERIMULT_INFO);
    }

    /// <summary>After the last day in the table, the sign-ins start again with the first one.</summary>
    [Fact]
    public void Daily_and_level_rewards_can_be_claimed_once()
    {
        var olga = EnterWorld(GameMaster, out var id);
        AdvanceAndUpdate();
        Assert.Equal(("", "1"), State(CMD_SPR_SIGN_INFO));
        Assert.Equal(-13, ErrorOf(CMD_SPR_SIGN_UP, 2));
        Claim(CMD_SPR_SIGN_UP, 1, 2001);
        Assert.Equal(("1", ""), State(CMD_SPR_SIGN_INFO));
        ClaimAgain(CMD_SPR_SIGN_UP, 1);
        Assert.Equal(-13, ErrorOf(CMD_SPR_GETUPLEVELGIFTAWARD, 1));
        SendGmCommands(olga, $"-setlev {GameMaster} 3");
        Claim(CMD_SPR_GETUPLEVELGIFTAWARD, 1, 2001);
        ClaimAgain(CMD_SPR_GETUPLEVELGIFTAWARD, 1);
        foreach (var (day, itemID) in new[] { (2, 2002), (1, 2001) })
        {
            AdvanceAndUpdate(24 * 3600);
            Claim(CMD_SPR_SIGN_UP, day, itemID);
        }
        Claim(CMD_SPR_GETEVERYDAYSERIESLOGINAWARDGIFT, 1, 2001);
        Claim(CMD_SPR_GETTOTALLOGINAWARD, 1, 2002);
        Assert.Equal(("1", ""), State(CMD_SPR_QUERYTOTALLOGININFO));

        (string, string) State(TCPGameServerCmds question) =>
            olga.Ask(question, $"{id}").SVFields is [_, var claimed, var available] ? (claimed, available) : default;

        void Claim(TCPGameServerCmds command, int rewardID, int itemID)
        {
            olga.Client.Send((int)command, $"{id}:{rewardID}");
            Assert.Equal(itemID, olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
        }

        // A second request is ignored without an error.
        void ClaimAgain(TCPGameServerCmds command, int rewardID)
        {
            olga.Client.Send((int)command, $"{id}:{rewardID}");
            Assert.DoesNotContain(ReceiveAll(olga), static message => message.CmdID is (int)CMD_SPR_ADD_GOODS or (int)CMD_SPR_NOTIFYMSGNEW);
        }

        int ErrorOf(TCPGameServerCmds command, int rewardID)
        {
            olga.Client.Send((int)command, $"{id}:{rewardID}");
            return olga.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }
    }

    [Fact]
    public void Medals_are_upgraded_in_order_and_saved()
    {
        var anna = CreateRichHero("anna", out var id);
        Assert.Equal((1, 0, 0, 2, 7), State(CMD_SPR_PRESTIGE_MEDAL_INFO));
        anna.Client.Send((int)CMD_SPR_PRESTIGE_MEDAL_UP, $"{id}");
        Assert.Equal(196 + 5, anna.Client.Wait((int)CMD_SPR_UPDATE_ROLEDATA).GetObject<SpriteLifeManaChangeData>()!.lifeV);
        Assert.Equal((1, 5, 0, 2, 5), State(CMD_SPR_PRESTIGE_MEDAL_INFO));
        Assert.Equal((2, 0, 0, 1, 3), State(CMD_SPR_PRESTIGE_MEDAL_UP));
        Assert.Equal((3, 0, 0, 0, 2), State(CMD_SPR_PRESTIGE_MEDAL_UP));
        Assert.Equal((3, 0, -13, 0, 2), State(CMD_SPR_PRESTIGE_MEDAL_UP));
        anna.Client.Dispose();
        Assert.True(anna.JoinGameServer() > 0);
        var role = anna.Enter(id);
        Assert.Equal((196 + 17, 7), (role.MaxLifeV, role.UserMoney));

        (int, int, int, int, int) State(TCPGameServerCmds command)
        {
            var medal = anna.Ask(command, $"{id}").GetObject<PrestigeMedalData>()!;
            return (medal.MedalID, medal.LifeAdd, medal.UpResultType, medal.Prestige, medal.PrestigeLeft);
        }
    }

    [Fact]
    public void Red_envelope_is_shared_and_the_rest_returned()
    {
        var anna = CreateRichHero("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        foreach (var (count, sum, type) in new[] { (0, 0, 0), (1, 4, 0), (4, 8, 0), (2, 9, 1), (3, 8, 0), (3, -3, 1), (2, 4, 7) })
            Assert.Equal(-13, ErrorOf(count, sum, type));

        SendEnvelope(3, 8, 1);
        var envelope = bert.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!;
        Assert.Equal(("anna", "Cheers", 3), (envelope.sender, envelope.message, envelope.SumHongBaoNum));
        Assert.Equal(-13, ErrorOf(2, 2, 0)); // the second envelope comes too soon
        AdvanceSeconds(4);
        Assert.Equal(-6, ErrorOf(2, 2, 0)); // only one diamond is left
        var first = OpenEnvelope(bert, bertID);
        var ownShare = OpenEnvelope(anna, annaID);
        Assert.Equal((0, 0, 1), (first.hongBaoStatus, ownShare.hongBaoStatus, ownShare.leftCount));
        Assert.InRange(first.diamondNum, 1, 6);
        Assert.Equal((1, first.diamondNum), OpenEnvelope(bert, bertID) is var again ? (again.hongBaoStatus, again.diamondNum) : default);

        // Another hero of the same account gets nothing more.
        bert.Client.Dispose();
        Assert.True(bert.JoinGameServer() > 0);
        bert.ListRoles();
        var second = bert.CreateRole("Bertil").RoleID;
        bert.Enter(second);
        bert.ReportMapLoaded(second);
        Assert.Equal((1, 1), OpenEnvelope(bert, second) is var other ? (other.hongBaoStatus, other.leftCount) : default);
        bertID = second;

        anna.Client.Dispose();
        AdvanceSeconds(95);
        Assert.Equal(2, OpenEnvelope(bert, bertID).hongBaoStatus); // the rest was returned
        Assert.True(anna.JoinGameServer() > 0);
        Assert.Equal(9 - first.diamondNum, anna.Enter(annaID).UserMoney);

        void SendEnvelope(int count, int sum, int type) => anna.Client.Send((int)CMD_SPR_FAHONGBAO,
            DataHelper.ObjectToBytes(new FaHongBaoData
            {
                roleID = annaID,
                count = count,
                diamondNum = sum,
                type = type,
                message = "Cheers"
            }));

        int ErrorOf(int count, int sum, int type)
        {
            SendEnvelope(count, sum, type);
            return anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }

        HongBaoDeatilsData OpenEnvelope(TestPlayer player, int id) =>
            player.Ask(CMD_SPR_HONGBAODEATILS, $"{id}:{envelope.hongBaoID}").GetObject<HongBaoDeatilsData>()!;
    }

    /// <summary>An envelope can be opened for a day, but its chat message was sent only to players who were online.</summary>
    [Fact]
    public void Player_who_logs_in_later_sees_the_envelopes_that_he_can_open()
    {
        var anna = CreateRichHero("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_FAHONGBAO,
            DataHelper.ObjectToBytes(new FaHongBaoData { roleID = annaID, count = 3, diamondNum = 6 }));
        var envelopeID = bert.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!.hongBaoID;
        Assert.Equal([envelopeID], ShownEnvelopes(EnterWorld("carl", out _)));
        Reconnect();
        Assert.Equal([envelopeID], ShownEnvelopes(bert)); // the first message may have been lost
        AdvanceSeconds(40);
        Reconnect();
        Assert.Equal([envelopeID], ShownEnvelopes(bert));
        bert.Ask(CMD_SPR_HONGBAODEATILS, $"{bertID}:{envelopeID}");
        Reconnect();
        Assert.Empty(ShownEnvelopes(bert));

        void Reconnect()
        {
            bert.Client.Dispose();
            Assert.True(bert.JoinGameServer() > 0);
            bert.Enter(bertID);
            bert.ReportMapLoaded(bertID);
        }

        // Clients request the latest chat messages when they enter the world.
        static List<int> ShownEnvelopes(TestPlayer player)
        {
            player.Client.Send((int)CMD_SPR_QUERY_CHATLIST, "");
            return [.. ReceiveAll(player).Where(static message => message.CmdID == (int)CMD_SPR_SHOWHONGBAO)
                .Select(static message => message.GetObject<ShowHongBaoData>()!.hongBaoID)];
        }
    }

    [Fact]
    public void Defeated_hero_can_open_an_envelope()
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, "-adddj olga 8");
        DefeatHero(olga, id);
        olga.Client.Send((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));
        var envelope = olga.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!;
        Assert.Equal(4, olga.Ask(CMD_SPR_HONGBAODEATILS, $"{id}:{envelope.hongBaoID}").GetObject<HongBaoDeatilsData>()!.diamondNum);
    }

    [Fact]
    public void Diamonds_have_an_upper_limit_and_are_updated_after_a_map_change()
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, "-adddj olga 1000000000", "-adddj olga 1000000000", "-adddj olga 1000000000");
        olga.Client.Send((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));
        foreach (var expected in new[] { 1_000_000_000, 2_000_000_000, int.MaxValue, int.MaxValue - 8 }) Assert.Equal(expected, Diamonds());
        olga.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 0, 0, 0, 0, 0));
        AdvanceSeconds(95);
        olga.ReportMapLoaded(id);
        Assert.Equal(int.MaxValue, Diamonds());

        long Diamonds() => olga.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>()!.Value;
    }

    /// <summary>Creates a hero without potions, and with 38 coins, 9 diamonds and 7 renown.</summary>
    private TestPlayer CreateRichHero(string name, out int id)
    {
        var player = EnterWorld(name, out id);
        player.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        player.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:4:1");
        player.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:5:1");
        foreach (var expected in new[] { (Coins, 40L), (Coins, 39), (Diamonds, 9), (Coins, 38), (Renown, 7) })
            Assert.Equal(expected, player.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>() is { } change
                ? (change.MoneyType, change.Value) : default);
        return player;
    }
}
