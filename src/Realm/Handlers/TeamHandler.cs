/*
 * Decodes team commands and passes them to Teams, which carries them out. HandleTeamCommand reads
 * the fields, matches the role to the session's hero, and lets Execute choose the method of Teams.
 * An error other than 0 goes back to the hero as a notice.
 */
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets players create and manage teams.</summary>
internal sealed class TeamHandler(WorldHandler world, Teams teams, AccountStore accounts)
{
    public void Register(CommandDispatcher commands)
    {
        // Comes before the commands are added, so that they find the teams restored.
        teams.Restore(accounts);
        commands.Add(CMD_SPR_TEAM, SessionState.InWorld, HandleTeamCommand);
        commands.Add(CMD_SPR_LISTROLES, SessionState.InWorld, (session, _) =>
        {
            if (world.Find(session) is { } hero) session.Send(CMD_SPR_LISTROLES, teams.FindCandidates(hero));
        });
    }

    /// <summary>Fields of the command: role, one of <see cref="TeamCmds"/>, and the ID or name of the other player.</summary>
    private void HandleTeamCommand(ClientSession session, PacketBody body)
    {
        var fields = body.Fields(3);
        var roleID = PacketBody.ParseNumber(fields[0]);
        // The cast accepts undefined numbers, too; Execute throws for them.
        var command = (TeamCmds)PacketBody.ParseNumber(fields[1]);
        // Only InviteByName has a name in the third field. A name without a character becomes ID
        // 0, which still goes to Teams.Invite.
        var otherID = command == TeamCmds.InviteByName
            ? accounts.FindRole(fields[2])?.Data.RoleID ?? 0
            : PacketBody.ParseNumber(fields[2]);
        // A role other than the session's own hero is ignored without an answer.
        if (world.Find(session) is not { } hero || hero.ID != roleID) return;
        var error = Execute(hero, command, otherID);
        if (error != 0) hero.SendNotice(error);
    }

    /// <returns>0, or the error.</returns>
    private int Execute(Hero hero, TeamCmds command, int otherID) => command switch
    {
        TeamCmds.CreateTeam => teams.CreateTeam(hero),
        TeamCmds.Leave => teams.Leave(hero),
        TeamCmds.Remove or TeamCmds.MakeLeader => teams.ManageMember(hero, command, otherID),
        TeamCmds.Accept => teams.Accept(hero, otherID),
        TeamCmds.Decline => teams.Decline(hero, otherID),
        TeamCmds.Invite or TeamCmds.Join or TeamCmds.InviteByName => teams.Invite(hero, otherID),
        _ => throw new BadPacketException($"unknown team command {(int)command}"),
    };
}
