using System.Net;
using System.Net.Sockets;

namespace Korvel;

/// <summary>Sends one ICMP packet at a time and waits for the answer. Most systems allow this only to administrators.</summary>
public sealed class ICMPSocket : IDisposable
{
    private Socket? _socket;
    private IPEndPoint _target = new(IPAddress.None, 0);

    /// <summary>In ms.</summary>
    public int SocketTimeout = 3000;

    /// <summary>Address from which the last answer came.</summary>
    public EndPoint RemoteEndPoint { get; private set; } = new IPEndPoint(IPAddress.Any, 0);

    /// <summary>The host whose address was looked up last.</summary>
    public string HostAddress { get; private set; } = "";

    /// <summary>Duration of the last request in ms.</summary>
    public int TimeElapsed { get; private set; }

    /// <summary>Sends an echo request. Returns its answer, or the error that a router has reported. Throws after a timeout.</summary>
    public IPPacket Send(string host, ICMPPacket packet, int ttl)
    {
        if (host != HostAddress)
        {
            var addresses = Dns.GetHostAddresses(host, AddressFamily.InterNetwork);
            _target = new IPEndPoint(addresses.Length > 0 ? addresses[0] : throw new SocketException((int)SocketError.HostNotFound), 0);
            HostAddress = host;
        }
        _socket ??= new Socket(AddressFamily.InterNetwork, SocketType.Raw, ProtocolType.Icmp) { SendTimeout = SocketTimeout };
        _socket.Ttl = (short)ttl;
        var start = Environment.TickCount64;
        _socket.SendTo(packet.GetBytes(), _target);
        var echo = (ICMPEcho)packet.Message!;
        while (true)
        {
            // Answers for other programs arrive here, too. They must not extend the timeout.
            var left = SocketTimeout - (int)(Environment.TickCount64 - start);
            if (left <= 0)
                throw new SocketException((int)SocketError.TimedOut);
            _socket.ReceiveTimeout = left;
            var buffer = new byte[2048];
            EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
            var answer = new IPPacket(buffer.AsSpan(0, _socket.ReceiveFrom(buffer, ref sender)));
            if (!IsAnswer(answer, (IPEndPoint)sender, echo))
                continue;
            RemoteEndPoint = sender;
            TimeElapsed = (int)(Environment.TickCount64 - start);
            return answer;
        }
    }

    public void Close()
    {
        _socket?.Dispose();
        _socket = null;
    }

    public void Dispose() => Close();

    private bool IsAnswer(IPPacket answer, IPEndPoint sender, ICMPEcho echo) => answer.ICMP?.Message switch
    {
        ICMPEchoReply reply => answer.ICMP.Code == 0 && sender.Address.Equals(_target.Address) &&
            reply.Identifier == echo.Identifier && reply.SequenceNumber == echo.SequenceNumber,
        ICMPIPHeaderReply { IP: { ICMP.Message: ICMPEcho } quoted } => quoted.DestinationAddress.Equals(_target.Address),
        _ => false,
    };
}
