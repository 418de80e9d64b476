using System.Net;
using System.Net.Sockets;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>A client's connection with its account and character.</summary>
internal sealed class ClientSession
{
    /// <summary>In bytes. A connection with more unsent data is closed. Otherwise clients that do not read could fill the memory.</summary>
    private const int MaxUnsentBytes = 1 << 19;

    /// <summary>In bytes; enough for a few packets. Small, because packets that were read are handled even if the client disconnects
    /// meanwhile.</summary>
    private const int ReadBufferSize = 512;

    /// <summary>CPU time charged for each packet in addition to that of its handler, because many packets are passed on to other
    /// clients.</summary>
    private static readonly TimeSpan PacketCost = TimeSpan.FromMilliseconds(1);

    /// <summary>Clients send a heartbeat every few seconds.</summary>
    private static readonly TimeSpan SilenceTimeout = TimeSpan.FromSeconds(10);

    private static readonly TimeSpan LoginTimeout = TimeSpan.FromSeconds(30);

    /// <summary>Packets that arrive within this time count as one burst, because a slow connection may have held them back.</summary>
    private static readonly TimeSpan BurstInterval = TimeSpan.FromSeconds(0.5);

    private readonly ServerConnection _connection;
    private readonly TimeProvider _time;
    private readonly AddressQueue _queue;
    private readonly Action<ClientSession, int, byte[]> _handlePacket;
    private readonly long _connectedAt;
    private readonly TaskCompletionSource _disconnected = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private long _lastPacket, _lastPacketBeforeBurst, _burstStart;
    private int _silentChecks;
    private Task _lastReadHandled = Task.CompletedTask;

    /// <param name="queue">Where packets are handled.</param>
    public ClientSession(Socket socket, TimeProvider time, AddressQueue queue, Action<ClientSession, int, byte[]> handlePacket)
    {
        _time = time;
        _queue = queue;
        _handlePacket = handlePacket;
        _connectedAt = time.GetTimestamp();
        _lastPacket = _connectedAt;
        _lastPacketBeforeBurst = _connectedAt;
        _burstStart = _connectedAt;
        PreviousPacket = _connectedAt;
        _connection = new ServerConnection(socket, OnPacketReceived) { Limits = (MaxUnsentBytes, ReadBufferSize, PacketBody.MaxSize) };
    }

    /// <summary>Raised once on the server's thread, no matter which side has ended the connection.</summary>
    public event Action? Disconnected;

    public AddressBudget Budget => _queue.Budget;

    /// <summary>The client's IP address.</summary>
    public IPAddress Address => Budget.Address;

    public SessionState State { get; set; } = SessionState.Connected;

    public Account? Account { get; set; }

    public bool HasLoginTimedOut =>
        Account == null && State != SessionState.Disconnected && _time.GetElapsedTime(_connectedAt) > LoginTimeout;

    /// <summary>Whether the client has sent nothing for a while: it hangs, its machine sleeps, or the connection is broken.</summary>
    public bool IsSilent => _time.GetElapsedTime(Volatile.Read(ref _lastPacket)) >= SilenceTimeout;

    /// <summary>How long the network can have held back the current packet at most. This is the time since the last packet before the
    /// current burst.</summary>
    public TimeSpan BufferedTime => _time.GetElapsedTime(PreviousPacket);

    /// <summary>When the last packet before the current burst arrived. Belongs to the packet that is being handled, not to the latest one
    /// that has arrived.</summary>
    private long PreviousPacket { get; set; }

    /// <summary>The server from the server list whose characters the client has requested.</summary>
    public int Zone { get; set; }

    /// <summary>Whether the session counts towards the maximum number of players.</summary>
    public bool HasPlayerSlot { get; set; }

    /// <summary>Whether the player has logged out, or has come back with another hero. False if he has only lost his connection.</summary>
    public bool HasQuit { get; set; }

    /// <summary>The character in the world.</summary>
    public Role? Role { get; set; }

    /// <summary>The client sends this token when it reconnects, so that it can replace this session at once.</summary>
    public int SessionToken { get; set; }

    /// <summary>The token that the client sent when it reconnected.</summary>
    public int PreviousSessionToken { get; set; }

    /// <summary>Completes when the client has disconnected.</summary>
    public Task WhenDisconnected => _disconnected.Task;

    /// <summary>Whether a packet has arrived since this time. If so, the client was still connected then.</summary>
    public bool HasSentSince(long? then) => Volatile.Read(ref _lastPacket) >= then;

    /// <summary>Returns how many checks have passed since the last packet. Checks are counted instead of time, so that no session ends
    /// after the server's machine has slept.</summary>
    public int IncrementSilentChecks() => Interlocked.Increment(ref _silentChecks);

    /// <summary>Reads packets until the connection ends. Reads on only when all but the latest packets are handled, so that a flood does
    /// not fill the memory.</summary>
    public Task Run() => _connection.Run(() =>
    {
        var previous = _lastReadHandled;
        _lastReadHandled = _queue.Ask(static () => true);
        return previous;
    });

    private bool OnPacketReceived(int command, byte[] body)
    {
        var now = _time.GetTimestamp();
        if (_time.GetElapsedTime(_burstStart, now) > BurstInterval)
        {
            _lastPacketBeforeBurst = _lastPacket;
            _burstStart = now;
        }
        Volatile.Write(ref _lastPacket, now);
        Volatile.Write(ref _silentChecks, 0);
        var previousPacket = _lastPacketBeforeBurst;
        _queue.Post(() =>
        {
            PreviousPacket = previousPacket;
            Budget.Pay(PacketCost);
            _handlePacket(this, command, body);
        });
        return true;
    }

    public void Send(TCPGameServerCmds command, string text) => _connection.Send((int)command, text);

    public void Send<T>(TCPGameServerCmds command, T record) => Send((int)command, record);

    /// <summary>Sends a message that was serialized once for several clients.</summary>
    public void SendBody(TCPGameServerCmds command, byte[] body) => _connection.Send((int)command, body);

    /// <summary>Sends a record. If it cannot be serialized, closes the connection, because clients would read an empty body as
    /// zeros.</summary>
    public void Send<T>(int command, T record)
    {
        if (DataHelper.TryObjectToBytes(record, out var body)) _connection.Send(command, body);
        else Close();
    }

    /// <summary>Gives the connection its own encryption key and command offset. The client gets them before the next packet.</summary>
    public void ChangeKeys()
    {
        var random = Random.Shared;
        _connection.ChangeKeys((ushort)random.Next(ushort.MaxValue), (ushort)random.Next(ushort.MaxValue),
            (ushort)random.Next(DataHelper.MaxOffsetBase));
    }

    /// <summary>Closes the connection after all queued data is sent.</summary>
    public void Close()
    {
        MarkDisconnected();
        _connection.Close();
    }

    public void MarkDisconnected()
    {
        if (State == SessionState.Disconnected) return;
        State = SessionState.Disconnected;
        HasPlayerSlot = false;
        Disconnected?.Invoke();
        _disconnected.TrySetResult();
    }
}
