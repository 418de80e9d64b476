using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>GM commands and their answers.</summary>
public sealed class GmCommandTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    [Fact]
    public void Answer_to_a_GM_command_names_its_error()
    {
        var olga = EnterWorld(GameMaster, out _);
        Assert.Contains("moveto MAP X Y", Say(olga, GmProtocol.ListRequest).Split('#'));
        foreach (var (command, error) in new[]
        {
            ("-fly", GmProtocol.Unknown), ("-moveto 99 1 1", "MAP"), ($"-summon {WeakMonster}", "COUNT"), ("-summon 999 1", "MONSTER"),
                ("-addmoney nobody 5", "NAME"), ("-addmoney olga -5", "COINS"),
            ("-additem olga 999 1", "GOODS"), ("-quest olga 99", "QUEST"), ("-additem olga 2001 5000", "COUNT"),
                ("-additem olga 2001 1", ""), ("-recover olga", ""),
        })
            Assert.Equal($"{GmProtocol.AnswerMark}#{error}#{command}", Say(olga, command));
        while (Say(olga, "-additem olga 2001 1").Contains("##")) { }
        Assert.Equal($"{GmProtocol.AnswerMark}#{GmProtocol.BagFull}#-additem olga 2001 1", Say(olga, "-additem olga 2001 1"));
        Assert.Equal("-_-", Say(olga, "-_-"));
        // For other players a GM command is an ordinary chat message.
        Assert.Equal(GmProtocol.ListRequest, Say(EnterWorld("anna", out _), GmProtocol.ListRequest));
        // A guest whose platform name is that of a game master is not one.
        using var guest = new TestPlayer(Realm.Address);
        guest.LogIn(Realm.IssueTicket("guest77", GameMaster));
        guest.EnterWithNewRole("guest");
        Assert.Equal(GmProtocol.ListRequest, Say(guest, GmProtocol.ListRequest));
    }

    [Fact]
    public void Banned_player_is_disconnected_and_refused_until_the_ban_ends()
    {
        const int banned = -10009, bannedAtGameServer = -10;
        var olga = EnterWorld(GameMaster, out _);
        var anna = EnterWorld("anna", out _);
        foreach (var (command, error) in new[]
        {
            ("-ban nobody 5", "PLAYER"), ("-ban olga 5", "PLAYER"), ("-ban anna", "HOURS"), ("-ban anna 0", "HOURS"),
            ("-ban anna 2000000000", ""),
        })
            Assert.Equal($"{GmProtocol.AnswerMark}#{error}#{command}", Say(olga, command));
        anna.Client.WaitForClose();
        Assert.Equal((bannedAtGameServer, banned), (anna.JoinGameServer(), anna.LogIn("anna", "secret")));
        Say(olga, "-unban anna");
        Assert.Equal(0, anna.LogIn("anna", "secret"));
        // A ban also ends by itself.
        Say(olga, "-ban anna 5");
        Time.Advance(TimeSpan.FromHours(6));
        Assert.Equal(0, anna.LogIn("anna", "secret"));
    }

    [Fact]
    public void Game_master_can_move_into_a_dungeon_and_out_of_it()
    {
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, "-moveto 3 550 550");
        Assert.Equal(3, olga.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!.NewMapCode);
        olga.ReportMapLoaded(id);
        SendGmCommands(olga, "-moveto 3 650 550");
        Assert.Equal("650", olga.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![1]);
        SendGmCommands(olga, "-moveto 1 3250 1450");
        Assert.Equal(1, olga.Client.Wait((int)CMD_SPR_MAPCHANGE).GetObject<SCMapChange>()!.NewMapCode);
    }

    /// <summary>An earlier quest that was still open ends, too.</summary>
    [Fact]
    public void Quest_command_completes_all_earlier_quests()
    {
        var olga = EnterWorld(GameMaster, out var id);
        olga.Ask(CMD_SPR_NEWTASK, $"{id}:301:1001");
        Say(olga, "-quest olga 1102");
        Assert.True(olga.JoinGameServer() > 0);
        var role = olga.Enter(id);
        Assert.Equal((1002, 3), (role.CompletedMainTaskID, role.Level));
        Assert.Equal([1101, 1102], role.TaskDataList!.Select(static task => task.DoingTaskID).Order());
    }

    /// <summary>The welcome message, an announcement by a game master, and a boss kill.</summary>
    [Fact]
    public void Announcements_are_sent_to_all_players()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var anna = EnterWorld("anna", out var annaID);
        Assert.Equal((8, "1"), WaitForAnnouncement(anna));
        // The welcome message is not repeated after a reconnect.
        Assert.True(anna.JoinGameServer() > 0);
        anna.Enter(annaID);
        anna.ReportMapLoaded(annaID);
        Assert.Equal($"{GmProtocol.AnswerMark}##-say The lamps burn", Say(olga, "-say The lamps burn"));
        Assert.Equal((0, "The lamps burn"), WaitForAnnouncement(anna));
        SendGmCommands(olga, $"-summon {DungeonBoss} 40");
        MonsterData boss;
        do boss = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != DungeonBoss || Math.Abs(boss.PosX - 3250) > 120 || Math.Abs(boss.PosY - 1450) > 120);
        for (var life = 1.0; life > 0;)
        {
            WorldTests.Attack(olga, id, boss.RoleID, boss.PosX / 100, boss.PosY / 100, skill: 100);
            olga.Client.Wait((int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(1));
            if (olga.Client.Wait((int)CMD_SPR_INJURE).objectData is SpriteInjuredData damage && damage.injuredRoleID == boss.RoleID)
                life = damage.injuredRoleLife;
        }
        var (kind, text) = WaitForAnnouncement(anna);
        Assert.Equal((26, "olga", "9"), (kind, text.Split(':')[0], text.Split(':')[3]));
    }

    private static (int Kind, string Text) WaitForAnnouncement(TestPlayer player) =>
        player.Client.Wait((int)CMD_SPR_NOTIFYMSGWITHGOODS).GetObject<NotifyMsgWithGoodsData>() is var announcement
            ? (announcement!.type, announcement.param1) : default;

    private static string Say(TestPlayer player, string command)
    {
        SendGmCommands(player, command);
        return player.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg!;
    }
}
