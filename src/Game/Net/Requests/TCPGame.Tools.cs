namespace ZaVidaRideva.GameEngine.Network;

// Any command at all, for the tools of developers.
public partial class TCPGame
{
    public void Test_QueryCMDINFOS(string text, int commandID) => SendInWorld((TCPGameServerCmds)commandID, text);
}
