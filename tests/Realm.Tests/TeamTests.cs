using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Tests;

/// <summary>Players find together and part again.</summary>
public sealed class TeamTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Alone = 4, OnlyLeader = 5, HasTeam = 6, NotAnswered = 8, TooLate = 9;

    [Fact]
    public void WhoAcceptsGoesAlongAndHearsTheOthers()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        Assert.Equal([$"{(int)TeamCmds.Invite}", $"{annaID}", "0", "1", "0", "0", "137", "1", "anna"], bert.Client.Wait((int)CMD_SPR_TEAM).SVFields!);
        Wish(bert, bertID, TeamCmds.Accept, annaID);
        foreach (var player in new[] { anna, bert })
        {
            var team = Await(player, static team => team.TeamRoles?.Count == 2);
            Assert.Equal((annaID, "anna bert"), (team.LeaderRoleID, string.Join(' ', team.TeamRoles!.Select(static member => member.RoleName))));
        }
        // Others see who belongs together, those who come later too.
        var carl = Playing("carl", out var carlID);
        var seen = Enumerable.Range(0, 2).Select(_ => carl.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!).ToList();
        Assert.All(seen, role => Assert.Equal((1, annaID), (role.TeamID, role.TeamLeaderRoleID)));

        Say(anna, "here");
        Assert.Equal("here", bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);
        Say(carl, "hello?");
        var earlierMessages = new List<SVSocketConnectEventArgs>();
        Assert.Equal(Alone, ReasonOf(carl, earlierMessages));
        Assert.DoesNotContain(earlierMessages, static message => message.CmdID == (int)CMD_SPR_CHAT);

        // What strengthens the team reaches those who are in it.
        anna.Ask(CMD_SPR_UPSKILLLEVEL, $"{annaID}:104");
        WorldTests.Strike(anna, annaID, -1, 32, 14, skill: 104);
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Pass(1);
        Assert.Equal(1, bert.Client.Wait((int)CMD_SPR_BUFFERDATA).GetObject<BufferData>()!.BufferID);

        // Their lives and places are told as they change.
        WorldTests.Walk(bert, bertID, 32, 14, 32, 20);
        anna.Client.Wait((int)CMD_SPR_MOVE);
        Step(2);
        Await(anna, static team => team.TeamRoles![1].PosY == 2050);
        Wish(carl, carlID, TeamCmds.Leave, 0, Alone);
    }

    /// <summary>Both lead nobody but themselves, and nobody answers the first time.</summary>
    [Fact]
    public void WhoHasFoundedATeamAloneCanStillJoinAnother()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        Wish(anna, annaID, TeamCmds.CreateTeam, 0);
        Await(anna, static team => team.TeamRoles?.Count == 1);
        Wish(bert, bertID, TeamCmds.CreateTeam, 0);
        Wish(bert, bertID, TeamCmds.Join, annaID);
        Hear(anna, TeamCmds.Join, bertID);
        Hear(bert, TeamCmds.InviteDelivered, annaID);
        Step(31);
        Hear(anna, TeamCmds.InviteClosed, bertID);
        Hear(bert, TeamCmds.InviteExpired, annaID);
        Wish(anna, annaID, TeamCmds.Accept, bertID, TooLate);
        Step(31);
        Wish(bert, bertID, TeamCmds.Join, annaID);
        Hear(anna, TeamCmds.Join, bertID);
        Wish(anna, annaID, TeamCmds.Accept, bertID);
        Assert.Equal(annaID, Await(bert, static team => team.TeamRoles?.Count == 2).LeaderRoleID);

        Wish(anna, annaID, TeamCmds.Remove, bertID);
        Hear(anna, TeamCmds.Remove, bertID);
        Hear(bert, TeamCmds.Remove, bertID);
        Assert.Equal(0, Await(bert, static team => team.TeamID == 0).LeaderRoleID);
    }

    /// <summary>Nobody has to answer.</summary>
    [Fact]
    public void WhoHaveAskedEachOtherGoTogether()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        Hear(bert, TeamCmds.Invite, annaID);
        Wish(bert, bertID, TeamCmds.Invite, annaID);
        Hear(bert, TeamCmds.InviteClosed, annaID);
        Await(anna, static team => team.TeamRoles?.Count == 2);
        Settle(anna);
        Step(31);
        Assert.DoesNotContain(Settle(anna), static message => message.CmdID == (int)CMD_SPR_TEAM);
    }

    /// <summary>Anna and Bert have found each other first. Carl, who has invited both, need not ask again.</summary>
    [Fact]
    public void ThreeWhoInviteEachOtherGoTogether()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        foreach (var (player, id, friend) in new[] { (carl, carlID, annaID), (carl, carlID, bertID), (anna, annaID, bertID) }) Wish(player, id, TeamCmds.Invite, friend);
        Next(bert, TeamCmds.Invite);
        Next(bert, TeamCmds.Invite);
        Step(25);
        Wish(bert, bertID, TeamCmds.Accept, annaID);
        Assert.Equal($"{carlID}", Next(anna, TeamCmds.InviteClosed));
        Assert.Equal($"{carlID}", Next(anna, TeamCmds.Join));
        Assert.Equal($"{carlID}", Next(bert, TeamCmds.InviteClosed));
        Assert.DoesNotContain(Settle(carl), static message => message.CmdID == (int)CMD_SPR_NOTIFYMSGNEW);
        Step(20);
        Wish(anna, annaID, TeamCmds.Accept, carlID);
        Assert.Equal(annaID, Await(carl, static team => team.TeamRoles?.Count == 3).LeaderRoleID);
        Assert.DoesNotContain(Settle(carl), static message => message.CmdID == (int)CMD_SPR_TEAM);
    }

    /// <summary>Anna wants a place in his team, which he has just left.</summary>
    [Fact]
    public void WhoCannotAnswerAnyMoreCanStillAsk()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        Wish(bert, bertID, TeamCmds.CreateTeam, 0);
        Settle(bert);
        Wish(anna, annaID, TeamCmds.Join, bertID);
        Hear(bert, TeamCmds.Join, annaID);
        Wish(bert, bertID, TeamCmds.Leave, 0);
        Wish(bert, bertID, TeamCmds.Invite, annaID);
        Assert.Equal($"{bertID}", Next(anna, TeamCmds.Invite));
    }

    /// <summary>A monster worth 12 is worth as much to each, and what it leaves is for both. A third, far away, has no part in it.</summary>
    [Fact]
    public void WhoStandsByAFriendWinsWithHim()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != 5);
        GoTogether(anna, bert, carl);
        WorldTests.Walk(carl, carlID, 32, 14, 62, 3);
        anna.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(8));
        for (var i = 0; i < 3; i++)
        {
            WorldTests.Strike(anna, annaID, monster.RoleID, 32, 15, skill: 100);
            Step();
        }
        var body = bert.Client.Wait((int)CMD_SPR_NEWFAKEROLE).GetObject<FakeRoleData>()!.FakeRoleID;
        Assert.Equal("12", bert.Client.Wait((int)CMD_SPR_EXPCHANGE).SVFields![3]);
        Assert.Equal($"{annaID},{bertID},{carlID}", bert.Client.Wait((int)CMD_SPR_NEWGOODSPACK).GetObject<NewGoodsPackData>()!.teamRoleIDs);
        foreach (var (friend, friendID, answer) in new[] { (bert, bertID, "0"), (carl, carlID, "-13") })
        {
            friend.Client.Send((int)CMD_SPR_CAIJI_START, $"{friendID}:{body}");
            Assert.Equal(answer, friend.Client.Wait((int)CMD_SPR_CAIJI_START).SVFields![2]);
        }
    }

    /// <summary>Both are on the way already when they are told where they will stand.</summary>
    [Fact]
    public void FriendsWhoSetOutTogetherDoNotStandInEachOther()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        GoTogether(anna, bert);
        foreach (var (player, id) in new[] { (anna, annaID), (bert, bertID) })
        {
            player.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:9:0");
            Assert.Equal((550, 550), player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>() is { } told ? (told.ToNewMapX, told.ToNewMapY) : default);
        }
        anna.ReportMapLoaded(annaID);
        bert.ReportMapLoaded(bertID);
        Assert.NotEqual(["550", "550"], bert.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![1..3]);
    }

    /// <summary>Who comes later finds the same dungeon, with less time left. The pay is for all in it, wherever they are; behind the last blow it is closed.</summary>
    [Fact]
    public void FriendsClearADungeonTogether()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        GoTogether(anna, bert, carl);
        var boss = TravelTests.Enter(anna, annaID);
        var opened = Opened(anna);
        Step(5);
        Assert.Equal(boss.RoleID, TravelTests.Enter(bert, bertID).RoleID);
        Assert.Equal(opened, Opened(bert));
        TravelTests.Enter(carl, carlID);
        var copies = Await(bert, static team => team.TeamRoles!.TrueForAll(static member => member.MapCode == 3)).TeamRoles!.ConvertAll(static member => member.FuBenSeqID);
        Assert.True(copies[0] > 0 && copies[0] == copies[1]);

        bert.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(bertID, 3, 2, 0, 0, 0, 0, 0, 0, [5, 5, 45, 5])));
        Step(10);
        Settle(bert);
        // A line that breaks before the last blow takes nothing from anybody.
        carl.JoinGameServer();
        Fell(anna, annaID, boss);
        foreach (var player in new[] { anna, bert }) Assert.Equal(500, Pay(player));
        Step();
        Await(anna, team => team.TeamRoles!.TrueForAll(member => member.FuBenSeqID == -copies[0]));
        carl.Enter(carlID);
        carl.ReportMapLoaded(carlID);
        Assert.Equal(500, Pay(carl));
        anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(annaID, 30, 0, 0, 0, 0, 0));
        anna.ReportMapLoaded(annaID);
        Assert.NotEqual(boss.RoleID, TravelTests.Enter(anna, annaID).RoleID);

        static int Pay(TestPlayer player) => player.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY).GetObject<FuBenTongGuanData>()!.AwardJinBi;

        static string Opened(TestPlayer player) => player.Client.Wait((int)CMD_SPR_GETFUBENBEGININFO).SVFields![2];
    }

    /// <summary>Bert's line is halted, and the realm does not know yet whether it will go on. He hears of the victory when he can.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NothingIsToldIntoALineThatNobodyHears(bool isDisconnected)
    {
        var (anna, bert, boss) = InADungeon();
        for (var i = 0; i < 11; i++)
        {
            ShowLife(anna);
            Settle(anna);
            Time.Advance(TimeSpan.FromSeconds(1));
        }
        Fell(anna, anna.RoleID, boss);
        anna.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY);
        if (isDisconnected)
        {
            bert.JoinGameServer();
            bert.Enter(bert.RoleID);
            bert.ReportMapLoaded(bert.RoleID);
        }
        else Step();
        Assert.Single(Settle(bert), static message => message.CmdID == (int)CMD_SPR_FUBENPASSNOTIFY);
    }

    /// <summary>None come in their place, and he would stand there with a quest that cannot be done.</summary>
    [Fact]
    public void WhoComesTooLateForHisQuestHearsItBeforeTheGate()
    {
        const int Dungeon = 8, Map = 5;
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        GoTogether(anna, bert);
        bert.Ask(CMD_SPR_NEWTASK, $"{bertID}:301:1001");
        var monster = TravelTests.Enter(anna, annaID, Dungeon, Map);
        Assert.Equal("0", IsTooLate());
        Fell(anna, annaID, monster, Map);
        Assert.Equal("1", IsTooLate());

        string IsTooLate() => bert.Ask(CMD_SPR_GETFUBENBEGININFO, $"{bertID}:{Dungeon}").SVFields![5];
    }

    /// <summary>He would say that he still wants to go in, and then be refused.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void WhoMayNotComeAgainTodayHearsNothingOfHisFriendsInThere(int entries, bool isTold)
    {
        const int Dungeon = 9;
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        for (var i = 0; i < entries; i++)
        {
            TravelTests.Enter(bert, bertID);
            bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 30, 0, 0, 0, 0, 0));
            bert.ReportMapLoaded(bertID);
            Settle(bert);
        }
        GoTogether(anna, bert);
        TravelTests.Enter(anna, annaID);
        Assert.Equal(isTold, bert.Ask(CMD_SPR_GETFUBENBEGININFO, $"{bertID}:{Dungeon}").SVFields![2] != "0");
    }

    /// <summary>He may still come back while its boss stands.</summary>
    [Fact]
    public void WhoHasLeftADungeonWinsNothingThere()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        GoTogether(anna, bert);
        var boss = TravelTests.Enter(anna, annaID);
        TravelTests.Enter(bert, bertID);
        bert.LogOut();
        Assert.True(bert.JoinGameServer() > 0);
        Assert.Equal(3, bert.Enter(bertID).MapCode);
        bert.ReportMapLoaded(bertID);
        bert.LogOut();
        Fell(anna, annaID, boss);
        anna.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY);
        Assert.True(bert.JoinGameServer() > 0);
        bert.Enter(bertID);
        bert.ReportMapLoaded(bertID);
        Assert.DoesNotContain(Settle(bert), static message => message.CmdID == (int)CMD_SPR_FUBENPASSNOTIFY);
    }

    /// <summary>Bert only stands there. Whatever becomes of the team, both have won.</summary>
    [Theory]
    [InlineData(TeamCmds.Leave, false)]
    [InlineData(TeamCmds.Remove, false)]
    [InlineData(TeamCmds.Remove, true)]
    [InlineData(TeamCmds.Remove, true, true)]
    public void ADungeonIsForAllWhoHaveComeIn(TeamCmds command, bool isFought, bool isCutOff = false)
    {
        var (anna, bert, boss) = InADungeon();
        if (isFought) Assert.InRange(Strike(anna, anna.RoleID, boss), 1, 24);
        if (isCutOff) bert.JoinGameServer();
        Wish(anna, anna.RoleID, command, command == TeamCmds.Leave ? 0 : bert.RoleID);
        Step(2);
        Fell(anna, anna.RoleID, boss);
        if (isCutOff)
        {
            bert.Enter(bert.RoleID);
            bert.ReportMapLoaded(bert.RoleID);
        }
        foreach (var player in new[] { anna, bert }) Assert.Equal(500, player.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY).GetObject<FuBenTongGuanData>()!.AwardJinBi);
    }

    /// <summary>Anna and Bert have each opened the dungeon before they went together. Carl is told to whom he comes.</summary>
    [Fact]
    public void WhoGoesToAFriendInADungeonFindsHimThere()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        var bosses = new Dictionary<int, int> { [annaID] = TravelTests.Enter(anna, annaID).RoleID, [bertID] = TravelTests.Enter(bert, bertID).RoleID };
        GoTogether(anna, bert, carl);
        var host = Assert.Single(Await(carl, static team => team.TeamRoles?.Count == 3).TeamRoles!, static member => member.FuBenSeqID > 0);
        Assert.Equal(bosses[host.RoleID], TravelTests.Enter(carl, carlID).RoleID);
    }

    /// <summary>He has another friend by now. Anna's own still come to her, also when her line has broken for a moment.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoWasSentAwayBringsNobodyIn(bool isDisconnected)
    {
        var (anna, bert, boss) = InADungeon();
        var carl = Playing("carl", out var carlID);
        var dora = Playing("dora", out var doraID);
        Wish(anna, anna.RoleID, TeamCmds.Remove, bert.RoleID);
        Settle(anna);
        GoTogether(bert, carl);
        GoTogether(anna, dora);
        if (isDisconnected)
        {
            anna.JoinGameServer();
            anna.Enter(anna.RoleID);
            anna.ReportMapLoaded(anna.RoleID);
        }
        Assert.NotEqual(boss.RoleID, TravelTests.Enter(carl, carlID).RoleID);
        Assert.Equal(boss.RoleID, TravelTests.Enter(dora, doraID).RoleID);
    }

    /// <summary>Anna has opened the dungeon and is gone, and Bert finds somebody else for her place. He comes to him, and pays no visit for an empty room.</summary>
    [Theory]
    [InlineData("leaves the team and logs out")]
    [InlineData("logs out and is removed")]
    [InlineData("is cut off and removed")]
    public void WhoTakesThePlaceOfAFriendComesToTheOthers(string reason)
    {
        var (anna, bert, boss) = InADungeon();
        var dora = Playing("dora", out var doraID);
        if (reason.StartsWith("leaves", StringComparison.Ordinal)) Wish(anna, anna.RoleID, TeamCmds.Leave, 0);
        if (reason.Contains("logs out")) anna.Client.Send((int)CMD_LOG_OUT, "0");
        else anna.Client.Dispose();
        bert.Client.Wait((int)CMD_OBJECTS_LEAVE);
        // By then Bert leads them.
        Step();
        Step(21);
        if (reason.Contains("removed")) Wish(bert, bert.RoleID, TeamCmds.Remove, anna.RoleID);
        GoTogether(bert, dora);
        Assert.Equal(boss.RoleID, TravelTests.Enter(dora, doraID).RoleID);
    }

    /// <summary>His first hero was cut off when the fight with the boss had begun. The second comes and strikes it once.</summary>
    [Fact]
    public void NobodyWinsADungeonWithTwoHeroesAtOnce()
    {
        var (anna, bert, boss) = InADungeon();
        var first = bert.RoleID;
        Assert.InRange(Strike(anna, anna.RoleID, boss), 1, 24);
        bert.JoinGameServer();
        bert.ListRoles();
        var second = bert.CreateRole("bertie").RoleID;
        bert.Enter(second);
        bert.ReportMapLoaded(second);
        GoTogether(anna, bert);
        Assert.Equal(boss.RoleID, TravelTests.Enter(bert, second).RoleID);
        Strike(bert, second, boss);
        while (!IsPaid(anna))
        {
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(anna.RoleID, 3, 0, 6, 5, 5, 5, 6, 0, 0, 100, boss.RoleID, 1, 0, 0).toBytes());
            Step();
        }
        Assert.True(IsPaid(bert));
        bert.JoinGameServer();
        bert.Enter(first);
        bert.ReportMapLoaded(first);
        Assert.False(IsPaid(bert));

        static bool IsPaid(TestPlayer player) => Settle(player).Exists(static message => message.CmdID == (int)CMD_SPR_FUBENPASSNOTIFY);
    }

    /// <summary>Bert wants to be left alone. Carl asks on, of which Bert hears nothing, and learns nothing by it.</summary>
    [Fact]
    public void NobodyLearnsWhereSomebodyIsByAskingHim()
    {
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        var mapCodes = new HashSet<string>();
        for (var i = 0; i < 3; i++)
        {
            carl.Client.Send((int)CMD_SPR_TEAM, $"{carlID}:{(int)TeamCmds.InviteByName}:bert");
            mapCodes.Add(carl.Client.Wait((int)CMD_SPR_TEAM).SVFields![7]);
            if (i > 0) continue;
            Wish(bert, bertID, TeamCmds.Decline, carlID);
            bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 10, 0, 0, 0, 0, 0));
            bert.ReportMapLoaded(bertID);
            Settle(carl);
        }
        Assert.Single(mapCodes);
    }

    /// <summary>Bert has not lifted a hand before it was over.</summary>
    [Fact]
    public void WhoComesTooLateToWinHasHisVisitBack()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        GoTogether(anna, bert);
        var boss = TravelTests.Enter(anna, annaID);
        Assert.InRange(Strike(anna, annaID, boss), 1, 24);
        TravelTests.Enter(bert, bertID);
        Settle(bert);
        Fell(anna, annaID, boss);
        Assert.Equal(0, bert.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
        Assert.Equal(1, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
    }

    private (TestPlayer Anna, TestPlayer Bert, MonsterData Boss) InADungeon()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        GoTogether(anna, bert);
        var boss = TravelTests.Enter(anna, annaID);
        Step();
        TravelTests.Enter(bert, bertID);
        return (anna, bert, boss);
    }

    /// <summary>Not a minute later: the realm may have ended by then.</summary>
    [Fact]
    public void WhoIsCutOffHasAtOnceWhatHisFriendsWinForHim()
    {
        const int boss = 5, apple = 1021;
        var olga = Playing(Master, out var olgaID);
        var bert = Playing("bert", out var bertID);
        GoTogether(olga, bert);
        TravelTests.Enter(olga, olgaID);
        TravelTests.Enter(bert, bertID);
        bert.JoinGameServer();
        Order(olga, $"-summon {boss} 1");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != boss);
        Fell(olga, olgaID, monster);
        bert.Enter(bertID);
        bert.ReportMapLoaded(bertID);
        for (var i = 0; i < 2; i++) Step();
        Assert.Contains(Settle(bert), static message => message.CmdID == (int)CMD_SPR_ADD_GOODS && message.GetObject<AddGoodsData>()!.goodsID == apple);
    }

    /// <summary>Olga, who did most, goes. Her friend has his apples, but leaves the ring: it is hers when it has lain there long enough, or as soon as he has gone, too.</summary>
    [Theory]
    [InlineData("through a gate", 91)]
    [InlineData("cut off", 91)]
    [InlineData("cut off", 0)]
    public void WhatATeamHasWonLiesThereForWhoRemains(string reason, int seconds)
    {
        const int boss = 9, ring = 2003;
        var olga = Playing(Master, out var olgaID);
        var bert = Playing("bert", out var bertID);
        GoTogether(olga, bert);
        Order(olga, $"-summon {boss} 1");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != boss);
        Fell(olga, olgaID, monster, map: 1);
        var apples = bert.Client.Wait((int)CMD_SPR_NEWGOODSPACK).GetObject<NewGoodsPackData>()!;
        if (reason == "cut off") olga.JoinGameServer();
        else olga.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(olgaID, 10, 0, 0, 0, 0, 0));
        bert.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{bertID}:{apples.autoID}");
        Assert.Equal(2, bert.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsNum);
        if (seconds > 0) Step(seconds);
        else bert.JoinGameServer();
        if (reason == "cut off") olga.Enter(olgaID);
        olga.ReportMapLoaded(olgaID);
        for (var i = 0; i < 2; i++) Step();
        Assert.Contains(Settle(olga), static message => message.CmdID == (int)CMD_SPR_ADD_GOODS && message.GetObject<AddGoodsData>()!.goodsID == ring);
    }

    [Fact]
    public void TheLeadPassesOnAndThePlaceIsKeptForAWhile()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        Wish(anna, annaID, TeamCmds.CreateTeam, 0);
        Await(anna, static team => team.TeamRoles?.Count == 1);
        foreach (var (player, id) in new[] { (bert, bertID), (carl, carlID) })
        {
            Wish(player, id, TeamCmds.Join, annaID);
            anna.Client.Wait((int)CMD_SPR_TEAM);
            Wish(anna, annaID, TeamCmds.Accept, id);
        }
        Await(carl, static team => team.TeamRoles?.Count == 3);

        // A line that is soon there again changes nothing.
        foreach (var (seconds, leader) in new[] { (5, annaID), (25, bertID) })
        {
            anna.Client.Dispose();
            carl.Client.Wait((int)CMD_OBJECTS_LEAVE);
            Step();
            Step(seconds);
            Await(carl, team => team.LeaderRoleID == leader && team.TeamRoles!.Exists(member => member.RoleID == annaID && member.OnlineState == 0));
            Assert.True(anna.JoinGameServer() > 0);
            Assert.Equal((1, leader), anna.Enter(annaID) is var role ? (role.TeamID, role.TeamLeaderRoleID) : default);
            anna.ReportMapLoaded(annaID);
            Assert.Equal(3, Await(anna, static _ => true).TeamRoles!.Count);
        }

        Wish(carl, carlID, TeamCmds.Remove, annaID, OnlyLeader);
        Wish(bert, bertID, TeamCmds.MakeLeader, carlID);
        Await(anna, team => team.LeaderRoleID == carlID);
        Wish(carl, carlID, TeamCmds.Remove, annaID);
        Await(anna, static team => team.TeamID == 0);
        // Who is gone already is no reason to tell him anything: he hears only of the next wish.
        Wish(carl, carlID, TeamCmds.Remove, annaID);
        Wish(carl, carlID, TeamCmds.Accept, annaID, TooLate);

        // Who says that he goes has not lost the connection.
        bert.Client.Send((int)CMD_LOG_OUT, "0");
        carl.Client.Wait((int)CMD_OBJECTS_LEAVE);
        Step();
        Await(carl, team => team.TeamRoles!.Exists(member => member.RoleID == bertID && member.OnlineState < 0));
        Step(181);
        Await(carl, static team => team.TeamRoles!.Count == 1);
        Assert.True(bert.JoinGameServer() > 0);
        Assert.Equal(0, bert.Enter(bertID).TeamID);
    }

    /// <summary>His window hangs: his friends see him as away within some seconds, and he comes back as after a broken line.</summary>
    [Fact]
    public void WhoIsSilentForMinutesHasLostHisLine()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out _);
        GoTogether(anna, bert);
        var rounds = 0;
        var known = 0;
        for (List<SVSocketConnectEventArgs> messages = []; !messages.Exists(static message => message.CmdID == (int)CMD_OBJECTS_LEAVE) && ++rounds < 100; messages = Settle(bert))
        {
            if (known == 0
                && messages.Exists(message => message.CmdID == (int)CMD_SPR_TEAMDATA
                && message.GetObject<TeamData>()!.TeamRoles!.Exists(member => member.RoleID == annaID && member.OnlineState == 0)))
                known = rounds;
            Time.Advance(TimeSpan.FromSeconds(3));
        }
        Assert.InRange(known, 4, 6);
        Assert.InRange(rounds, 60, 65);
        anna.Client.WaitForClose();
        Assert.True(anna.JoinGameServer() > 0);
        anna.Enter(annaID);
        anna.ReportMapLoaded(annaID);
        Await(bert, static team => team.TeamRoles!.TrueForAll(static member => member.OnlineState > 0));
    }

    [Fact]
    public void NobodyIsAskedWithoutEnd()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        Wish(anna, annaID, TeamCmds.Invite, annaID, HasTeam);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        Wish(anna, annaID, TeamCmds.Invite, bertID, NotAnswered);
        Wish(bert, bertID, TeamCmds.Decline, annaID);
        Assert.Equal((TeamCmds.Decline, 30), Answer());
        // No is no, and said once. Who asks again hears how long it holds: each time twice as long.
        Wish(bert, bertID, TeamCmds.Decline, annaID);
        Wish(bert, bertID, TeamCmds.Accept, annaID, TooLate);
        Step(10);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        Assert.Equal((TeamCmds.Decline, 20), Answer());
        Step(21);
        Assert.DoesNotContain(Settle(bert), static message => message.CmdID == (int)CMD_SPR_TEAM && message.SVFields![0] != $"{(int)TeamCmds.InviteDelivered}");
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        bert.Client.Wait((int)CMD_SPR_TEAM);
        Wish(bert, bertID, TeamCmds.Decline, annaID);
        Assert.Equal((TeamCmds.Decline, 60), Answer());
        Step(61);
        Wish(bert, bertID, TeamCmds.Accept, annaID, TooLate);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        bert.Client.Wait((int)CMD_SPR_TEAM);

        // Whoever has asked need not stand still until he has his answer.
        anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(annaID, 10, 0, 0, 0, 0, 0));
        Wish(bert, bertID, TeamCmds.Accept, annaID);
        Await(bert, static team => team.TeamRoles?.Count == 2);
        anna.ReportMapLoaded(annaID);
        Assert.Equal(2, Await(anna, static team => team.TeamRoles?.Count == 2).TeamRoles![0].MapCode);

        (TeamCmds About, int Seconds) Answer()
        {
            while (true)
                if (anna.Client.Wait((int)CMD_SPR_TEAM).SVFields is [var about, .., var rest] && about != $"{(int)TeamCmds.InviteDelivered}")
                    return ((TeamCmds)PacketBody.ParseNumber(about), PacketBody.ParseNumber(rest));
        }
    }

    /// <summary>Nine ask him, and ask again as soon as they may, and he never answers. Each time they wait longer.</summary>
    [Fact]
    public void NobodyKeepsAFriendFromAsking()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var senders = Enumerable.Range(0, 9).Select(i => Playing($"nag{i}", out _)).ToList();
        foreach (var seconds in new[] { 30, 60 })
        {
            foreach (var sender in senders) Wish(sender, sender.RoleID, TeamCmds.Invite, bertID);
            Step(31);
            Assert.All(senders, sender => Assert.Equal(seconds, Rest(sender, TeamCmds.InviteExpired)));
            Step(seconds + 1);
        }
        foreach (var sender in senders) Wish(sender, sender.RoleID, TeamCmds.Invite, bertID);
        foreach (var sender in senders) Settle(sender);
        Settle(bert);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        Assert.Equal($"{annaID}", Next(bert, TeamCmds.Invite));
        Wish(bert, bertID, TeamCmds.Accept, annaID);
        Await(anna, static team => team.TeamRoles?.Count == 2);
    }

    /// <summary>Whoever was asked hears of each question that nothing can come of any more, and after a lost line of those that are still open.</summary>
    [Fact]
    public void AQuestionGoesWhenItIsSettled()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        Wish(bert, bertID, TeamCmds.CreateTeam, 0);
        Settle(bert);
        Wish(anna, annaID, TeamCmds.Join, bertID);
        Next(bert, TeamCmds.Join);
        Wish(carl, carlID, TeamCmds.Invite, annaID);
        Next(anna, TeamCmds.Invite);
        Wish(bert, bertID, TeamCmds.Invite, annaID);
        Assert.Equal($"{annaID}", Next(bert, TeamCmds.InviteClosed));
        Assert.Equal($"{carlID}", Next(anna, TeamCmds.InviteClosed));
        Assert.Equal(HasTeam, ReasonOf(carl));

        Wish(carl, carlID, TeamCmds.Join, bertID);
        Next(bert, TeamCmds.Join);
        bert.JoinGameServer();
        bert.Enter(bertID);
        bert.ReportMapLoaded(bertID);
        Assert.Equal($"{carlID}", Next(bert, TeamCmds.Join));
        carl.LogOut();
        Step();
        Assert.Equal($"{carlID}", Next(bert, TeamCmds.InviteClosed));
    }

    /// <summary>Anna's question ends by what she does herself. She waits as after a no, and longer the next time.</summary>
    [Theory]
    [InlineData("goes with Carl for a moment")]
    [InlineData("logs out and in")]
    [InlineData("comes as another hero")]
    public void WhoTakesHisQuestionBackCannotAskAgainAtOnce(string reason)
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        foreach (var seconds in new[] { 30, 60 })
        {
            Wish(anna, anna.RoleID, TeamCmds.Invite, bertID);
            Next(bert, TeamCmds.Invite);
            if (reason.Contains("Carl"))
            {
                Wish(carl, carlID, TeamCmds.Invite, annaID);
                Next(anna, TeamCmds.Invite);
                Wish(anna, annaID, TeamCmds.Accept, carlID);
                Next(bert, TeamCmds.InviteClosed);
                Wish(anna, annaID, TeamCmds.Leave, 0);
            }
            else
            {
                anna.LogOut();
                Step();
                Next(bert, TeamCmds.InviteClosed);
                anna.JoinGameServer();
                anna.ListRoles();
                var id = reason.Contains("another") ? anna.CreateRole($"anna{seconds}").RoleID : annaID;
                anna.Enter(id);
                anna.ReportMapLoaded(id);
            }
            Settle(anna);
            Wish(anna, anna.RoleID, TeamCmds.Invite, bertID);
            Assert.InRange(Rest(anna, TeamCmds.InviteExpired), seconds - 5, seconds);
            Step(seconds + 1);
            Assert.DoesNotContain(Settle(bert), static message => message.CmdID == (int)CMD_SPR_TEAM);
        }
    }

    /// <summary>Bert is in another land and changes the map just now, and Anna knows no more of him than his name.</summary>
    [Fact]
    public void AFriendIsAskedByNameWhereverHeIs()
    {
        const int nobodyThere = 3;
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 10, 0, 0, 0, 0, 0));
        anna.Client.Send((int)CMD_SPR_TEAM, $"{annaID}:{(int)TeamCmds.InviteByName}:Bert");
        Next(anna, TeamCmds.InviteDelivered);
        Step(20);
        bert.ReportMapLoaded(bertID);
        Assert.Equal($"{annaID}", Next(bert, TeamCmds.Invite));
        // He has as long to answer as anybody. Meanwhile her line breaks: she finds him in her team.
        Step(20);
        anna.JoinGameServer();
        Wish(bert, bertID, TeamCmds.Accept, annaID);
        Await(bert, static team => team.TeamRoles?.Count == 2);
        anna.Enter(annaID);
        anna.ReportMapLoaded(annaID);
        Await(anna, team => team.TeamRoles?.Count == 2);

        // Who asks somebody in a team asks its leader for a place.
        var carl = Playing("carl", out var carlID);
        foreach (var (name, error) in new[] { ("dora", nobodyThere), ("carl", HasTeam) })
        {
            carl.Client.Send((int)CMD_SPR_TEAM, $"{carlID}:{(int)TeamCmds.InviteByName}:{name}");
            Assert.Equal(error, ReasonOf(carl));
        }
        carl.Client.Send((int)CMD_SPR_TEAM, $"{carlID}:{(int)TeamCmds.InviteByName}:bert");
        Assert.Equal($"{carlID}", Next(anna, TeamCmds.Join));
    }

    /// <summary>Also those whom he does not see. Dora is elsewhere, and Finn and Hal go together already.</summary>
    [Fact]
    public void WhoPlaysCanBeFoundTheNearestFirst()
    {
        var anna = Playing("anna", out var annaID);
        var bert = Playing("bert", out var bertID);
        var carl = Playing("carl", out var carlID);
        var dora = Playing("dora", out var doraID);
        var finn = Playing("finn", out _);
        var hal = Playing("hal", out _);
        WorldTests.Walk(bert, bertID, 32, 14, 62, 3);
        Step(8);
        GoTogether(finn, hal);
        dora.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(doraID, 10, 0, 0, 0, 0, 0));
        dora.ReportMapLoaded(doraID);
        Assert.Equal("carl finn hal bert dora", Near(anna));
        GoTogether(anna, carl);
        Assert.Equal(("bert dora", ""), (Near(anna), Near(carl)));

        static string Near(TestPlayer player) =>
            string.Join(' ', (player.Ask(CMD_SPR_LISTROLES, $"{player.RoleID}").GetObject<List<RoleDataMini>>() ?? []).Select(static role => role.RoleName));
    }

    /// <summary>For how many seconds a player cannot ask again, by the next news of this kind.</summary>
    private static int Rest(TestPlayer player, TeamCmds command)
    {
        while (true)
            if (player.Client.Wait((int)CMD_SPR_TEAM).SVFields is [var about, .., var rest] && about == $"{(int)command}") return PacketBody.ParseNumber(rest);
    }

    private static void Hear(TestPlayer player, TeamCmds command, int roleID) =>
        Assert.Equal([$"{(int)command}", $"{roleID}"], player.Client.Wait((int)CMD_SPR_TEAM).SVFields![..2]);

    /// <summary>Who is meant by the next news of this kind.</summary>
    private static string Next(TestPlayer player, TeamCmds command)
    {
        while (true)
            if (player.Client.Wait((int)CMD_SPR_TEAM).SVFields is [var about, var who, ..] && about == $"{(int)command}") return who;
    }

    internal static void GoTogether(TestPlayer leader, params TestPlayer[] friends)
    {
        foreach (var friend in friends)
        {
            Wish(leader, leader.RoleID, TeamCmds.Invite, friend.RoleID);
            friend.Client.Wait((int)CMD_SPR_TEAM);
            Wish(friend, friend.RoleID, TeamCmds.Accept, leader.RoleID);
            Await(leader, team => team.TeamRoles?.Exists(member => member.RoleID == friend.RoleID) == true);
        }
    }

    /// <param name="error">Why it is refused; 0 asks for no answer.</param>
    private static void Wish(TestPlayer player, int id, TeamCmds command, int roleID, int error = 0)
    {
        player.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)command}:{roleID}");
        if (error > 0) Assert.Equal(error, ReasonOf(player));
    }

    /// <param name="earlierMessages">Gets what came before it.</param>
    private static int ReasonOf(TestPlayer player, List<SVSocketConnectEventArgs>? earlierMessages = null) =>
        player.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW, earlierMessages).GetObject<NotityInfo>()!.InfoCode;

    /// <summary>A player's news of his team, once they say what is waited for.</summary>
    private static TeamData Await(TestPlayer player, Func<TeamData, bool> isExpected)
    {
        while (true)
            if ((player.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>() ?? new TeamData()) is var team && isExpected(team)) return team;
    }

    private static void Say(TestPlayer player, string text) =>
        player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 4, textMsg = text }));
}
