using System.Net;
using System.Net.Sockets;
using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

/// <summary>A client connection to a server. It can connect only once; use a new client for another attempt. Any thread may send. Events
/// are raised on background threads.</summary>
public sealed class TCPClient
{
    private readonly BufferedSocket _socket;
    private readonly SessionData _session = new();
    private readonly TCPInPacket _packetReader;
    private readonly Timer _connectTimer;
    private ushort _sequence;
    private int _hasStarted;
    private int _hasEnded;
    private bool _isConnected;
    private bool _hasReceivedData;

    public TCPClient()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        _socket = new BufferedSocket(socket, OnSendFailed);
        _packetReader = new TCPInPacket(_session, OnPacketReceived);
        _connectTimer = new Timer(_ =>
        {
            if (!_hasReceivedData) FailToConnect();
        });
    }

    public event SocketConnectEventHandler? SocketConnect;

    public bool Connected => _isConnected && _hasEnded == 0;

    /// <summary>A server that has sent nothing after this time counts as unreachable, even if it accepted the connection.</summary>
    public TimeSpan ConnectTimeout { get; init; } = TimeSpan.FromSeconds(15);

    /// <summary>Starts to connect. Events report the result.</summary>
    /// <returns>False if this client was already used.</returns>
    public bool Connect(string host, int port)
    {
        if (_hasEnded != 0 || Interlocked.Exchange(ref _hasStarted, 1) != 0) return false;
        _connectTimer.Change(ConnectTimeout, Timeout.InfiniteTimeSpan);
        _ = Task.Run(() => Run(host, port));
        return true;
    }

    /// <returns>False if the client is not connected or the packet is too large.</returns>
    public bool SendData(TCPOutPacket packet)
    {
        if (!Connected) return false;
        if (packet.PacketBytes is null)
        {
            OBDebug.LogError($"send command {packet.PacketCmdID}: the body is too long for a packet");
            return false;
        }
        lock (_socket.WriteLock) packet.Write(_socket.Reserve(packet.PacketDataSize), _session, ++_sequence);
        _socket.Flush();
        return Connected;
    }

    /// <summary>Closes the connection after all queued data is sent. Raises no event.</summary>
    public void Disconnect()
    {
        if (End()) _socket.Close();
    }

    private async Task Run(string host, int port)
    {
        try
        {
            var addresses = await Dns.GetHostAddressesAsync(host, AddressFamily.InterNetwork);
            await _socket.Socket.ConnectAsync(addresses[0], port);
        }
        catch (Exception e)
        {
            OBDebug.LogError($"connect to {host}:{port}:", e.Message);
            FailToConnect();
            return;
        }

        if (_hasEnded != 0) return;
        if (ProtocolTypes.EnableQuesselTGW) SendGatewayRequest(host, port);
        _isConnected = true;
        try
        {
            SocketConnect?.Invoke(this, Status(NetSocketTypes.SOCKET_CONN, "Success"));
            await _socket.Read(OnDataReceived);
            EndWithError(NetSocketTypes.SOCKET_CLOSE, "Success");
        }
        catch (Exception e)
        {
            if (!EndWithError(NetSocketTypes.SOCKET_CLOSE, "Success")) return;
            OBDebug.LogException(e);
            RaiseEvent(NetSocketTypes.SOCKET_RECV, "Failed");
        }
    }

    private void SendGatewayRequest(string host, int port)
    {
        var request = Encoding.UTF8.GetBytes($"tgw_l7_forward\r\nHost: {host}:{port}\r\n\r\n");
        lock (_socket.WriteLock) request.CopyTo(_socket.Reserve(request.Length));
        _socket.Flush();
    }

    /// <summary>Ignores data after the client has disconnected, but keeps reading. Otherwise the connection would be reset, and the last
    /// packets could be lost.</summary>
    private bool OnDataReceived(ReadOnlyMemory<byte> bytes)
    {
        _hasReceivedData = true;
        return _hasEnded != 0 || _packetReader.WriteData(bytes.Span) || _hasEnded != 0;
    }

    private bool OnPacketReceived(int command, byte[] body)
    {
        if (_hasEnded != 0) return false;
        SocketConnect?.Invoke(this, TCPCmdHandler.ProcessServerCmd(command, body));
        return true;
    }

    /// <summary>Raises both events, because the read loop reports nothing once the client has ended.</summary>
    private void OnSendFailed()
    {
        if (EndWithError(NetSocketTypes.SOCKET_SEND, "Failed")) RaiseEvent(NetSocketTypes.SOCKET_CLOSE, "Success");
    }

    private void FailToConnect() => EndWithError(NetSocketTypes.SOCKET_CONN, "Connect Fail");

    /// <returns>False if the connection had already ended.</returns>
    private bool EndWithError(NetSocketTypes type, string error)
    {
        if (!End()) return false;
        RaiseEvent(type, error);
        _socket.Close();
        return true;
    }

    private bool End()
    {
        if (Interlocked.Exchange(ref _hasEnded, 1) != 0) return false;
        _connectTimer.Dispose();
        return true;
    }

    private void RaiseEvent(NetSocketTypes type, string error)
    {
        try
        {
            SocketConnect?.Invoke(this, Status(type, error));
        }
        catch (Exception e)
        {
            OBDebug.LogException(e);
        }
    }

    private static SVSocketConnectEventArgs Status(NetSocketTypes type, string error) =>
        new() { NetSocketType = type, Error = error };
}
