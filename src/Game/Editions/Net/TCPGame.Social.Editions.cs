/*
 * Sends requests about dungeon teams, guild membership and tasks through SendInWorld, with the
 * character's RoleID ahead of the other arguments.
 */
namespace ZaVidaRideva.GameEngine.Network;

public partial class TCPGame
{
    /// <summary>Sends a command about a dungeon team.</summary>
    public void SpriteCopyTeam(int teamCommand, long id, int forceRequire, int autoStart, int kickNoReady) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_COPYTEAM, RoleID, teamCommand, id, forceRequire, autoStart, kickNoReady);

    public void SpriteApplyToBHMember(int bangHuiID) => SendInWorld(TCPGameServerCmds.CMD_SPR_APPLYTOBHMEMBER, RoleID, bangHuiID);

    /// <summary>
    /// Sharing has no command of its own here: it goes out as CMD_SPR_UPDATE_QIYUTASK.
    /// </summary>
    public void SpriteQiYuTaskLookShare(int taskID) => SendInWorld(TCPGameServerCmds.CMD_SPR_UPDATE_QIYUTASK, RoleID, taskID);
}
