using System.Buffers.Binary;
using System.IO.Hashing;

namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>
/// The packets that a server gets, as <see cref="TCPOutPacket"/> writes them. A wrong check byte ends the connection.
/// </summary>
public sealed class ServerInPacket(SessionData session, TCPCmdPacketEventHandler received)
    : PacketAssembler(TCPOutPacket.PacketHeaderSize)
{
    private const int HeaderBehindLength = TCPOutPacket.PacketHeaderSize - TCPOutPacket.IdAt;

    private readonly Crc32 _checksum = new();

    /// <summary>A larger one is refused before there is room for it.</summary>
    public int LargestBody { get; set; } = TCPOutPacket.LargestPacket - TCPOutPacket.PacketHeaderSize;

    protected override int ReadHeader(Span<byte> header)
    {
        session.SortBytes(header);
        var size = BinaryPrimitives.ReadInt32LittleEndian(header) - HeaderBehindLength;
        return size >= 0 && size <= LargestBody ? size : Refused;
    }

    protected override bool Complete(ReadOnlySpan<byte> header, byte[] body)
    {
        session.SortBytes(body);
        var command = session.Unshift(BinaryPrimitives.ReadUInt16LittleEndian(header[TCPOutPacket.IdAt..]));
        _checksum.Append(header[TCPOutPacket.StampAt..]);
        _checksum.Append(body);
        var check = TCPOutPacket.Check(_checksum.GetCurrentHashAsUInt32(), command);
        _checksum.Reset();
        return command >= 0 && check == header[TCPOutPacket.CheckAt] && received(command, body);
    }
}
