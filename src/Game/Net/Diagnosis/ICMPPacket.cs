using System.Buffers.Binary;

namespace Korvel;

/// <summary>An ICMP packet: type, code and checksum, followed by its message.</summary>
public sealed class ICMPPacket
{
    private const int HeaderSize = 4;

    public byte Type;
    public byte Code;
    public ushort Checksum;

    /// <summary>Content behind the header.</summary>
    public byte[] PacketData = [];

    /// <summary>The content as a message; null for an unknown type.</summary>
    public ICMPMessage? Message;

    public ICMPPacket()
    {
    }

    public ICMPPacket(ICMPMessage message) => Message = message;

    /// <summary>Reads a packet. Missing bytes count as 0.</summary>
    public ICMPPacket(byte[] bytes)
    {
        if (bytes.Length < HeaderSize)
            Array.Resize(ref bytes, HeaderSize);
        Type = bytes[0];
        Code = bytes[1];
        Checksum = BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(2));
        PacketData = bytes[HeaderSize..];
        Message = Type switch
        {
            0 => new ICMPEchoReply(PacketData),
            3 => new ICMPDestinationUnreachable(PacketData),
            4 => new ICMPSourceQuench(PacketData),
            5 => new ICMPRedirect(PacketData),
            8 => new ICMPEcho(PacketData),
            11 => new ICMPTimeExceeded(PacketData),
            12 => new ICMPParameterProblem(PacketData),
            13 => new ICMPTimestamp(PacketData),
            14 => new ICMPTimestampReply(PacketData),
            15 => new ICMPInformationRequest(PacketData),
            16 => new ICMPInformationReply(PacketData),
            _ => null,
        };
    }

    /// <summary>Returns the bytes of the packet, with its checksum.</summary>
    public byte[] GetBytes()
    {
        if (Message != null)
        {
            PacketData = Message.GetBytes();
            Type = Message.Type;
        }
        byte[] bytes = [Type, Code, 0, 0, .. PacketData];
        Checksum = GetChecksum(bytes, 0, bytes.Length - 1);
        BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(2), Checksum);
        return bytes;
    }

    /// <summary>Returns the Internet checksum of the bytes from `start` to `end`. Both are included.</summary>
    public static ushort GetChecksum(byte[] bytes, int start, int end)
    {
        var sum = 0u;
        var i = start;
        for (; i < end; i += 2)
            sum += BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(i));
        if (i == end)
            sum += bytes[end];
        while (sum > ushort.MaxValue)
            sum = (sum >> 16) + (sum & ushort.MaxValue);
        return (ushort)~sum;
    }
}
