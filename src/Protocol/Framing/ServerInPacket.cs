using System.Buffers.Binary;
using System.IO.Hashing;

namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>Reads the packets that a server receives, in the format of <see cref="TCPOutPacket"/>. A wrong check byte closes the
/// connection.</summary>
public sealed class ServerInPacket(SessionData session, TCPCmdPacketEventHandler received)
    : PacketAssembler(TCPOutPacket.PacketHeaderSize)
{
    private const int HeaderSizeAfterLength = TCPOutPacket.PacketHeaderSize - TCPOutPacket.IdOffset;

    private readonly Crc32 _checksum = new();

    /// <summary>In bytes. The size is checked before memory is allocated.</summary>
    public int MaxBodySize { get; set; } = TCPOutPacket.MaxPacketSize - TCPOutPacket.PacketHeaderSize;

    protected override int ReadHeader(Span<byte> header)
    {
        session.SortBytes(header);
        var size = BinaryPrimitives.ReadInt32LittleEndian(header) - HeaderSizeAfterLength;
        return size >= 0 && size <= MaxBodySize ? size : InvalidHeader;
    }

    protected override bool HandlePacket(ReadOnlySpan<byte> header, byte[] body)
    {
        session.SortBytes(body);
        var command = session.Unshift(BinaryPrimitives.ReadUInt16LittleEndian(header[TCPOutPacket.IdOffset..]));
        _checksum.Append(header[TCPOutPacket.TimeOffset..]);
        _checksum.Append(body);
        var check = TCPOutPacket.ComputeCheckByte(_checksum.GetCurrentHashAsUInt32(), command);
        _checksum.Reset();
        return command >= 0 && check == header[TCPOutPacket.CheckByteOffset] && received(command, body);
    }
}
