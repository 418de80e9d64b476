using System.Buffers.Binary;

namespace Korvel;

/// <summary>A control packet: kind, code and checksum in front of its message.</summary>
public sealed class ICMPPacket
{
    private const int HeaderSize = 4;

    public byte Type;
    public byte Code;
    public ushort Checksum;

    /// <summary>What stands behind the header.</summary>
    public byte[] PacketData = [];

    /// <summary>The same as a message; none for kinds without a class.</summary>
    public ICMPMessage? Message;

    public ICMPPacket()
    {
    }

    public ICMPPacket(ICMPMessage message) => Message = message;

    /// <summary>Reads a packet; what is cut off counts as 0.</summary>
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

    /// <summary>The packet as it is sent, with its checksum.</summary>
    public byte[] GetBytes()
    {
        if (Message != null)
            (PacketData, Type) = (Message.GetBytes(), Message.Type);
        byte[] bytes = [Type, Code, 0, 0, .. PacketData];
        Checksum = GetChecksum(bytes, 0, bytes.Length - 1);
        BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(2), Checksum);
        return bytes;
    }

    /// <summary>The sum of the Internet, from the first byte to the last.</summary>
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
