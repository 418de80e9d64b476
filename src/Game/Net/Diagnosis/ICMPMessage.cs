using System.Text;

namespace Korvel;

/// <summary>Content of an ICMP packet behind its header. Numbers are in the byte order of this machine, because the other side returns them
/// unchanged.</summary>
public abstract class ICMPMessage
{
    /// <summary>Number of this type of message.</summary>
    internal abstract byte Type { get; }

    public abstract byte[] GetBytes();

    /// <summary>Reads a number. Missing bytes at the end of a short packet count as 0.</summary>
    private protected static ulong Read(byte[] body, int offset, int size)
    {
        var value = 0UL;
        for (var i = size - 1; i >= 0; i--)
            value = value << 8 | (offset + i < body.Length ? body[offset + i] : 0u);
        return value;
    }

    private protected static byte[] ReadRest(byte[] body, int offset) => body.Length > offset ? body[offset..] : [];
}

/// <summary>A request or its answer, which repeats both numbers.</summary>
public abstract class ICMPQueryMessage : ICMPMessage
{
    public ushort Identifier;
    public ushort SequenceNumber;

    protected ICMPQueryMessage()
    {
    }

    protected ICMPQueryMessage(byte[] body) => (Identifier, SequenceNumber) = ((ushort)Read(body, 0, 2), (ushort)Read(body, 2, 2));

    public override byte[] GetBytes() => [.. BitConverter.GetBytes(Identifier), .. BitConverter.GetBytes(SequenceNumber)];
}

/// <summary>Asks a host to return the same data: a ping.</summary>
public class ICMPEcho : ICMPQueryMessage
{
    public string Data = "";

    public ICMPEcho()
    {
    }

    public ICMPEcho(byte[] body) : base(body) => Data = Encoding.ASCII.GetString(ReadRest(body, 4));

    internal override byte Type => 8;

    public override byte[] GetBytes() => [.. base.GetBytes(), .. Encoding.ASCII.GetBytes(Data)];
}

public class ICMPEchoReply : ICMPEcho
{
    public ICMPEchoReply()
    {
    }

    public ICMPEchoReply(byte[] body) : base(body)
    {
    }

    internal override byte Type => 0;
}

/// <summary>Error of a packet on its way. Contains the beginning of that packet.</summary>
public abstract class ICMPIPHeaderReply : ICMPMessage
{
    private const int ReservedSize = 4;

    public byte[] Data = [];
    public IPPacket? IP;

    protected ICMPIPHeaderReply()
    {
    }

    protected ICMPIPHeaderReply(byte[] body)
    {
        Data = ReadRest(body, ReservedSize);
        IP = new IPPacket(Data);
    }

    public override byte[] GetBytes() => [.. new byte[ReservedSize], .. Data];
}

public class ICMPDestinationUnreachable : ICMPIPHeaderReply
{
    public enum CodeEnum
    {
        NetUnreachable,
        HostUnreachable,
        ProtocolUnreachable,
        PortUnreachable,
        FragmentationNeededAndDFSet,
        SourceRouteFailed,
    }

    public ICMPDestinationUnreachable()
    {
    }

    public ICMPDestinationUnreachable(byte[] body) : base(body)
    {
    }

    internal override byte Type => 3;
}

/// <summary>A router asks this machine to send more slowly.</summary>
public class ICMPSourceQuench : ICMPIPHeaderReply
{
    public ICMPSourceQuench()
    {
    }

    public ICMPSourceQuench(byte[] body) : base(body)
    {
    }

    internal override byte Type => 4;
}

/// <summary>The packet has passed the maximum number of routers.</summary>
public class ICMPTimeExceeded : ICMPIPHeaderReply
{
    public enum CodeEnum
    {
        TimeToLiveExceededInTransit,
        FragmentReassemblyTimeExceeded,
    }

    public ICMPTimeExceeded()
    {
    }

    public ICMPTimeExceeded(byte[] body) : base(body)
    {
    }

    internal override byte Type => 11;
}

/// <summary>A shorter route leads through another router.</summary>
public class ICMPRedirect : ICMPMessage
{
    public enum CodeEnum
    {
        RedirectDatagramsForTheNetwork,
        RedirectDatagramsForTheHost,
        RedirectDatagramsForTheTypeOfServiceAndNetwork,
        RedirectDatagramsForTheTypeOfServiceAndHost,
    }

    public ulong GatewayInternetAddress;
    public byte[] Data = [];

    public ICMPRedirect()
    {
    }

    public ICMPRedirect(byte[] body) => (GatewayInternetAddress, Data) = (Read(body, 0, 4), ReadRest(body, 4));

    internal override byte Type => 5;

    public override byte[] GetBytes() => [.. BitConverter.GetBytes((uint)GatewayInternetAddress), .. Data];
}

/// <summary>A field of the packet is invalid. The pointer is its position.</summary>
public class ICMPParameterProblem : ICMPMessage
{
    public byte Pointer;
    public byte[] Data = [];

    public ICMPParameterProblem()
    {
    }

    public ICMPParameterProblem(byte[] body) => (Pointer, Data) = ((byte)Read(body, 0, 1), ReadRest(body, 4));

    internal override byte Type => 12;

    public override byte[] GetBytes() => [Pointer, 0, 0, 0, .. Data];
}

/// <summary>Asks a host for its time.</summary>
public class ICMPTimestamp : ICMPQueryMessage
{
    public ulong OriginateTimestamp;
    public ulong ReceiveTimestamp;
    public ulong TransmitTimestamp;

    public ICMPTimestamp()
    {
    }

    public ICMPTimestamp(byte[] body) : base(body) =>
        (OriginateTimestamp, ReceiveTimestamp, TransmitTimestamp) = (Read(body, 4, 4), Read(body, 8, 4), Read(body, 12, 4));

    internal override byte Type => 13;

    public override byte[] GetBytes() =>
    [
        .. base.GetBytes(), .. BitConverter.GetBytes((uint)OriginateTimestamp),
        .. BitConverter.GetBytes((uint)ReceiveTimestamp), .. BitConverter.GetBytes((uint)TransmitTimestamp),
    ];
}

public class ICMPTimestampReply : ICMPTimestamp
{
    public ICMPTimestampReply()
    {
    }

    public ICMPTimestampReply(byte[] body) : base(body)
    {
    }

    internal override byte Type => 14;
}

/// <summary>Asks for the network of this machine.</summary>
public class ICMPInformationRequest : ICMPQueryMessage
{
    public ICMPInformationRequest()
    {
    }

    public ICMPInformationRequest(byte[] body) : base(body)
    {
    }

    internal override byte Type => 15;
}

public class ICMPInformationReply : ICMPInformationRequest
{
    public ICMPInformationReply()
    {
    }

    public ICMPInformationReply(byte[] body) : base(body)
    {
    }

    internal override byte Type => 16;
}
