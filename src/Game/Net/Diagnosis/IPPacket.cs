using System.Buffers.Binary;
using System.Net;

namespace Korvel;

/// <summary>An IP packet, as it was received or as an ICMP error contains it.</summary>
public sealed class IPPacket
{
    private const int MinHeaderLength = 20;
    private const int IcmpProtocol = 1;

    public readonly byte Version;
    public readonly byte HeaderLength;
    public readonly byte TypeOfService;
    public readonly ushort TotalLength;
    public readonly ushort Identification;
    public readonly byte Flags;
    public readonly ushort FragmentOffset;
    public readonly byte TimeToLive;
    public readonly byte Protocol;
    public readonly ushort HeaderChecksum;
    public readonly IPAddress SourceAddress;
    public readonly IPAddress DestinationAddress;

    /// <summary>Content of the packet. Its end may be missing.</summary>
    public readonly byte[] PacketData;

    /// <summary>The content if it is an ICMP packet, else null.</summary>
    public readonly ICMPPacket? ICMP;

    public IPPacket(ReadOnlySpan<byte> bytes)
    {
        Span<byte> header = stackalloc byte[MinHeaderLength];
        bytes[..Math.Min(bytes.Length, MinHeaderLength)].CopyTo(header);
        Version = (byte)(header[0] >> 4);
        HeaderLength = (byte)((header[0] & 15) * 4);
        TypeOfService = header[1];
        TotalLength = BinaryPrimitives.ReadUInt16BigEndian(header[2..]);
        Identification = BinaryPrimitives.ReadUInt16BigEndian(header[4..]);
        Flags = (byte)(header[6] >> 5);
        FragmentOffset = (ushort)(BinaryPrimitives.ReadUInt16BigEndian(header[6..]) & 0x1fff);
        TimeToLive = header[8];
        Protocol = header[9];
        HeaderChecksum = BinaryPrimitives.ReadUInt16BigEndian(header[10..]);
        SourceAddress = new IPAddress(header[12..16]);
        DestinationAddress = new IPAddress(header[16..20]);
        var end = Math.Min(bytes.Length, TotalLength);
        PacketData = end > HeaderLength ? bytes[HeaderLength..end].ToArray() : [];
        if (Protocol == IcmpProtocol)
            ICMP = new ICMPPacket(PacketData);
    }
}
