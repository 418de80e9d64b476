using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Tests;

/// <summary>Teams: invites, members, the leader, and what teammates share.</summary>
public sealed class TeamTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    /// <summary>The number of the currency in messages.</summary>
    private const int Coins = 1;

    private const int NoTeam = 4, LeaderOnly = 5, AlreadyInTeam = 6, InvitePending = 8, InviteInvalid = 9;

    [Fact]
    public void Accepted_invite_creates_a_team_with_its_own_chat_and_buffs()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID);
        Assert.Equal([$"{(int)TeamCmds.Invite}", $"{annaID}", "0", "1", "0", "0", "137", "1", "anna"],
            bert.Client.Wait((int)CMD_SPR_TEAM).SVFields!);
        SendTeamCommand(bert, bertID, TeamCmds.Accept, annaID);
        foreach (var player in new[] { anna, bert })
        {
            var team = WaitForTeam(player, static team => team.TeamRoles?.Count == 2);
            Assert.Equal((annaID, "anna bert"),
                (team.LeaderRoleID, string.Join(' ', team.TeamRoles!.Select(static member => member.RoleName))));
        }
        // Other players see who is in the team, even if they arrive later.
        var carl = EnterWorld("carl", out var carlID);
        var seen = Enumerable.Range(0, 2).Select(_ => carl.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!).ToList();
        Assert.All(seen, role => Assert.Equal((1, annaID), (role.TeamID, role.TeamLeaderRoleID)));

        Say(anna, "here");
        Assert.Equal("here", bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);
        Say(carl, "hello?");
        var earlierMessages = new List<SVSocketConnectEventArgs>();
        Assert.Equal(NoTeam, WaitForError(carl, earlierMessages));
        Assert.DoesNotContain(earlierMessages, static message => message.CmdID == (int)CMD_SPR_CHAT);

        // Team buffs reach the members.
        anna.Ask(CMD_SPR_UPSKILLLEVEL, $"{annaID}:104");
        WorldTests.Attack(anna, annaID, -1, 32, 14, skill: 104);
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        AdvanceSeconds(1);
        Assert.Equal(1, bert.Client.Wait((int)CMD_SPR_BUFFERDATA).GetObject<BufferData>()!.BufferID);

        // Members get updates of each other's position.
        WorldTests.Walk(bert, bertID, 32, 14, 32, 20);
        anna.Client.Wait((int)CMD_SPR_MOVE);
        AdvanceAndUpdate(2);
        WaitForTeam(anna, static team => team.TeamRoles![1].PosY == 2050);
        SendTeamCommand(carl, carlID, TeamCmds.Leave, 0, NoTeam);
    }

    /// <summary>The leader's first request gets no answer.</summary>
    [Fact]
    public void Leader_without_other_members_can_join_another_team()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        SendTeamCommand(anna, annaID, TeamCmds.CreateTeam, 0);
        WaitForTeam(anna, static team => team.TeamRoles?.Count == 1);
        SendTeamCommand(bert, bertID, TeamCmds.CreateTeam, 0);
        SendTeamCommand(bert, bertID, TeamCmds.Join, annaID);
        ExpectTeamMessage(anna, TeamCmds.Join, bertID);
        ExpectTeamMessage(bert, TeamCmds.InviteDelivered, annaID);
        AdvanceAndUpdate(31);
        ExpectTeamMessage(anna, TeamCmds.InviteClosed, bertID);
        ExpectTeamMessage(bert, TeamCmds.InviteExpired, annaID);
        SendTeamCommand(anna, annaID, TeamCmds.Accept, bertID, InviteInvalid);
        AdvanceAndUpdate(31);
        SendTeamCommand(bert, bertID, TeamCmds.Join, annaID);
        ExpectTeamMessage(anna, TeamCmds.Join, bertID);
        SendTeamCommand(anna, annaID, TeamCmds.Accept, bertID);
        Assert.Equal(annaID, WaitForTeam(bert, static team => team.TeamRoles?.Count == 2).LeaderRoleID);

        SendTeamCommand(anna, annaID, TeamCmds.Remove, bertID);
        ExpectTeamMessage(anna, TeamCmds.Remove, bertID);
        ExpectTeamMessage(bert, TeamCmds.Remove, bertID);
        Assert.Equal(0, WaitForTeam(bert, static team => team.TeamID == 0).LeaderRoleID);
    }

    [Fact]
    public void Players_who_invite_each_other_are_in_a_team_at_once()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID);
        ExpectTeamMessage(bert, TeamCmds.Invite, annaID);
        SendTeamCommand(bert, bertID, TeamCmds.Invite, annaID);
        ExpectTeamMessage(bert, TeamCmds.InviteClosed, annaID);
        WaitForTeam(anna, static team => team.TeamRoles?.Count == 2);
        ReceiveAll(anna);
        AdvanceAndUpdate(31);
        Assert.DoesNotContain(ReceiveAll(anna), static message => message.CmdID == (int)CMD_SPR_TEAM);
    }

    /// <summary>Carl has invited Anna and Bert, who form a team first. He does not have to ask again.</summary>
    [Fact]
    public void Invite_to_a_player_who_joins_a_team_becomes_a_request_to_its_leader()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        foreach (var (player, id, friend) in new[] { (carl, carlID, annaID), (carl, carlID, bertID), (anna, annaID, bertID) })
            SendTeamCommand(player, id, TeamCmds.Invite, friend);
        WaitForTeamMessage(bert, TeamCmds.Invite);
        WaitForTeamMessage(bert, TeamCmds.Invite);
        AdvanceAndUpdate(25);
        SendTeamCommand(bert, bertID, TeamCmds.Accept, annaID);
        Assert.Equal($"{carlID}", WaitForTeamMessage(anna, TeamCmds.InviteClosed));
        Assert.Equal($"{carlID}", WaitForTeamMessage(anna, TeamCmds.Join));
        Assert.Equal($"{carlID}", WaitForTeamMessage(bert, TeamCmds.InviteClosed));
        Assert.DoesNotContain(ReceiveAll(carl), static message => message.CmdID == (int)CMD_SPR_NOTIFYMSGNEW);
        AdvanceAndUpdate(20);
        SendTeamCommand(anna, annaID, TeamCmds.Accept, carlID);
        Assert.Equal(annaID, WaitForTeam(carl, static team => team.TeamRoles?.Count == 3).LeaderRoleID);
        Assert.DoesNotContain(ReceiveAll(carl), static message => message.CmdID == (int)CMD_SPR_TEAM);
    }

    /// <summary>Anna has asked to join the team of Bert, who has just left it.</summary>
    [Fact]
    public void Player_can_invite_another_whose_request_has_become_invalid()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        SendTeamCommand(bert, bertID, TeamCmds.CreateTeam, 0);
        ReceiveAll(bert);
        SendTeamCommand(anna, annaID, TeamCmds.Join, bertID);
        ExpectTeamMessage(bert, TeamCmds.Join, annaID);
        SendTeamCommand(bert, bertID, TeamCmds.Leave, 0);
        SendTeamCommand(bert, bertID, TeamCmds.Invite, annaID);
        Assert.Equal($"{bertID}", WaitForTeamMessage(anna, TeamCmds.Invite));
    }

    /// <summary>Each teammate nearby gets the full 12 experience. The third member is far away, and can neither gain experience nor loot
    /// the corpse.</summary>
    [Fact]
    public void Teammates_nearby_share_a_kill()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != WeakMonster);
        FormTeam(anna, bert, carl);
        WorldTests.Walk(carl, carlID, 32, 14, 62, 3);
        anna.Client.Wait((int)CMD_SPR_MOVE);
        Time.Advance(TimeSpan.FromSeconds(8));
        for (var i = 0; i < 3; i++)
        {
            WorldTests.Attack(anna, annaID, monster.RoleID, 32, 15, skill: 100);
            AdvanceAndUpdate();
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

    /// <summary>Both heroes get the same position before one of them has arrived.</summary>
    [Fact]
    public void Teammates_who_enter_a_dungeon_at_once_do_not_overlap()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        FormTeam(anna, bert);
        foreach (var (player, id) in new[] { (anna, annaID), (bert, bertID) })
        {
            player.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:9:0");
            Assert.Equal((550, 550), player.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>() is { } told
                ? (told.ToNewMapX, told.ToNewMapY)
                : default);
        }
        anna.ReportMapLoaded(annaID);
        bert.ReportMapLoaded(bertID);
        Assert.NotEqual(["550", "550"], bert.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![1..3]);
    }

    /// <summary>A member who enters later comes to the same dungeon, with less time left. All heroes in it get the reward, at any distance.
    /// After that it cannot be entered any more.</summary>
    [Fact]
    public void Teammates_share_a_dungeon_and_its_reward()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        FormTeam(anna, bert, carl);
        var boss = TravelTests.EnterDungeon(anna, annaID);
        var openedAt = WaitForOpeningTime(anna);
        AdvanceAndUpdate(5);
        Assert.Equal(boss.RoleID, TravelTests.EnterDungeon(bert, bertID).RoleID);
        Assert.Equal(openedAt, WaitForOpeningTime(bert));
        TravelTests.EnterDungeon(carl, carlID);
        var instanceIDs = WaitForTeam(bert,
            static team => team.TeamRoles!.TrueForAll(static member => member.MapCode == 3)).TeamRoles!.ConvertAll(static member =>
                member.FuBenSeqID);
        Assert.True(instanceIDs[0] > 0 && instanceIDs[0] == instanceIDs[1]);

        bert.Walk(3, [5, 5, 45, 5]);
        AdvanceAndUpdate(10);
        ReceiveAll(bert);
        // A member who is disconnected during the kill still gets the reward.
        carl.JoinGameServer();
        Kill(anna, annaID, boss);
        foreach (var player in new[] { anna, bert }) Assert.Equal(500, WaitForReward(player));
        AdvanceAndUpdate();
        WaitForTeam(anna, team => team.TeamRoles!.TrueForAll(member => member.FuBenSeqID == -instanceIDs[0]));
        carl.Enter(carlID);
        carl.ReportMapLoaded(carlID);
        Assert.Equal(500, WaitForReward(carl));
        anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(annaID, 30, 0, 0, 0, 0, 0));
        anna.ReportMapLoaded(annaID);
        Assert.NotEqual(boss.RoleID, TravelTests.EnterDungeon(anna, annaID).RoleID);

        static int WaitForReward(TestPlayer player) =>
            player.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY).GetObject<FuBenTongGuanData>()!.AwardJinBi;

        static string WaitForOpeningTime(TestPlayer player) => player.Client.Wait((int)CMD_SPR_GETFUBENBEGININFO).SVFields![2];
    }

    /// <summary>The server does not know yet whether the connection is lost.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Dungeon_reward_is_sent_when_a_lagging_client_answers_again(bool isDisconnected)
    {
        var (anna, bert, boss) = EnterDungeonTogether();
        for (var i = 0; i < 11; i++)
        {
            SendHeartbeat(anna);
            ReceiveAll(anna);
            Time.Advance(TimeSpan.FromSeconds(1));
        }
        Kill(anna, anna.RoleID, boss);
        anna.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY);
        if (isDisconnected)
        {
            bert.JoinGameServer();
            bert.Enter(bert.RoleID);
            bert.ReportMapLoaded(bert.RoleID);
        }
        else AdvanceAndUpdate();
        Assert.Single(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_FUBENPASSNOTIFY);
    }

    /// <summary>Monsters do not respawn in a dungeon, so the player could not complete the quest there.</summary>
    [Fact]
    public void Player_is_warned_if_a_dungeon_has_no_monsters_left_for_his_quest()
    {
        const int Dungeon = 8, Map = 5;
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        FormTeam(anna, bert);
        bert.Ask(CMD_SPR_NEWTASK, $"{bertID}:301:1001");
        var monster = TravelTests.EnterDungeon(anna, annaID, Dungeon, Map);
        Assert.Equal("0", AreQuestMonstersGone());
        Kill(anna, annaID, monster, Map);
        Assert.Equal("1", AreQuestMonstersGone());

        string AreQuestMonstersGone() => bert.Ask(CMD_SPR_GETFUBENBEGININFO, $"{bertID}:{Dungeon}").SVFields![5];
    }

    /// <summary>A player without an entry left would confirm that he wants to enter, and then be refused.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Dungeon_of_the_team_is_not_offered_without_an_entry_left(int entries, bool isTold)
    {
        const int Dungeon = 9;
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        for (var i = 0; i < entries; i++)
        {
            TravelTests.EnterDungeon(bert, bertID);
            bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 30, 0, 0, 0, 0, 0));
            bert.ReportMapLoaded(bertID);
            ReceiveAll(bert);
        }
        FormTeam(anna, bert);
        TravelTests.EnterDungeon(anna, annaID);
        Assert.Equal(isTold, bert.Ask(CMD_SPR_GETFUBENBEGININFO, $"{bertID}:{Dungeon}").SVFields![2] != "0");
    }

    /// <summary>The player can come back as long as the boss is alive.</summary>
    [Fact]
    public void Player_who_has_quit_gets_no_dungeon_reward()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        FormTeam(anna, bert);
        var boss = TravelTests.EnterDungeon(anna, annaID);
        TravelTests.EnterDungeon(bert, bertID);
        bert.LogOut();
        Assert.True(bert.JoinGameServer() > 0);
        Assert.Equal(3, bert.Enter(bertID).MapCode);
        bert.ReportMapLoaded(bertID);
        bert.LogOut();
        Kill(anna, annaID, boss);
        anna.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY);
        Assert.True(bert.JoinGameServer() > 0);
        bert.Enter(bertID);
        bert.ReportMapLoaded(bertID);
        Assert.DoesNotContain(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_FUBENPASSNOTIFY);
    }

    /// <summary>Bert does not attack the boss, and may no longer be in the team.</summary>
    [Theory]
    [InlineData(TeamCmds.Leave, false)]
    [InlineData(TeamCmds.Remove, false)]
    [InlineData(TeamCmds.Remove, true)]
    [InlineData(TeamCmds.Remove, true, true)]
    public void All_heroes_in_a_dungeon_get_the_reward(TeamCmds command, bool isFought, bool isDisconnected = false)
    {
        var (anna, bert, boss) = EnterDungeonTogether();
        if (isFought) Assert.InRange(Attack(anna, anna.RoleID, boss), 1, 24);
        if (isDisconnected) bert.JoinGameServer();
        SendTeamCommand(anna, anna.RoleID, command, command == TeamCmds.Leave ? 0 : bert.RoleID);
        AdvanceAndUpdate(2);
        Kill(anna, anna.RoleID, boss);
        if (isDisconnected)
        {
            bert.Enter(bert.RoleID);
            bert.ReportMapLoaded(bert.RoleID);
        }
        foreach (var player in new[] { anna, bert })
            Assert.Equal(500, player.Client.Wait((int)CMD_SPR_FUBENPASSNOTIFY).GetObject<FuBenTongGuanData>()!.AwardJinBi);
    }

    /// <summary>Anna and Bert have each opened the dungeon before they formed the team.</summary>
    [Fact]
    public void New_member_enters_the_dungeon_that_the_team_list_shows()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        var bosses = new Dictionary<int,
            int>
        { [annaID] = TravelTests.EnterDungeon(anna, annaID).RoleID, [bertID] = TravelTests.EnterDungeon(bert, bertID).RoleID };
        FormTeam(anna, bert, carl);
        var hostMember = Assert.Single(WaitForTeam(carl, static team => team.TeamRoles?.Count == 3).TeamRoles!,
            static member => member.FuBenSeqID > 0);
        Assert.Equal(bosses[hostMember.RoleID], TravelTests.EnterDungeon(carl, carlID).RoleID);
    }

    /// <summary>Members of Anna's team still come to her, even after she has reconnected.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void New_teammate_of_a_removed_member_enters_another_dungeon(bool isDisconnected)
    {
        var (anna, bert, boss) = EnterDungeonTogether();
        var carl = EnterWorld("carl", out var carlID);
        var dora = EnterWorld("dora", out var doraID);
        SendTeamCommand(anna, anna.RoleID, TeamCmds.Remove, bert.RoleID);
        ReceiveAll(anna);
        FormTeam(bert, carl);
        FormTeam(anna, dora);
        if (isDisconnected)
        {
            anna.JoinGameServer();
            anna.Enter(anna.RoleID);
            anna.ReportMapLoaded(anna.RoleID);
        }
        Assert.NotEqual(boss.RoleID, TravelTests.EnterDungeon(carl, carlID).RoleID);
        Assert.Equal(boss.RoleID, TravelTests.EnterDungeon(dora, doraID).RoleID);
    }

    /// <summary>Anna has opened the dungeon and left, and Dora takes her place in the team. Dora must not spend an entry on a new, empty
    /// dungeon.</summary>
    [Theory]
    [InlineData("leaves the team and logs out")]
    [InlineData("logs out and is removed")]
    [InlineData("is disconnected and removed")]
    public void New_member_enters_the_dungeon_of_the_remaining_players(string reason)
    {
        var (anna, bert, boss) = EnterDungeonTogether();
        var dora = EnterWorld("dora", out var doraID);
        if (reason.StartsWith("leaves", StringComparison.Ordinal)) SendTeamCommand(anna, anna.RoleID, TeamCmds.Leave, 0);
        if (reason.Contains("logs out")) anna.Client.Send((int)CMD_LOG_OUT, "0");
        else anna.Client.Dispose();
        bert.Client.Wait((int)CMD_OBJECTS_LEAVE);
        // Bert becomes the leader meanwhile.
        AdvanceAndUpdate();
        AdvanceAndUpdate(21);
        if (reason.Contains("removed")) SendTeamCommand(bert, bert.RoleID, TeamCmds.Remove, anna.RoleID);
        FormTeam(bert, dora);
        Assert.Equal(boss.RoleID, TravelTests.EnterDungeon(dora, doraID).RoleID);
    }

    /// <summary>The player's first hero was disconnected after the boss fight had begun. The second one enters and attacks the boss
    /// once.</summary>
    [Fact]
    public void Player_gets_the_dungeon_reward_with_one_hero_only()
    {
        var (anna, bert, boss) = EnterDungeonTogether();
        var first = bert.RoleID;
        Assert.InRange(Attack(anna, anna.RoleID, boss), 1, 24);
        bert.JoinGameServer();
        bert.ListRoles();
        var second = bert.CreateRole("bertie").RoleID;
        bert.Enter(second);
        bert.ReportMapLoaded(second);
        FormTeam(anna, bert);
        Assert.Equal(boss.RoleID, TravelTests.EnterDungeon(bert, second).RoleID);
        Attack(bert, second, boss);
        while (!HasReceivedReward(anna))
        {
            anna.Cast(3, (5, 5), (5, 6), 100, boss.RoleID);
            AdvanceAndUpdate();
        }
        Assert.True(HasReceivedReward(bert));
        bert.JoinGameServer();
        bert.Enter(first);
        bert.ReportMapLoaded(first);
        Assert.False(HasReceivedReward(bert));

        static bool HasReceivedReward(TestPlayer player) =>
            ReceiveAll(player).Exists(static message => message.CmdID == (int)CMD_SPR_FUBENPASSNOTIFY);
    }

    /// <summary>Bert has declined, and changes maps. The further invites do not reach him, and their answers contain no new map.</summary>
    [Fact]
    public void Invites_do_not_reveal_where_a_player_is()
    {
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        var mapCodes = new HashSet<string>();
        for (var i = 0; i < 3; i++)
        {
            carl.Client.Send((int)CMD_SPR_TEAM, $"{carlID}:{(int)TeamCmds.InviteByName}:bert");
            mapCodes.Add(carl.Client.Wait((int)CMD_SPR_TEAM).SVFields![7]);
            if (i > 0) continue;
            SendTeamCommand(bert, bertID, TeamCmds.Decline, carlID);
            bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 10, 0, 0, 0, 0, 0));
            bert.ReportMapLoaded(bertID);
            ReceiveAll(carl);
        }
        Assert.Single(mapCodes);
    }

    /// <summary>Bert has not attacked the boss.</summary>
    [Fact]
    public void Dungeon_entry_is_refunded_if_the_boss_fight_had_already_begun()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        FormTeam(anna, bert);
        var boss = TravelTests.EnterDungeon(anna, annaID);
        Assert.InRange(Attack(anna, annaID, boss), 1, 24);
        TravelTests.EnterDungeon(bert, bertID);
        ReceiveAll(bert);
        Kill(anna, annaID, boss);
        Assert.Equal(0, bert.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
        Assert.Equal(1, anna.Client.Wait((int)CMD_SPR_FUBENDATA).GetObject<FuBenData>()!.EnterNum);
    }

    /// <summary>Anna kills a monster that drops three coins. Olga was with her, unless she "was far away", and Bert picks the coins
    /// up.</summary>
    [Theory]
    [InlineData("stays", 1)]
    [InlineData("was far away", 0)]
    [InlineData("is defeated elsewhere on the map", 1)]
    [InlineData("leaves the team", 1)]
    [InlineData("is disconnected", 1)]
    [InlineData("logs out", 0)]
    [InlineData("changes maps", 0)]
    public void Coins_are_divided_among_the_winners(string olgasState, int olgasCoins)
    {
        var olga = EnterWorld(GameMaster, out var olgaID);
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var isAway = false;
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != WeakMonster);
        FormTeam(olga, anna, bert);
        if (olgasState == "was far away") SendGmCommands(olga, "-moveto 1 6250 350");
        Kill(anna, annaID, monster, map: 1);
        var coins = bert.Client.Wait((int)CMD_SPR_NEWGOODSPACK).GetObject<NewGoodsPackData>()!;
        switch (olgasState)
        {
            case "is defeated elsewhere on the map":
                SendGmCommands(olga, "-moveto 1 850 1450");
                DefeatHero(olga, olgaID);
                break;
            case "leaves the team":
                SendTeamCommand(olga, olgaID, TeamCmds.Leave, 0);
                break;
            case "is disconnected":
                isAway = olga.JoinGameServer() > 0;
                break;
            case "logs out":
                olga.LogOut();
                isAway = olga.JoinGameServer() > 0;
                break;
            case "changes maps":
                olga.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(olgaID, 10, 0, 0, 0, 0, 0));
                olga.ReportMapLoaded(olgaID);
                break;
        }
        bert.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{bertID}:{coins.autoID}");
        bert.WaitUntilHandled();
        if (isAway)
        {
            olga.Enter(olgaID);
            olga.ReportMapLoaded(olgaID);
        }
        for (var i = 0; i < 2; i++) AdvanceAndUpdate();
        var shares = new[] { olga, anna, bert }.Select(CoinsOf).ToList();
        Assert.Equal((olgasCoins, 3), (shares[0], shares.Sum()));
        Assert.All(shares[1..], static share => Assert.InRange(share, 1, 2));

        // They had none before.
        static long CoinsOf(TestPlayer player) =>
            ReceiveAll(player).Where(static message => message.CmdID == (int)CMD_SPR_PROPERTY_CHANGE)
                .Select(static message => message.GetObject<SCPropertyChange>()!).LastOrDefault(static money => money.MoneyType == Coins)
                ?.Value ?? 0;
    }

    private (TestPlayer Anna, TestPlayer Bert, MonsterData Boss) EnterDungeonTogether()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        FormTeam(anna, bert);
        var boss = TravelTests.EnterDungeon(anna, annaID);
        AdvanceAndUpdate();
        TravelTests.EnterDungeon(bert, bertID);
        return (anna, bert, boss);
    }

    /// <summary>The loot is not delivered a minute later, because the server may have stopped by then.</summary>
    [Fact]
    public void Disconnected_teammate_gets_his_loot_at_once()
    {
        const int apple = 1021;
        var olga = EnterWorld(GameMaster, out var olgaID);
        var bert = EnterWorld("bert", out var bertID);
        FormTeam(olga, bert);
        TravelTests.EnterDungeon(olga, olgaID);
        TravelTests.EnterDungeon(bert, bertID);
        bert.JoinGameServer();
        SendGmCommands(olga, $"-summon {WeakMonster} 1");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != WeakMonster);
        Kill(olga, olgaID, monster);
        bert.Enter(bertID);
        bert.ReportMapLoaded(bertID);
        for (var i = 0; i < 2; i++) AdvanceAndUpdate();
        Assert.Contains(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_ADD_GOODS
            && message.GetObject<AddGoodsData>()!.goodsID == apple);
    }

    /// <summary>Olga has dealt the most damage, and leaves. She gets her ring after the lifetime of dropped items, or as soon as Bert has
    /// left, too.</summary>
    [Theory]
    [InlineData("changes maps", 91)]
    [InlineData("is disconnected", 91)]
    [InlineData("is disconnected", 0)]
    public void Reserved_loot_goes_to_a_teammate_who_has_left(string reason, int seconds)
    {
        const int ring = 2003;
        var olga = EnterWorld(GameMaster, out var olgaID);
        var bert = EnterWorld("bert", out var bertID);
        FormTeam(olga, bert);
        SendGmCommands(olga, $"-summon {DungeonBoss} 1");
        MonsterData monster;
        do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != DungeonBoss);
        Kill(olga, olgaID, monster, map: 1);
        var apples = bert.Client.Wait((int)CMD_SPR_NEWGOODSPACK).GetObject<NewGoodsPackData>()!;
        if (reason == "is disconnected") olga.JoinGameServer();
        else olga.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(olgaID, 10, 0, 0, 0, 0, 0));
        bert.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{bertID}:{apples.autoID}");
        Assert.Equal(2, bert.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsNum);
        if (seconds > 0) AdvanceAndUpdate(seconds);
        else bert.JoinGameServer();
        if (reason == "is disconnected") olga.Enter(olgaID);
        olga.ReportMapLoaded(olgaID);
        for (var i = 0; i < 2; i++) AdvanceAndUpdate();
        Assert.Contains(ReceiveAll(olga), static message => message.CmdID == (int)CMD_SPR_ADD_GOODS
            && message.GetObject<AddGoodsData>()!.goodsID == ring);
    }

    [Fact]
    public void Disconnected_leader_is_replaced_but_stays_in_the_team_for_a_while()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        SendTeamCommand(anna, annaID, TeamCmds.CreateTeam, 0);
        WaitForTeam(anna, static team => team.TeamRoles?.Count == 1);
        foreach (var (player, id) in new[] { (bert, bertID), (carl, carlID) })
        {
            SendTeamCommand(player, id, TeamCmds.Join, annaID);
            anna.Client.Wait((int)CMD_SPR_TEAM);
            SendTeamCommand(anna, annaID, TeamCmds.Accept, id);
        }
        WaitForTeam(carl, static team => team.TeamRoles?.Count == 3);

        // After a short disconnect Anna is still the leader.
        foreach (var (seconds, leader) in new[] { (5, annaID), (25, bertID) })
        {
            anna.Client.Dispose();
            carl.Client.Wait((int)CMD_OBJECTS_LEAVE);
            AdvanceAndUpdate();
            AdvanceAndUpdate(seconds);
            WaitForTeam(carl, team => team.LeaderRoleID == leader
                && team.TeamRoles!.Exists(member => member.RoleID == annaID && member.OnlineState == 0));
            Assert.True(anna.JoinGameServer() > 0);
            Assert.Equal((1, leader), anna.Enter(annaID) is var role ? (role.TeamID, role.TeamLeaderRoleID) : default);
            anna.ReportMapLoaded(annaID);
            Assert.Equal(3, WaitForTeam(anna, static _ => true).TeamRoles!.Count);
        }

        SendTeamCommand(carl, carlID, TeamCmds.Remove, annaID, LeaderOnly);
        SendTeamCommand(bert, bertID, TeamCmds.MakeLeader, carlID);
        WaitForTeam(anna, team => team.LeaderRoleID == carlID);
        SendTeamCommand(carl, carlID, TeamCmds.Remove, annaID);
        WaitForTeam(anna, static team => team.TeamID == 0);
        // Removing a player who has already left is not an error. The next error belongs to the next command.
        SendTeamCommand(carl, carlID, TeamCmds.Remove, annaID);
        SendTeamCommand(carl, carlID, TeamCmds.Accept, annaID, InviteInvalid);

        // A player who quits is shown differently from one who is disconnected.
        bert.Client.Send((int)CMD_LOG_OUT, "0");
        carl.Client.Wait((int)CMD_OBJECTS_LEAVE);
        AdvanceAndUpdate();
        WaitForTeam(carl, team => team.TeamRoles!.Exists(member => member.RoleID == bertID && member.OnlineState < 0));
        AdvanceAndUpdate(181);
        WaitForTeam(carl, static team => team.TeamRoles!.Count == 1);
        Assert.True(bert.JoinGameServer() > 0);
        Assert.Equal(0, bert.Enter(bertID).TeamID);
    }

    /// <summary>The window of the client hangs. Teammates see the player as absent after some seconds, and he can come back as after a
    /// broken connection.</summary>
    [Fact]
    public void Client_that_is_silent_for_minutes_is_disconnected()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out _);
        FormTeam(anna, bert);
        var rounds = 0;
        var seenAsAbsentAfter = 0;
        for (List<SVSocketConnectEventArgs> messages = []; !messages.Exists(static message => message.CmdID == (int)CMD_OBJECTS_LEAVE)
            && ++rounds < 100; messages = ReceiveAll(bert))
        {
            if (seenAsAbsentAfter == 0
                && messages.Exists(message => message.CmdID == (int)CMD_SPR_TEAMDATA
                && message.GetObject<TeamData>()!.TeamRoles!.Exists(member => member.RoleID == annaID && member.OnlineState == 0)))
                seenAsAbsentAfter = rounds;
            Time.Advance(TimeSpan.FromSeconds(3));
        }
        Assert.InRange(seenAsAbsentAfter, 4, 6);
        Assert.InRange(rounds, 60, 65);
        anna.Client.WaitForClose();
        Assert.True(anna.JoinGameServer() > 0);
        anna.Enter(annaID);
        anna.ReportMapLoaded(annaID);
        WaitForTeam(bert, static team => team.TeamRoles!.TrueForAll(static member => member.OnlineState > 0));
    }

    [Fact]
    public void Declined_invite_can_be_repeated_only_after_a_cooldown()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, annaID, AlreadyInTeam);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID, InvitePending);
        SendTeamCommand(bert, bertID, TeamCmds.Decline, annaID);
        Assert.Equal((TeamCmds.Decline, 30), WaitForAnswer());
        // Declining twice has no effect. Anna is told how long she has to wait, each time twice as long.
        SendTeamCommand(bert, bertID, TeamCmds.Decline, annaID);
        SendTeamCommand(bert, bertID, TeamCmds.Accept, annaID, InviteInvalid);
        AdvanceAndUpdate(10);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID);
        Assert.Equal((TeamCmds.Decline, 20), WaitForAnswer());
        AdvanceAndUpdate(21);
        Assert.DoesNotContain(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_TEAM
            && message.SVFields![0] != $"{(int)TeamCmds.InviteDelivered}");
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID);
        bert.Client.Wait((int)CMD_SPR_TEAM);
        SendTeamCommand(bert, bertID, TeamCmds.Decline, annaID);
        Assert.Equal((TeamCmds.Decline, 60), WaitForAnswer());
        AdvanceAndUpdate(61);
        SendTeamCommand(bert, bertID, TeamCmds.Accept, annaID, InviteInvalid);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID);
        bert.Client.Wait((int)CMD_SPR_TEAM);

        // An invite can be accepted while its sender is changing maps.
        anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(annaID, 10, 0, 0, 0, 0, 0));
        SendTeamCommand(bert, bertID, TeamCmds.Accept, annaID);
        WaitForTeam(bert, static team => team.TeamRoles?.Count == 2);
        anna.ReportMapLoaded(annaID);
        Assert.Equal(2, WaitForTeam(anna, static team => team.TeamRoles?.Count == 2).TeamRoles![0].MapCode);

        (TeamCmds About, int Seconds) WaitForAnswer()
        {
            while (true)
                if (anna.Client.Wait((int)CMD_SPR_TEAM).SVFields is [var kind, .., var cooldown]
                    && kind != $"{(int)TeamCmds.InviteDelivered}")
                    return ((TeamCmds)PacketBody.ParseNumber(kind), PacketBody.ParseNumber(cooldown));
        }
    }

    /// <summary>Nine players invite Bert as often as they can, and he never answers. Each time they have to wait longer.</summary>
    [Fact]
    public void Unanswered_invites_do_not_block_those_of_others()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var senders = Enumerable.Range(0, 9).Select(i => EnterWorld($"nag{i}", out _)).ToList();
        foreach (var seconds in new[] { 30, 60 })
        {
            foreach (var sender in senders) SendTeamCommand(sender, sender.RoleID, TeamCmds.Invite, bertID);
            AdvanceAndUpdate(31);
            Assert.All(senders, sender => Assert.Equal(seconds, WaitForCooldown(sender, TeamCmds.InviteExpired)));
            AdvanceAndUpdate(seconds + 1);
        }
        foreach (var sender in senders) SendTeamCommand(sender, sender.RoleID, TeamCmds.Invite, bertID);
        foreach (var sender in senders) ReceiveAll(sender);
        ReceiveAll(bert);
        SendTeamCommand(anna, annaID, TeamCmds.Invite, bertID);
        Assert.Equal($"{annaID}", WaitForTeamMessage(bert, TeamCmds.Invite));
        SendTeamCommand(bert, bertID, TeamCmds.Accept, annaID);
        WaitForTeam(anna, static team => team.TeamRoles?.Count == 2);
    }

    /// <summary>After a reconnect the invited player gets the invites that are still open.</summary>
    [Fact]
    public void Invite_that_has_become_invalid_is_closed_for_its_recipient()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        SendTeamCommand(bert, bertID, TeamCmds.CreateTeam, 0);
        ReceiveAll(bert);
        SendTeamCommand(anna, annaID, TeamCmds.Join, bertID);
        WaitForTeamMessage(bert, TeamCmds.Join);
        SendTeamCommand(carl, carlID, TeamCmds.Invite, annaID);
        WaitForTeamMessage(anna, TeamCmds.Invite);
        SendTeamCommand(bert, bertID, TeamCmds.Invite, annaID);
        Assert.Equal($"{annaID}", WaitForTeamMessage(bert, TeamCmds.InviteClosed));
        Assert.Equal($"{carlID}", WaitForTeamMessage(anna, TeamCmds.InviteClosed));
        Assert.Equal(AlreadyInTeam, WaitForError(carl));

        SendTeamCommand(carl, carlID, TeamCmds.Join, bertID);
        WaitForTeamMessage(bert, TeamCmds.Join);
        bert.JoinGameServer();
        bert.Enter(bertID);
        bert.ReportMapLoaded(bertID);
        Assert.Equal($"{carlID}", WaitForTeamMessage(bert, TeamCmds.Join));
        carl.LogOut();
        AdvanceAndUpdate();
        Assert.Equal($"{carlID}", WaitForTeamMessage(bert, TeamCmds.InviteClosed));
    }

    /// <summary>Anna makes her own invite invalid. She has to wait as if Bert had declined, and longer the next time.</summary>
    [Theory]
    [InlineData("joins Carl for a moment")]
    [InlineData("logs out and in")]
    [InlineData("comes back as another hero")]
    public void Withdrawn_invite_can_be_repeated_only_after_a_cooldown(string reason)
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        foreach (var seconds in new[] { 30, 60 })
        {
            SendTeamCommand(anna, anna.RoleID, TeamCmds.Invite, bertID);
            WaitForTeamMessage(bert, TeamCmds.Invite);
            if (reason.Contains("Carl"))
            {
                SendTeamCommand(carl, carlID, TeamCmds.Invite, annaID);
                WaitForTeamMessage(anna, TeamCmds.Invite);
                SendTeamCommand(anna, annaID, TeamCmds.Accept, carlID);
                WaitForTeamMessage(bert, TeamCmds.InviteClosed);
                SendTeamCommand(anna, annaID, TeamCmds.Leave, 0);
            }
            else
            {
                anna.LogOut();
                AdvanceAndUpdate();
                WaitForTeamMessage(bert, TeamCmds.InviteClosed);
                anna.JoinGameServer();
                anna.ListRoles();
                var id = reason.Contains("another") ? anna.CreateRole($"anna{seconds}").RoleID : annaID;
                anna.Enter(id);
                anna.ReportMapLoaded(id);
            }
            ReceiveAll(anna);
            SendTeamCommand(anna, anna.RoleID, TeamCmds.Invite, bertID);
            Assert.InRange(WaitForCooldown(anna, TeamCmds.InviteExpired), seconds - 5, seconds);
            AdvanceAndUpdate(seconds + 1);
            Assert.DoesNotContain(ReceiveAll(bert), static message => message.CmdID == (int)CMD_SPR_TEAM);
        }
    }

    /// <summary>Bert is just changing maps.</summary>
    [Fact]
    public void Player_on_another_map_can_be_invited_by_name()
    {
        const int playerOffline = 3;
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(bertID, 10, 0, 0, 0, 0, 0));
        anna.Client.Send((int)CMD_SPR_TEAM, $"{annaID}:{(int)TeamCmds.InviteByName}:Bert");
        WaitForTeamMessage(anna, TeamCmds.InviteDelivered);
        AdvanceAndUpdate(20);
        bert.ReportMapLoaded(bertID);
        Assert.Equal($"{annaID}", WaitForTeamMessage(bert, TeamCmds.Invite));
        // He gets the full time to answer. Anna's connection breaks meanwhile, and after the reconnect he is in her team.
        AdvanceAndUpdate(20);
        anna.JoinGameServer();
        SendTeamCommand(bert, bertID, TeamCmds.Accept, annaID);
        WaitForTeam(bert, static team => team.TeamRoles?.Count == 2);
        anna.Enter(annaID);
        anna.ReportMapLoaded(annaID);
        WaitForTeam(anna, team => team.TeamRoles?.Count == 2);

        // An invite to a member of a team becomes a request to its leader.
        var carl = EnterWorld("carl", out var carlID);
        foreach (var (name, error) in new[] { ("dora", playerOffline), ("carl", AlreadyInTeam) })
        {
            carl.Client.Send((int)CMD_SPR_TEAM, $"{carlID}:{(int)TeamCmds.InviteByName}:{name}");
            Assert.Equal(error, WaitForError(carl));
        }
        carl.Client.Send((int)CMD_SPR_TEAM, $"{carlID}:{(int)TeamCmds.InviteByName}:bert");
        Assert.Equal($"{carlID}", WaitForTeamMessage(anna, TeamCmds.Join));
    }

    /// <summary>The list contains players out of sight, too. Dora is on another map, and Finn and Hal already form a team.</summary>
    [Fact]
    public void Possible_teammates_are_listed_by_distance()
    {
        var anna = EnterWorld("anna", out var annaID);
        var bert = EnterWorld("bert", out var bertID);
        var carl = EnterWorld("carl", out var carlID);
        var dora = EnterWorld("dora", out var doraID);
        var finn = EnterWorld("finn", out _);
        var hal = EnterWorld("hal", out _);
        WorldTests.Walk(bert, bertID, 32, 14, 62, 3);
        AdvanceAndUpdate(8);
        FormTeam(finn, hal);
        dora.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(doraID, 10, 0, 0, 0, 0, 0));
        dora.ReportMapLoaded(doraID);
        Assert.Equal("carl finn hal bert dora", CandidateNames(anna));
        FormTeam(anna, carl);
        Assert.Equal(("bert dora", ""), (CandidateNames(anna), CandidateNames(carl)));

        static string CandidateNames(TestPlayer player) =>
            string.Join(' ', (player.Ask(CMD_SPR_LISTROLES, $"{player.RoleID}").GetObject<List<RoleDataMini>>() ?? [])
                .Select(static role => role.RoleName));
    }

    /// <summary>Waits for a team message of this kind, and returns the cooldown in seconds.</summary>
    private static int WaitForCooldown(TestPlayer player, TeamCmds command)
    {
        while (true)
            if (player.Client.Wait((int)CMD_SPR_TEAM).SVFields is [var kind, .., var cooldown] && kind == $"{(int)command}")
                return PacketBody.ParseNumber(cooldown);
    }

    private static void ExpectTeamMessage(TestPlayer player, TeamCmds command, int roleID) =>
        Assert.Equal([$"{(int)command}", $"{roleID}"], player.Client.Wait((int)CMD_SPR_TEAM).SVFields![..2]);

    /// <summary>Waits for a team message of this kind, and returns the player ID in it.</summary>
    private static string WaitForTeamMessage(TestPlayer player, TeamCmds command)
    {
        while (true)
            if (player.Client.Wait((int)CMD_SPR_TEAM).SVFields is [var kind, var playerID, ..] && kind == $"{(int)command}")
                return playerID;
    }

    internal static void FormTeam(TestPlayer leader, params TestPlayer[] friends)
    {
        foreach (var friend in friends)
        {
            SendTeamCommand(leader, leader.RoleID, TeamCmds.Invite, friend.RoleID);
            friend.Client.Wait((int)CMD_SPR_TEAM);
            SendTeamCommand(friend, friend.RoleID, TeamCmds.Accept, leader.RoleID);
            WaitForTeam(leader, team => team.TeamRoles?.Exists(member => member.RoleID == friend.RoleID) == true);
        }
    }

    /// <param name="error">The error that the server has to send; 0 to expect none.</param>
    private static void SendTeamCommand(TestPlayer player, int id, TeamCmds command, int roleID, int error = 0)
    {
        player.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)command}:{roleID}");
        if (error > 0) Assert.Equal(error, WaitForError(player));
    }

    /// <param name="earlierMessages">Gets the messages that arrived before the error.</param>
    private static int WaitForError(TestPlayer player, List<SVSocketConnectEventArgs>? earlierMessages = null) =>
        player.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW, earlierMessages).GetObject<NotityInfo>()!.InfoCode;

    /// <summary>Waits for team data that meets a condition.</summary>
    private static TeamData WaitForTeam(TestPlayer player, Func<TeamData, bool> isExpected)
    {
        while (true)
            if ((player.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>() ?? new TeamData()) is var team && isExpected(team))
                return team;
    }

    private static void Say(TestPlayer player, string text) =>
        player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 4, textMsg = text }));
}
