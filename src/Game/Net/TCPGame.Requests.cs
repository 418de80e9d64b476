namespace ZaVidaRideva.GameEngine.Network;

/// <remarks>What the client asks the server for. Here is how it is sent; the other files hold the requests by topic.</remarks>
public partial class TCPGame
{
    private int RoleID => CurrentSession.RoleID;

    private int MapCode => CurrentSession.roleData?.MapCode ?? 0;

    private static long Now => TimeManager.GetCorrectLocalTime();

    /// <summary>Sends a text: most requests are one, with colons between the fields.</summary>
    /// <param name="inWorld">It makes sense only while the role is in the world, and is dropped at other times.</param>
    public bool Send(TCPGameServerCmds command, string text, bool inWorld = false) =>
        (!inWorld || CurrentSession.PlayGame) && GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(text, (int)command));

    /// <summary>Sends a record or a message; one that cannot be written is logged and stays here.</summary>
    /// <param name="inWorld">It makes sense only while the role is in the world, and is dropped at other times.</param>
    public bool Send<T>(TCPGameServerCmds command, T record, bool inWorld = false) where T : class =>
        (!inWorld || CurrentSession.PlayGame) && DataHelper.TryObjectToBytes(record, out var body) &&
        GameClient.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)command));

    /// <summary>Sends the fields unless the connection is known to have ended: what is asked before the role is in the world.</summary>
    private bool SendIfConnected(TCPGameServerCmds command, params ReadOnlySpan<object?> fields) =>
        !ActiveDisconnect && Send(command, TcpTools.Append(fields));

    /// <summary>Sends the fields while the role is in the world.</summary>
    private bool SendInWorld(TCPGameServerCmds command, params ReadOnlySpan<object?> fields) =>
        Send(command, TcpTools.Append(fields), inWorld: true);
}
