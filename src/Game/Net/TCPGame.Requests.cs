namespace ZaVidaRideva.GameEngine.Network;

/// <remarks>What the client asks the server for.</remarks>
public partial class TCPGame
{
    /// <summary>Frees the role on the server.</summary>
    public void SpriteLogOut() => Send(TCPGameServerCmds.CMD_LOG_OUT, "0");

    internal bool Send(TCPGameServerCmds command, string text) =>
        GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(text, (int)command));

    /// <summary>Sends a record or a message; one that cannot be written is logged and stays here.</summary>
    private bool Send<T>(TCPGameServerCmds command, T record) =>
        DataHelper.TryObjectToBytes(record, out var body) &&
        GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)command));
}
