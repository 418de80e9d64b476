/*
 * Asks the server whether an invite code can be used, unless ActiveDisconnect is set.
 */
namespace ZaVidaRideva.GameEngine.Network;

public partial class TCPGame
{
    public void JudgeInviteCode(string code)
    {
        if (ActiveDisconnect)
            return;
        Super.ShowNetWaiting("");
        Send(TCPGameServerCmds.CMD_SPR_QUERY_CANUSE_INVITECODE, code);
    }
}
