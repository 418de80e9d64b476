using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

/// <summary>The server's end of a connection.</summary>
public sealed class ServerConnection
{
    private readonly SessionData _session = new();
    private readonly BufferedSocket _socket;
    private readonly ServerInPacket _packetReader;

    /// <param name="socket">An accepted socket; it belongs to the connection now.</param>
    /// <param name="received">Gets the packets one after another; false closes the connection.</param>
    public ServerConnection(Socket socket, TCPCmdPacketEventHandler received)
    {
        socket.NoDelay = true;
        _socket = new BufferedSocket(socket);
        _packetReader = new ServerInPacket(_session, received);
    }

    /// <summary>Of a server for everybody: how much may wait for a client, how much is read at a time, and how large a packet may be.</summary>
    public (int Waiting, int Read, int Body) Limits
    {
        init => (_socket.MaxUnsentBytes, _socket.ReadBufferSize, _packetReader.MaxBodySize) = value;
    }

    /// <summary>Bytes of memory that it keeps for what has not left yet.</summary>
    public int SendBufferCapacity => _socket.BufferCapacity;

    /// <summary>Reads until one of the ends closes, or until the client sends what is no packet.</summary>
    /// <param name="mayGoOn">Is waited for before more is read.</param>
    public async Task Run(Func<Task>? mayGoOn = null)
    {
        try
        {
            await _socket.Read(bytes => _packetReader.WriteData(bytes.Span), mayGoOn);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // A client that vanishes is an end like any other.
        }
    }

    public void Send(int command, string text) => Send(command, Encoding.UTF8.GetBytes(text));

    public void Send(int command, ReadOnlySpan<byte> body)
    {
        lock (_socket.WriteLock) Write(command, body);
        _socket.Flush();
    }

    /// <summary>
    /// Gives the connection a key and an offset of its own, worked out from these numbers. Call it while the client
    /// waits for an answer: the news leaves in front of the next packet.
    /// </summary>
    public void ChangeKeys(ushort keyNumber, ushort offsetNumber, ushort lowestOffset)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(lowestOffset, DataHelper.MaxOffsetBase);
        lock (_socket.WriteLock)
        {
            Span<byte> body = stackalloc byte[4];
            BinaryPrimitives.WriteUInt16LittleEndian(body, keyNumber);
            SendAndApplyKeyChange(SessionData.GenerateKeyCmdId, body[..2]);
            BinaryPrimitives.WriteUInt32LittleEndian(body, (uint)offsetNumber << 16 | lowestOffset);
            SendAndApplyKeyChange(SessionData.OffsetChgCmdId, body);
        }
    }

    /// <summary>Ends the connection after everything sent has left.</summary>
    public void Close() => _socket.Close();

    private void SendAndApplyKeyChange(int command, ReadOnlySpan<byte> body)
    {
        Write(command, body);
        _session.Change(command, body);
    }

    private void Write(int command, ReadOnlySpan<byte> body)
    {
        if (body.Length > TCPInPacket.MaxBodySize)
            throw new ArgumentException($"the body of command {command} is too long for a packet: {body.Length} bytes");
        TCPInPacket.Write(_socket.Reserve(TCPInPacket.PacketHeaderSize + body.Length), command, body, _session);
    }
}
