using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Server.Data;

namespace Dawnmere.Realms.Tests;

/// <summary>The wheel, medals and red envelopes: everything has its price, and no diamond is lost or made.</summary>
public sealed class EventTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Coins = 1, Diamonds = 40, Renown = 113;

    [Fact]
    public void TheWheelTakesCoinsAndGivesWhatWasDrawn()
    {
        var anna = Rich("anna", out var id);
        anna.Client.Send((int)CMD_SPR_XINGYUNCHOUJIANG, $"{id}");
        var prize = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal((1021, 3, 0), (prize.goodsID, prize.goodsNum, prize.newHint));
        Assert.Equal(["0", "1"], anna.Client.Wait((int)CMD_SPR_XINGYUNCHOUJIANG).SVFields!);
        Assert.Equal("-9", anna.Ask(CMD_SPR_XINGYUNCHOUJIANG, $"{id}").SVFields![0]);
    }

    [Fact]
    public void WhoStaysByTheLightOfTheEveningLearns()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        WorldTests.Walk(bert, bertID, 32, 14, 32, 24);
        anna.Client.Wait((int)CMD_SPR_MOVE);
        Step(30);
        Step(3600);
        var earlierMessages = new List<SVSocketConnectEventArgs>();
        foreach (var learnt in new[] { "12", "24" })
        {
            Step(61);
            Assert.Equal([$"{annaID}", learnt], anna.Client.Wait((int)CMD_SPR_CZMB_REFRESHKAOHUOEXP, earlierMessages).SVFields!);
        }
        // Bert stands too far away: he only sees it.
        bert.Client.Send((int)CMD_SYNC_TIME, $"{bertID}:0");
        bert.Client.Wait((int)CMD_SYNC_TIME, earlierMessages);
        Assert.DoesNotContain(earlierMessages, static message => message.CmdID == (int)CMD_SPR_CZMB_REFRESHKAOHUOEXP);
        // Whoever comes back need not wait for the next lesson.
        anna.Dispose();
        anna = Choosing("anna");
        anna.Enter(annaID);
        anna.ReportMapLoaded(annaID);
        Assert.Equal([$"{annaID}", "24"], anna.Client.Wait((int)CMD_SPR_CZMB_REFRESHKAOHUOEXP).SVFields!);
    }

    /// <summary>From Saturday to Sunday foes teach twice as much, and everybody hears when that begins and ends, and how it is when he comes.</summary>
    [Fact]
    public void AWeekendIsAFestival()
    {
        var anna = Playing("anna", out _);
        foreach (var (hours, effective) in new[] { (0, 0), (12, 1), (48, 0) })
        {
            Step(hours * 3600 + 1);
            Assert.Contains($"Effective=\"{effective}\"", anna.Client.Wait((int)CMD_SPR_QUERY_JIERIMULT_INFO).GetObject<JieRiDuoBeiData>()!.XmlStrt);
        }
        // Before the next one the festival is over.
        Step(5 * 24 * 3600);
        Assert.DoesNotContain(Settle(anna), static message => message.CmdID == (int)CMD_SPR_QUERY_JIERIMULT_INFO);
    }

    /// <summary>Each day once, each level once; after the last day the first one follows.</summary>
    [Fact]
    public void EveryDayBringsSomethingAndEveryLevelToo()
    {
        var olga = Playing(Master, out var id);
        Step();
        Assert.Equal(("", "1"), State(CMD_SPR_SIGN_INFO));
        Assert.Equal(-13, Refused(CMD_SPR_SIGN_UP, 2));
        Take(CMD_SPR_SIGN_UP, 1, 2001);
        Assert.Equal(("1", ""), State(CMD_SPR_SIGN_INFO));
        AskAgain(CMD_SPR_SIGN_UP, 1);
        Assert.Equal(-13, Refused(CMD_SPR_GETUPLEVELGIFTAWARD, 1));
        Order(olga, $"-setlev {Master} 3");
        Take(CMD_SPR_GETUPLEVELGIFTAWARD, 1, 2001);
        AskAgain(CMD_SPR_GETUPLEVELGIFTAWARD, 1);
        foreach (var (day, itemID) in new[] { (2, 2002), (1, 2001) })
        {
            Step(24 * 3600);
            Take(CMD_SPR_SIGN_UP, day, itemID);
        }
        Take(CMD_SPR_GETEVERYDAYSERIESLOGINAWARDGIFT, 1, 2001);
        Take(CMD_SPR_GETTOTALLOGINAWARD, 1, 2002);
        Assert.Equal(("1", ""), State(CMD_SPR_QUERYTOTALLOGININFO));

        (string, string) State(TCPGameServerCmds question) => olga.Ask(question, $"{id}").SVFields is [_, var taken, var ready] ? (taken, ready) : default;

        void Take(TCPGameServerCmds command, int present, int itemID)
        {
            olga.Client.Send((int)command, $"{id}:{present}");
            Assert.Equal(itemID, olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID);
        }

        // A second click is no fault.
        void AskAgain(TCPGameServerCmds command, int present)
        {
            olga.Client.Send((int)command, $"{id}:{present}");
            Assert.DoesNotContain(Settle(olga), static message => message.CmdID is (int)CMD_SPR_ADD_GOODS or (int)CMD_SPR_NOTIFYMSGNEW);
        }

        int Refused(TCPGameServerCmds command, int present)
        {
            olga.Client.Send((int)command, $"{id}:{present}");
            return olga.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }
    }

    [Fact]
    public void MedalsRiseOneAfterTheOtherAndStay()
    {
        var anna = Rich("anna", out var id);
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
    public void EnvelopesShareWhatWasGivenAndTheRestComesBack()
    {
        var anna = Rich("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        foreach (var (count, sum, type) in new[] { (0, 0, 0), (1, 4, 0), (4, 8, 0), (2, 9, 1), (3, 8, 0), (3, -3, 1), (2, 4, 7) })
            Assert.Equal(-13, Refused(count, sum, type));

        Give(3, 8, 1);
        var envelope = bert.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!;
        Assert.Equal(("anna", "Cheers", 3), (envelope.sender, envelope.message, envelope.SumHongBaoNum));
        Assert.Equal(-13, Refused(2, 2, 0)); // so soon
        Pass(4);
        Assert.Equal(-6, Refused(2, 2, 0)); // one diamond is left
        var first = Open(bert, bertID);
        var own = Open(anna, annaID);
        Assert.Equal((0, 0, 1), (first.hongBaoStatus, own.hongBaoStatus, own.leftCount));
        Assert.InRange(first.diamondNum, 1, 6);
        Assert.Equal((1, first.diamondNum), Open(bert, bertID) is var again ? (again.hongBaoStatus, again.diamondNum) : default);

        // Another hero of the same player gets no more.
        bert.Client.Dispose();
        Assert.True(bert.JoinGameServer() > 0);
        bert.ListRoles();
        var second = bert.CreateRole("Bertil").RoleID;
        bert.Enter(second);
        bert.ReportMapLoaded(second);
        Assert.Equal((1, 1), Open(bert, second) is var other ? (other.hongBaoStatus, other.leftCount) : default);
        bertID = second;

        anna.Client.Dispose();
        Pass(95);
        Assert.Equal(2, Open(bert, bertID).hongBaoStatus); // nothing is left
        Assert.True(anna.JoinGameServer() > 0);
        Assert.Equal(9 - first.diamondNum, anna.Enter(annaID).UserMoney);

        void Give(int count, int sum, int type) => anna.Client.Send((int)CMD_SPR_FAHONGBAO,
            DataHelper.ObjectToBytes(new FaHongBaoData { roleID = annaID, count = count, diamondNum = sum, type = type, message = "Cheers" }));

        int Refused(int count, int sum, int type)
        {
            Give(count, sum, type);
            return anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }

        HongBaoDeatilsData Open(TestPlayer player, int id) => player.Ask(CMD_SPR_HONGBAODEATILS, $"{id}:{envelope.hongBaoID}").GetObject<HongBaoDeatilsData>()!;
    }

    /// <summary>An envelope waits for a day, but its line stood only in the chat of those who were there.</summary>
    [Fact]
    public void WhoComesLaterReadsOnceOfEachEnvelopeThatHeCanOpen()
    {
        var anna = Rich("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(new FaHongBaoData { roleID = annaID, count = 3, diamondNum = 6 }));
        var envelopeID = bert.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!.hongBaoID;
        Assert.Equal([envelopeID], Greeting(Playing("carl", out _)));
        ComeBack();
        Assert.Equal([envelopeID], Greeting(bert)); // his line may have swallowed it
        Pass(40);
        ComeBack();
        Assert.Equal([envelopeID], Greeting(bert));
        bert.Ask(CMD_SPR_HONGBAODEATILS, $"{bertID}:{envelopeID}");
        ComeBack();
        Assert.Empty(Greeting(bert));

        void ComeBack()
        {
            bert.Client.Dispose();
            Assert.True(bert.JoinGameServer() > 0);
            bert.Enter(bertID);
            bert.ReportMapLoaded(bertID);
        }

        // Clients ask for the last lines when they come into the world.
        static List<int> Greeting(TestPlayer player)
        {
            player.Client.Send((int)CMD_SPR_QUERY_CHATLIST, "");
            return [.. Settle(player).Where(static message => message.CmdID == (int)CMD_SPR_SHOWHONGBAO).Select(static message => message.GetObject<ShowHongBaoData>()!.hongBaoID)];
        }
    }

    /// <summary>He has time to read, and others are quick.</summary>
    [Fact]
    public void WhoHasFallenOpensEnvelopesAllTheSame()
    {
        var olga = Playing(Master, out var id);
        Order(olga, "-adddj olga 8");
        Fall(olga, id);
        olga.Client.Send((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));
        var envelope = olga.Client.Wait((int)CMD_SPR_SHOWHONGBAO).GetObject<ShowHongBaoData>()!;
        Assert.Equal(4, olga.Ask(CMD_SPR_HONGBAODEATILS, $"{id}:{envelope.hongBaoID}").GetObject<HongBaoDeatilsData>()!.diamondNum);
    }

    [Fact]
    public void WhoIsOnTheWayHearsOfHisDiamondsLaterAndNobodyHasTooMany()
    {
        var olga = Playing(Master, out var id);
        Order(olga, "-adddj olga 1000000000", "-adddj olga 1000000000", "-adddj olga 1000000000");
        olga.Client.Send((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));
        foreach (var expected in new[] { 1_000_000_000, 2_000_000_000, int.MaxValue, int.MaxValue - 8 }) Assert.Equal(expected, Diamonds());
        olga.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 10, 0, 0, 0, 0, 0));
        Pass(95);
        olga.ReportMapLoaded(id);
        Assert.Equal(int.MaxValue, Diamonds());

        long Diamonds() => olga.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>()!.Value;
    }

    /// <summary>Somebody with 38 coins, 9 diamonds and a little renown, all bought for potions.</summary>
    private TestPlayer Rich(string name, out int id)
    {
        var player = Playing(name, out id);
        player.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        player.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:4:1");
        player.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:5:1");
        foreach (var expected in new[] { (Coins, 40L), (Coins, 39), (Diamonds, 9), (Coins, 38), (Renown, 7) })
            Assert.Equal(expected, player.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>() is { } change ? (change.MoneyType, change.Value) : default);
        return player;
    }
}
