namespace ZaVidaRideva.GameEngine.Network;

/// <remarks>What the client asks the server for. Here is how it is sent; the other files hold the requests by topic.</remarks>
public partial class TCPGame
{
    private int RoleID => CurrentSession.RoleID;

    private int MapCode => CurrentSession.roleData?.MapCode ?? 0;

    private static long Now => TimeManager.GetCorrectLocalTime();

    internal bool Send(TCPGameServerCmds command, string text) =>
        GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(text, (int)command));

    /// <summary>Sends a record or a message; one that cannot be written is logged and stays here.</summary>
    private bool Send<T>(TCPGameServerCmds command, T record) where T : class =>
        DataHelper.TryObjectToBytes(record, out var body) &&
        GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)command));

    /// <summary>Sends the fields unless the connection is known to have ended: what is asked before the role is in the world.</summary>
    private bool SendLive(TCPGameServerCmds command, params ReadOnlySpan<object?> fields) =>
        !ActiveDisconnect && Send(command, TcpTools.Append(fields));

    /// <summary>Sends the fields while the role is in the world.</summary>
    private bool SendInGame(TCPGameServerCmds command, params ReadOnlySpan<object?> fields) =>
        CurrentSession.PlayGame && Send(command, TcpTools.Append(fields));

    private bool SendRecordInGame<T>(TCPGameServerCmds command, T record) where T : class =>
        CurrentSession.PlayGame && Send(command, record);
}
