namespace ZaVidaRideva.GameEngine.Network;

// Any command at all, for the tools of developers.
public partial class TCPGame
{
    public void TestToolRequest<T>(T record, int commandID) where T : class
    {
        if (!CurrentSession.PlayGame)
            return;
        Super.ShowNetWaiting();
        Send((TCPGameServerCmds)commandID, record, inWorld: true);
    }

    public void Test_QueryCMDINFOS(string text, int commandID) => SendInGame((TCPGameServerCmds)commandID, text);
}
