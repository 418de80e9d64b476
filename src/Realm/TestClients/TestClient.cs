using System.Collections.Concurrent;
using System.Net;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Realms.TestClients;

/// <summary>A client connection for tests that can wait for the answer to a command.</summary>
internal sealed class TestClient : IDisposable
{
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(60);

    private readonly TCPClient _client = new();
    private readonly BlockingCollection<SVSocketConnectEventArgs> _events = [];

    /// <summary>Events that arrived during <see cref="SendAndWait"/> and are still to be read.</summary>
    private readonly Queue<SVSocketConnectEventArgs> _unreadEvents = [];

    private volatile bool _isClosed;

    public TestClient(IPEndPoint server)
    {
        _client.SocketConnect += (_, e) =>
        {
            var received = (SVSocketConnectEventArgs)e;
            _isClosed |= received is { CmdID: < 0, NetSocketType: not NetSocketTypes.SOCKET_CONN };
            _events.Add(received);
        };
        _client.Connect(server.Address.ToString(), server.Port);
        if (NextEvent() is not { NetSocketType: NetSocketTypes.SOCKET_CONN, Error: "Success" })
            throw new IOException($"connect to {server}: no server answers");
    }

    public void Send(int command, string text) => _client.SendData(TCPOutPacket.MakeTCPOutPacket(text, command));

    public void Send(int command, byte[] body) =>
        _client.SendData(TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, command));

    /// <summary>Waits for a command and returns it.</summary>
    /// <param name="others">Receives the commands that arrive before. Without it they are lost.</param>
    public SVSocketConnectEventArgs Wait(int command, List<SVSocketConnectEventArgs>? others = null)
    {
        while (true)
        {
            var next = NextEvent();
            if (next.CmdID == command) return next;
            if (next.CmdID < 0) throw new IOException($"wait for command {command}: the server has closed the connection");
            others?.Add(next);
        }
    }

    /// <summary>Sends a command and waits for its answer, or until the connection is closed. Everything that arrives before can still be
    /// read.</summary>
    public void SendAndWait(int command, string text)
    {
        if (_isClosed) return;
        Send(command, text);
        while (true)
        {
            var next = WaitForEvent();
            if (next.CmdID == command) return;
            _unreadEvents.Enqueue(next);
            if (next.CmdID < 0) return;
        }
    }

    /// <summary>Returns the events that have already arrived, without waiting.</summary>
    public IEnumerable<SVSocketConnectEventArgs> TakeReceived()
    {
        while (_unreadEvents.TryDequeue(out var next) || _events.TryTake(out next)) yield return next;
    }

    /// <summary>Waits until the server closes the connection.</summary>
    public void WaitForClose()
    {
        while (NextEvent().CmdID >= 0)
        {
        }
    }

    /// <summary>Closes the connection without logging out.</summary>
    public void Dispose()
    {
        _isClosed = true;
        _client.Disconnect();
    }

    private SVSocketConnectEventArgs NextEvent() => _unreadEvents.TryDequeue(out var next) ? next : WaitForEvent();

    private SVSocketConnectEventArgs WaitForEvent() => _events.TryTake(out var next, AnswerTimeout)
        ? next
        : throw new TimeoutException($"the server has sent nothing for {AnswerTimeout.TotalSeconds} seconds");
}
