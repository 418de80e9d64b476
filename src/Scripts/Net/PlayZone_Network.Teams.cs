using Dawnmere.Scripts.Teams;

namespace Hotfix.Net;

// Who goes with whom.
public static partial class PlayZone_Network
{
    private static void HearOfTeams()
    {
        On<TeamData>(TCPGameServerCmds.CMD_SPR_TEAMDATA, TeamBook.Take);
        On(TCPGameServerCmds.CMD_SPR_TEAMID, static e =>
        {
            if (e.SVFields is not [var role, var team, var leader, ..])
                return;
            Scene.ServerChangeTeamID(ConvertExt.SafeConvertToInt32(role), ConvertExt.SafeConvertToInt32(team), ConvertExt.SafeConvertToInt32(leader));
            TeamBook.ShowColours();
        });
        On(TCPGameServerCmds.CMD_SPR_TEAM, static e =>
        {
            if (e.SVFields is not { Length: >= 9 } fields)
                return;
            var numbers = Array.ConvertAll(fields[..8], ConvertExt.SafeConvertToInt32);
            TeamBook.Hear(new TeamUIItem
            {
                TeamCmd = numbers[0],
                OtherRoleID = numbers[1],
                Occupation = numbers[2],
                Level = numbers[3],
                ChangeLifeLevel = numbers[4],
                roleSex = numbers[5],
                combatForce = numbers[6],
                mapCode = numbers[7],
                OtherRoleName = fields[8],
            });
        });
    }
}
