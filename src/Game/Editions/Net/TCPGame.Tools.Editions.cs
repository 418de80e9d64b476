/*
 * Sends a record under a command number chosen by the caller, but only during play.
 */
namespace ZaVidaRideva.GameEngine.Network;

public partial class TCPGame
{
    public void TestToolRequest<T>(T record, int commandID) where T : class
    {
        if (!CurrentSession.PlayGame)
            return;
        Super.ShowNetWaiting();
        Send((TCPGameServerCmds)commandID, record, inWorld: true);
    }
}
