namespace ZaVidaRideva.GameEngine.Network;

// Sends any command. For developers.
public partial class TCPGame
{
    public void Test_QueryCMDINFOS(string text, int commandID) => SendInWorld((TCPGameServerCmds)commandID, text);
}
