namespace ZaVidaRideva.GameEngine.Network;

/// <remarks>Sends requests. The other files contain the requests by topic.</remarks>
public partial class TCPGame
{
    private int RoleID => CurrentSession.RoleID;

    private int MapCode => CurrentSession.roleData?.MapCode ?? 0;

    private static long Now => TimeManager.GetCorrectLocalTime();

    /// <summary>Sends a text. Most requests are one, with colons between the fields.</summary>
    /// <param name="inWorld">Drops the request if the character is not in the world.</param>
    public bool Send(TCPGameServerCmds command, string text, bool inWorld = false) =>
        (!inWorld || CurrentSession.PlayGame) && GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(text, (int)command));

    /// <summary>Sends a record. If it cannot be converted to bytes, this is written to the log, and nothing is sent.</summary>
    /// <param name="inWorld">Drops the request if the character is not in the world.</param>
    public bool Send<T>(TCPGameServerCmds command, T record, bool inWorld = false) where T : class =>
        (!inWorld || CurrentSession.PlayGame) && DataHelper.TryObjectToBytes(record, out var body) &&
        GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)command));

    /// <summary>Sends the fields unless the connection has ended. For requests before the character is in the world.</summary>
    private bool SendIfConnected(TCPGameServerCmds command, params ReadOnlySpan<object?> fields) =>
        !ActiveDisconnect && Send(command, TcpTools.Append(fields));

    /// <summary>Sends the fields if the character is in the world.</summary>
    private bool SendInWorld(TCPGameServerCmds command, params ReadOnlySpan<object?> fields) =>
        Send(command, TcpTools.Append(fields), inWorld: true);
}
