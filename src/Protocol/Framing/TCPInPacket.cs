using System.Buffers.Binary;

namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>Takes a packet; false ends the connection that it came from.</summary>
public delegate bool TCPCmdPacketEventHandler(int command, byte[] body);

/// <summary>
/// The packets that a client gets: four bytes for the length of what follows, two for the command id, and the body.
/// The two commands about the connection itself end here.
/// </summary>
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
