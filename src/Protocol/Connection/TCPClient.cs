using System.Net;
using System.Net.Sockets;
using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

/// <summary>
/// A connection to a server. It connects once; another attempt takes a new client. Any thread may send. Listeners are
/// called on the thread that something happened on, and have to hand their work to the main thread.
/// </summary>
public sealed class TCPClient
{
    private readonly SocketLink _link;
    private readonly SessionData _session = new();
    private readonly TCPInPacket _incoming;
    private readonly Timer _silence;
    private ushort _sequence;
    private int _begun;
    private int _ended;
    private bool _connected;
    private bool _heard;

    public TCPClient()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        _link = new SocketLink(socket, SendFailed);
        _incoming = new TCPInPacket(_session, Receive);
        _silence = new Timer(_ =>
        {
            if (!_heard) GiveUp();
        });
    }

    public event SocketConnectEventHandler? SocketConnect;

    public bool Connected => _connected && _ended == 0;

    /// <summary>A server that sends nothing for so long is not there, even when it took the connection.</summary>
    public TimeSpan ConnectLimit { get; init; } = TimeSpan.FromSeconds(15);

    /// <returns>False when this client was used before. All that follows is told to the listeners.</returns>
    public bool Connect(string host, int port)
    {
        if (_ended != 0 || Interlocked.Exchange(ref _begun, 1) != 0) return false;
        _silence.Change(ConnectLimit, Timeout.InfiniteTimeSpan);
        _ = Task.Run(() => Run(host, port));
        return true;
    }

    /// <returns>Whether the packet is on its way.</returns>
    public bool SendData(TCPOutPacket packet)
    {
        if (!Connected) return false;
        if (packet.PacketBytes is null)
        {
            OBDebug.LogError($"command {packet.PacketCmdID} was not sent: its body is too long for a packet");
            return false;
        }
        lock (_link.Gate) packet.Write(_link.Reserve(packet.PacketDataSize), _session, ++_sequence);
        _link.Flush();
        return Connected;
    }

    /// <summary>Ends the connection after everything sent has left. No listener hears of it.</summary>
    public void Disconnect()
    {
        if (End()) _link.Close();
    }

    private async Task Run(string host, int port)
    {
        try
        {
            var addresses = await Dns.GetHostAddressesAsync(host, AddressFamily.InterNetwork);
            await _link.Socket.ConnectAsync(addresses[0], port);
        }
        catch (Exception e)
        {
            OBDebug.LogError($"no connection to {host}:{port}", e.Message);
            GiveUp();
            return;
        }

        if (_ended != 0) return;
        if (ProtocolTypes.EnableQuesselTGW) AskGateway(host, port);
        _connected = true;
        try
        {
            SocketConnect?.Invoke(this, Status(NetSocketTypes.SOCKET_CONN, "Success"));
            await _link.Read(Take);
            Fail(NetSocketTypes.SOCKET_CLOSE, "Success");
        }
        catch (Exception e)
        {
            if (!Fail(NetSocketTypes.SOCKET_CLOSE, "Success")) return;
            OBDebug.LogException(e);
            Tell(NetSocketTypes.SOCKET_RECV, "Failed");
        }
    }

    private void AskGateway(string host, int port)
    {
        var line = Encoding.UTF8.GetBytes($"tgw_l7_forward\r\nHost: {host}:{port}\r\n\r\n");
        lock (_link.Gate) line.CopyTo(_link.Reserve(line.Length));
        _link.Flush();
    }

    /// <summary>What still arrives after this end has left is read: else the last packets might not leave.</summary>
    private bool Take(ReadOnlyMemory<byte> bytes)
    {
        _heard = true;
        return _ended != 0 || _incoming.WriteData(bytes.Span) || _ended != 0;
    }

    private bool Receive(int command, byte[] body)
    {
        if (_ended != 0) return false;
        SocketConnect?.Invoke(this, TCPCmdHandler.ProcessServerCmd(command, body));
        return true;
    }

    /// <summary>The reader finds a client that has ended and stays silent, so the close is told from here.</summary>
    private void SendFailed()
    {
        if (Fail(NetSocketTypes.SOCKET_SEND, "Failed")) Tell(NetSocketTypes.SOCKET_CLOSE, "Success");
    }

    private void GiveUp() => Fail(NetSocketTypes.SOCKET_CONN, "Connect Fail");

    /// <returns>Whether the connection had not ended yet.</returns>
    private bool Fail(NetSocketTypes type, string error)
    {
        if (!End()) return false;
        Tell(type, error);
        _link.Close();
        return true;
    }

    private bool End()
    {
        if (Interlocked.Exchange(ref _ended, 1) != 0) return false;
        _silence.Dispose();
        return true;
    }

    private void Tell(NetSocketTypes type, string error)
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
