using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

/// <summary>The server's end of a client connection.</summary>
public sealed class ServerConnection
{
    private readonly SessionData _session = new();
    private readonly BufferedSocket _socket;
    private readonly ServerInPacket _packetReader;

    /// <param name="socket">An accepted socket. The connection closes it.</param>
    /// <param name="received">Handles each packet. Returns false to close the connection.</param>
    public ServerConnection(Socket socket, TCPCmdPacketEventHandler received)
    {
        socket.NoDelay = true;
        _socket = new BufferedSocket(socket);
        _packetReader = new ServerInPacket(_session, received);
    }

    /// <summary>Limits in bytes: unsent data, data read at once, and the body of a packet.</summary>
    public (int Unsent, int ReadAtOnce, int Body) Limits
    {
        init => (_socket.MaxUnsentBytes, _socket.ReadBufferSize, _packetReader.MaxBodySize) = value;
    }

    /// <summary>Memory used for unsent data, in bytes.</summary>
    public int SendBufferCapacity => _socket.BufferCapacity;

    /// <summary>Reads packets until either end closes the connection, or until an invalid packet.</summary>
    /// <param name="beforeNextRead">Awaited after each read.</param>
    public async Task Run(Func<Task>? beforeNextRead = null)
    {
        try
        {
            await _socket.Read(bytes => _packetReader.WriteData(bytes.Span), beforeNextRead);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The client has disconnected.
        }
    }

    public void Send(int command, string text) => Send(command, Encoding.UTF8.GetBytes(text));

    public void Send(int command, ReadOnlySpan<byte> body)
    {
        lock (_socket.WriteLock) Write(command, body);
        _socket.Flush();
    }

    /// <summary>Gives the connection its own encryption key and command offset, computed from these numbers. Call this while the client
    /// waits for an answer, so that the change arrives before the next packet.</summary>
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

    /// <summary>Closes the connection after all queued data is sent.</summary>
    public void Close() => _socket.Close();

    private void SendAndApplyKeyChange(int command, ReadOnlySpan<byte> body)
    {
        Write(command, body);
        _session.Change(command, body);
    }

    private void Write(int command, ReadOnlySpan<byte> body)
    {
        if (body.Length > TCPInPacket.MaxBodySize)
            throw new ArgumentException(
                $"command {command}: the body has {body.Length} bytes, at most {TCPInPacket.MaxBodySize} are allowed");
        TCPInPacket.Write(_socket.Reserve(TCPInPacket.PacketHeaderSize + body.Length), command, body, _session);
    }
}
