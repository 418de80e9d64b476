using System.Net;
using System.Net.Sockets;

namespace Korvel;

/// <summary>Sends one control packet at a time and waits for what becomes of it. Most systems allow that to administrators only.</summary>
public sealed class ICMPSocket : IDisposable
{
    private Socket? _socket;
    private IPEndPoint _target = new(IPAddress.None, 0);

    /// <summary>Milliseconds that one exchange may take.</summary>
    public int SocketTimeout = 3000;

    /// <summary>Who has answered last.</summary>
    public EndPoint RemoteEndPoint { get; private set; } = new IPEndPoint(IPAddress.Any, 0);

    /// <summary>The host that was looked up last.</summary>
    public string HostAddress { get; private set; } = "";

    /// <summary>Milliseconds of the last exchange.</summary>
    public int TimeElapsed { get; private set; }

    /// <summary>Sends an echo and returns its answer, or what a router says about it. Fails when neither comes in time.</summary>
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
            // Other programs' answers come here too; however many there are, they must not make the wait longer.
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
