using System.Net;
using System.Net.Sockets;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>A connection, and who is on its other end.</summary>
internal sealed class ClientSession
{
    /// <summary>What may wait for a client that fetches nothing: more than all that two hundred who fight around it do until it takes its line for lost.</summary>
    private const int MaxUnsentBytes = 1 << 19;

    /// <summary>Some packets of a player. What has been read is answered, also when he is gone.</summary>
    private const int ReadBufferSize = 512;

    /// <summary>What a packet costs at the least: everybody in sight hears of it, and has to read it too. Players send two a second, and thirty when much happens.</summary>
    private static readonly TimeSpan MinPacketCost = TimeSpan.FromMilliseconds(1);

    /// <summary>Clients give a sign of life every few seconds.</summary>
    private static readonly TimeSpan SilenceTimeout = TimeSpan.FromSeconds(10);

    /// <summary>How long somebody may stay without saying who it is; a client says so at once.</summary>
    private static readonly TimeSpan LoginTimeout = TimeSpan.FromSeconds(30);

    /// <summary>What a halted line has kept comes within so much time.</summary>
    private static readonly TimeSpan BurstInterval = TimeSpan.FromSeconds(0.5);

    private readonly ServerConnection _connection;
    private readonly TimeProvider _time;
    private readonly AddressQueue _queue;
    private readonly long _connectedAt;
    private long _lastPacket, _lastPacketBeforeBurst, _burstStart;
    private int _silentChecks;
    private Task _lastPacketHandled = Task.CompletedTask;
    private readonly TaskCompletionSource _disconnected = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <param name="row">Where what it sends is answered.</param>
    public ClientSession(Socket socket, TimeProvider time, AddressQueue row, Action<ClientSession, int, byte[]> answer)
    {
        this._time = time;
        this._queue = row;
        _connectedAt = time.GetTimestamp();
        _lastPacket = _lastPacketBeforeBurst = _burstStart = PreviousPacket = _connectedAt;
        _connection = new ServerConnection(socket, (command, body) =>
        {
            var now = time.GetTimestamp();
            if (time.GetElapsedTime(_burstStart, now) > BurstInterval)
            {
                _lastPacketBeforeBurst = _lastPacket;
                _burstStart = now;
            }
            Volatile.Write(ref _lastPacket, now);
            Volatile.Write(ref _silentChecks, 0);
            var before = _lastPacketBeforeBurst;
            row.Post(() =>
            {
                PreviousPacket = before;
                Budget.Pay(MinPacketCost);
                answer(this, command, body);
            });
            return true;
        })
        { Limits = (MaxUnsentBytes, ReadBufferSize, PacketBody.MaxSize) };
    }

    public AddressBudget Budget => _queue.Budget;

    /// <summary>The client's IP address.</summary>
    public IPAddress Address => Budget.Address;

    public SessionState State { get; set; } = SessionState.Connected;

    public Account? Account { get; set; }

    public bool HasLoginTimedOut => Account == null && State != SessionState.Disconnected && _time.GetElapsedTime(_connectedAt) > LoginTimeout;

    /// <summary>Whether the client has sent nothing for a while: it hangs, its machine sleeps, or the connection is broken.</summary>
    public bool IsSilent => _time.GetElapsedTime(Volatile.Read(ref _lastPacket)) >= SilenceTimeout;

    /// <summary>It has said something since then, so it has heard until then.</summary>
    public bool HasSentSince(long? then) => Volatile.Read(ref _lastPacket) >= then;

    /// <summary>The longest time for which the network may have held back the current message: since the one before it.</summary>
    public TimeSpan BufferedTime => _time.GetElapsedTime(PreviousPacket);

    /// <summary>When something else came before what is answered now. More may have come since, while the realm was busy.</summary>
    private long PreviousPacket { get; set; }

    /// <summary>Another turn of the realm's clock. Turns are counted, not time: a realm that has slept itself, with its machine, misses nobody.</summary>
    /// <returns>For how many turns nothing has come from it.</returns>
    public int CountSilentCheck() => Interlocked.Increment(ref _silentChecks);

    /// <summary>The server whose roles the account has asked for.</summary>
    public int Zone { get; set; }

    /// <summary>One of the places that a full realm has only so many of.</summary>
    public bool HasPlayerSlot { get; set; }

    /// <summary>Whether the player has quit, instead of losing his connection.</summary>
    public bool HasQuit { get; set; }

    /// <summary>The role in the world.</summary>
    public Role? Role { get; set; }

    /// <summary>What the client has to show when it comes back after a broken connection.</summary>
    public int SessionToken { get; set; }

    /// <summary>What it has shown itself when it came.</summary>
    public int PreviousSessionToken { get; set; }

    /// <summary>Ends when the visitor has left.</summary>
    public Task WhenDisconnected => _disconnected.Task;

    /// <summary>Reads until the connection ends, and no faster than it is answered: only what came last may still be waiting. So it is seen at once when somebody
    /// has asked and hangs up.</summary>
    public Task Run() => _connection.Run(() =>
    {
        (var before, _lastPacketHandled) = (_lastPacketHandled, _queue.Ask(static () => true));
        return before;
    });

    public void Send(TCPGameServerCmds command, string text) => _connection.Send((int)command, text);

    public void Send<T>(TCPGameServerCmds command, T record) => Send((int)command, record);

    /// <summary>Sends a message that was serialized once for several clients.</summary>
    public void SendBody(TCPGameServerCmds command, byte[] body) => _connection.Send((int)command, body);

    /// <summary>A client reads an empty body as a record of zeros, so one that cannot be written is not sent at all.</summary>
    public void Send<T>(int command, T record)
    {
        if (DataHelper.TryObjectToBytes(record, out var body)) _connection.Send(command, body);
        else Close();
    }

    /// <summary>The keys reach the client together with the next answer.</summary>
    public void ChangeKeys()
    {
        var random = Random.Shared;
        _connection.ChangeKeys((ushort)random.Next(ushort.MaxValue), (ushort)random.Next(ushort.MaxValue),
            (ushort)random.Next(DataHelper.MaxOffsetBase));
    }

    /// <summary>Ends the connection after everything sent has left.</summary>
    public void Close()
    {
        MarkDisconnected();
        _connection.Close();
    }

    /// <summary>Told once, on the realm's thread, whoever ends it.</summary>
    public event Action? Disconnected;

    public void MarkDisconnected()
    {
        if (State == SessionState.Disconnected) return;
        State = SessionState.Disconnected;
        HasPlayerSlot = false;
        Disconnected?.Invoke();
        _disconnected.TrySetResult();
    }
}
