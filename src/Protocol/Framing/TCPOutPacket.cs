using System.Buffers.Binary;
using System.IO.Hashing;
using System.Text;
using ZaVidaRideva.GameEngine.Network.Tools;

namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>A packet from a client. It contains the length of the rest, the command ID, a sequence number, a check byte, the time and the
/// body. Everything is encrypted.</summary>
public sealed class TCPOutPacket
{
    public const int PacketHeaderSize = 13;
    public const int MaxPacketSize = 131_071;

    internal const int IdOffset = 4;
    internal const int CheckByteOffset = 8;
    internal const int TimeOffset = 9;

    private const int SequenceOffset = 6;

    /// <summary>A prime below 256, so that the check byte depends on all bits of the command ID and the checksum.</summary>
    private const int CheckByteModulus = 251;

    private TCPOutPacket(int command, int bodySize)
    {
        PacketCmdID = command;
        if (bodySize <= MaxPacketSize - PacketHeaderSize) PacketBytes = new byte[PacketHeaderSize + bodySize];
    }

    public int PacketCmdID { get; }

    /// <summary>Null if the body is too large.</summary>
    public byte[]? PacketBytes { get; }

    public int PacketDataSize => PacketBytes?.Length ?? 0;

    private Span<byte> Body => PacketBytes.AsSpan(PacketHeaderSize);

    public static TCPOutPacket MakeTCPOutPacket(string text, int command)
    {
        var packet = new TCPOutPacket(command, Encoding.UTF8.GetByteCount(text));
        if (packet.PacketBytes != null) Encoding.UTF8.GetBytes(text, packet.Body);
        return packet.WriteHeader();
    }

    public static TCPOutPacket MakeTCPOutPacket(byte[] bytes, int offset, int length, int command)
    {
        var packet = new TCPOutPacket(command, length);
        if (packet.PacketBytes != null) bytes.AsSpan(offset, length).CopyTo(packet.Body);
        return packet.WriteHeader();
    }

    /// <summary>Writes the packet in its encrypted form.</summary>
    public void Write(Span<byte> target, SessionData session, ushort sequence)
    {
        PacketBytes.CopyTo(target);
        BinaryPrimitives.WriteUInt16LittleEndian(target[IdOffset..], (ushort)session.Shift(PacketCmdID));
        BinaryPrimitives.WriteUInt16LittleEndian(target[SequenceOffset..], sequence);
        session.SortBytes(target);
    }

    /// <summary>Computes the byte with which a server checks command, time and body.</summary>
    internal static byte ComputeCheckByte(uint checksum, int command) =>
        (byte)(checksum % CheckByteModulus ^ (uint)command % CheckByteModulus);

    private TCPOutPacket WriteHeader()
    {
        if (PacketBytes is null) return this;
        var packet = PacketBytes.AsSpan();
        BinaryPrimitives.WriteInt32LittleEndian(packet, packet.Length - IdOffset);
        var stamp = (DateTime.Now.Ticks - MyDateTime.Before1970Ticks) / TimeSpan.TicksPerSecond;
        BinaryPrimitives.WriteInt32LittleEndian(packet[TimeOffset..], (int)stamp);
        packet[CheckByteOffset] = ComputeCheckByte(Crc32.HashToUInt32(packet[TimeOffset..]), PacketCmdID);
        return this;
    }
}
