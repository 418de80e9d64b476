using System.Buffers.Binary;

namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>Handles a packet. Returns false to close the connection.</summary>
public delegate bool TCPCmdPacketEventHandler(int command, byte[] body);

/// <summary>Reads the packets that a client receives: 4 bytes for the length of the rest, 2 bytes for the command ID, and the body. New
/// keys and offsets are applied here and not passed on.</summary>
public sealed class TCPInPacket(SessionData session, TCPCmdPacketEventHandler received)
    : PacketAssembler(PacketHeaderSize)
{
    public const int PacketHeaderSize = 6;
    public const int MaxBodySize = TCPOutPacket.MaxPacketSize - IdSize;

    private const int IdOffset = 4;
    private const int IdSize = sizeof(ushort);

    /// <summary>Writes a packet as the server sends it.</summary>
    public static void Write(Span<byte> packet, int command, ReadOnlySpan<byte> body, SessionData session)
    {
        BinaryPrimitives.WriteInt32LittleEndian(packet, IdSize + body.Length);
        BinaryPrimitives.WriteUInt16LittleEndian(packet[IdOffset..], (ushort)session.Shift(command));
        body.CopyTo(packet[PacketHeaderSize..]);
    }

    protected override int ReadHeader(Span<byte> header)
    {
        var size = BinaryPrimitives.ReadInt32LittleEndian(header) - IdSize;
        return size is >= 0 and <= MaxBodySize ? size : InvalidHeader;
    }

    protected override bool HandlePacket(ReadOnlySpan<byte> header, byte[] body)
    {
        var command = session.Unshift(BinaryPrimitives.ReadUInt16LittleEndian(header[IdOffset..]));
        return command is SessionData.GenerateKeyCmdId or SessionData.OffsetChgCmdId
            ? session.Change(command, body)
            : received(command, body);
    }
}
