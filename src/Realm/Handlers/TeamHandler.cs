using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Takes what players want of each other before they go together, and what they decide about their team.</summary>
internal sealed class TeamHandler(WorldHandler world, Teams teams, AccountStore registry)
{
    public void Register(CommandDispatcher commands)
    {
        teams.Restore(registry);
        commands.Add(CMD_SPR_TEAM, SessionState.InWorld, (session, body) =>
        {
            var fields = body.Fields(3);
            var role = PacketBody.ParseNumber(fields[0]);
            var request = (TeamCmds)PacketBody.ParseNumber(fields[1]);
            var about = request == TeamCmds.InviteByName ? registry.FindRole(fields[2])?.Data.RoleID ?? 0 : PacketBody.ParseNumber(fields[2]);
            if (world.Find(session) is { } hero && hero.ID == role && Execute(hero, request, about) is var reason and not 0) hero.SendNotice(reason);
        });
        commands.Add(CMD_SPR_LISTROLES, SessionState.InWorld, (session, _) =>
        {
            if (world.Find(session) is { } hero) session.Send(CMD_SPR_LISTROLES, teams.FindCandidates(hero));
        });
    }

    private int Execute(Hero hero, TeamCmds request, int about) => request switch
    {
        TeamCmds.CreateTeam => teams.CreateTeam(hero),
        TeamCmds.Leave => teams.Leave(hero),
        TeamCmds.Remove or TeamCmds.MakeLeader => teams.ManageMember(hero, request, about),
        TeamCmds.Accept => teams.Accept(hero, about),
        TeamCmds.Decline => teams.Decline(hero, about),
        TeamCmds.Invite or TeamCmds.Join or TeamCmds.InviteByName => teams.Invite(hero, about),
        _ => throw new BadPacketException($"a team knows no {(int)request}"),
    };
}
