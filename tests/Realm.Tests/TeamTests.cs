using Dawnmere.Realms.Trial;

namespace Dawnmere.Realms.Tests;

/// <summary>Players find together and part again.</summary>
public sealed class TeamTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Alone = 4, OnlyLeader = 5, HasTeam = 6, NotAnswered = 8, TooLate = 9;

    [Fact]
    public void WhoAcceptsGoesAlongAndHearsTheOthers()
    {
        var (anna, bert) = (Playing("anna", out var annaID), Playing("bert", out var bertID));
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        Assert.Equal([$"{(int)TeamCmds.Invite}", $"{annaID}", "0", "1", "0", "0", "0", "1", "anna"], bert.Client.Wait((int)CMD_SPR_TEAM).SVFields!);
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
        Assert.Equal(Alone, ReasonOf(carl));
        Assert.DoesNotContain(carl.Client.TakeAll(), static news => news.CmdID == (int)CMD_SPR_CHAT);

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

    [Fact]
    public void TheLeadPassesOnAndThePlaceIsKeptForAWhile()
    {
        var (anna, bert, carl) = (Playing("anna", out var annaID), Playing("bert", out var bertID), Playing("carl", out var carlID));
        Wish(anna, annaID, TeamCmds.Found, 0);
        Await(anna, static team => team.TeamRoles?.Count == 1);
        foreach (var (player, id) in new[] { (bert, bertID), (carl, carlID) })
        {
            Wish(player, id, TeamCmds.Join, annaID);
            anna.Client.Wait((int)CMD_SPR_TEAM);
            Wish(anna, annaID, TeamCmds.Accept, id);
        }
        Await(carl, static team => team.TeamRoles?.Count == 3);

        anna.Client.Dispose();
        carl.Client.Wait((int)CMD_OBJECTS_LEAVE);
        Step();
        Await(carl, team => team.LeaderRoleID == bertID && team.TeamRoles!.Exists(member => member.RoleID == annaID && member.OnlineState == 0));
        Assert.True(anna.LogOn() > 0);
        Assert.Equal((1, bertID), anna.Enter(annaID) is var role ? (role.TeamID, role.TeamLeaderRoleID) : default);
        anna.Play(annaID);
        Assert.Equal(3, Await(anna, static _ => true).TeamRoles!.Count);

        Wish(carl, carlID, TeamCmds.Remove, annaID, OnlyLeader);
        Wish(bert, bertID, TeamCmds.Lead, carlID);
        Await(anna, team => team.LeaderRoleID == carlID);
        Wish(carl, carlID, TeamCmds.Remove, annaID);
        Await(anna, static team => team.TeamID == 0);

        bert.Client.Dispose();
        carl.Client.Wait((int)CMD_OBJECTS_LEAVE);
        Step();
        Step(181);
        Await(carl, static team => team.TeamRoles!.Count == 1);
        Assert.True(bert.LogOn() > 0);
        Assert.Equal(0, bert.Enter(bertID).TeamID);
    }

    [Fact]
    public void NobodyIsAskedWithoutEnd()
    {
        var (anna, bert) = (Playing("anna", out var annaID), Playing("bert", out var bertID));
        Wish(anna, annaID, TeamCmds.Invite, annaID, HasTeam);
        Wish(anna, annaID, TeamCmds.Join, bertID, Alone);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        Wish(anna, annaID, TeamCmds.Invite, bertID, NotAnswered);
        Wish(bert, bertID, TeamCmds.Refuse, annaID);
        Assert.Equal($"{(int)TeamCmds.Refuse}", anna.Client.Wait((int)CMD_SPR_TEAM).SVFields![0]);
        // No is no, and said once.
        Wish(bert, bertID, TeamCmds.Refuse, annaID);
        Wish(bert, bertID, TeamCmds.Accept, annaID, TooLate);
        Wish(anna, annaID, TeamCmds.Invite, bertID, NotAnswered);
        Assert.DoesNotContain(anna.Client.TakeAll(), static news => news.CmdID == (int)CMD_SPR_TEAM);
        Step(31);
        Wish(bert, bertID, TeamCmds.Accept, annaID, TooLate);
        Wish(anna, annaID, TeamCmds.Invite, bertID);
        bert.Client.Wait((int)CMD_SPR_TEAM);

        // Whoever has asked need not stand still until he has his answer.
        anna.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(annaID, 10, 0, 0, 0, 0, 0));
        Wish(bert, bertID, TeamCmds.Accept, annaID);
        Await(bert, static team => team.TeamRoles?.Count == 2);
        anna.Play(annaID);
        Assert.Equal(2, Await(anna, static team => team.TeamRoles?.Count == 2).TeamRoles![0].MapCode);
    }

    /// <param name="reason">Why it is refused; 0 asks for no answer.</param>
    private static void Wish(TrialPlayer player, int id, TeamCmds wish, int about, int reason = 0)
    {
        player.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)wish}:{about}");
        if (reason > 0) Assert.Equal(reason, ReasonOf(player));
    }

    private static int ReasonOf(TrialPlayer player) => player.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;

    /// <summary>A player's news of his team, once they say what is waited for.</summary>
    private static TeamData Await(TrialPlayer player, Func<TeamData, bool> isIt)
    {
        while (true)
            if ((player.Client.Wait((int)CMD_SPR_TEAMDATA).GetObject<TeamData>() ?? new TeamData()) is var team && isIt(team)) return team;
    }

    private static void Say(TrialPlayer player, string words) =>
        player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 4, textMsg = words }));
}
