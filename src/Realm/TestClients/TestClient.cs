using System.Collections.Concurrent;
using System.Net;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Realms.TestClients;

/// <summary>One connection of a client that waits for what it has asked for.</summary>
internal sealed class TestClient : IDisposable
{
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(10);

    private readonly TCPClient _client = new();
    private readonly BlockingCollection<SVSocketConnectEventArgs> _events = [];

    /// <summary>What came while something else was waited for, and is still to be read.</summary>
    private readonly Queue<SVSocketConnectEventArgs> _unreadEvents = [];

    private volatile bool _isClosed;

    public TestClient(IPEndPoint server)
    {
        _client.SocketConnect += (_, e) =>
        {
            var news = (SVSocketConnectEventArgs)e;
            _isClosed |= news is { CmdID: < 0, NetSocketType: not NetSocketTypes.SOCKET_CONN };
            _events.Add(news);
        };
        _client.Connect(server.Address.ToString(), server.Port);
        if (NextEvent() is not { NetSocketType: NetSocketTypes.SOCKET_CONN, Error: "Success" })
            throw new IOException($"no realm answers on {server}");
    }

    public void Send(int command, string text) => _client.SendData(TCPOutPacket.MakeTCPOutPacket(text, command));

    public void Send(int command, byte[] body) =>
        _client.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, command));

    /// <summary>The next packet with this command; others are passed over, or kept there.</summary>
    public SVSocketConnectEventArgs Wait(int command, List<SVSocketConnectEventArgs>? others = null)
    {
        while (true)
        {
            var next = NextEvent();
            if (next.CmdID == command) return next;
            if (next.CmdID < 0) throw new IOException($"the realm has closed instead of answering {command}");
            others?.Add(next);
        }
    }

    /// <summary>Asks this, and goes on once it is answered or the realm has closed; all that comes until then can still be read.</summary>
    public void SendAndWait(int command, string question)
    {
        if (_isClosed) return;
        Send(command, question);
        while (WaitForEvent() is var next && next.CmdID != command)
        {
            _unreadEvents.Enqueue(next);
            if (next.CmdID < 0) return;
        }
    }

    /// <summary>What has come already, without waiting for more.</summary>
    public IEnumerable<SVSocketConnectEventArgs> TakeReceived()
    {
        while (_unreadEvents.TryDequeue(out var next) || _events.TryTake(out next)) yield return next;
    }

    public void WaitForClose()
    {
        while (NextEvent().CmdID >= 0)
        {
        }
    }

    /// <summary>Breaks the connection off, with no word to the server.</summary>
    public void Dispose()
    {
        _isClosed = true;
        _client.Disconnect();
    }

    private SVSocketConnectEventArgs NextEvent() => _unreadEvents.TryDequeue(out var next) ? next : WaitForEvent();

    private SVSocketConnectEventArgs WaitForEvent() => _events.TryTake(out var next, AnswerTimeout)
        ? next
        : throw new TimeoutException($"the realm has said nothing for {AnswerTimeout.TotalSeconds} seconds");
}
