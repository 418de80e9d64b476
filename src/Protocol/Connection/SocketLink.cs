using System.Buffers;
using System.Net.Sockets;

namespace Dawnmere.Protocol;

/// <summary>
/// Moves bytes over a socket: what is written leaves in that order, many packets at once when the line is busy. Nobody
/// who writes ever waits.
/// </summary>
internal sealed class SocketLink(Socket socket, Action? sendFailed = null)
{
    /// <summary>How long a peer may take to fetch the last bytes and to close its end.</summary>
    private static readonly TimeSpan FarewellLimit = TimeSpan.FromSeconds(5);

    private ArrayBufferWriter<byte> _waiting = new();
    private ArrayBufferWriter<byte> _leaving = new();
    private bool _busy;
    private bool _closing;
    private bool _failed;

    public Socket Socket => socket;

    /// <summary>A peer that lets so much wait fetches nothing any more, and would fill the memory.</summary>
    public int MostWaiting { get; set; } = 64 << 20;

    /// <summary>How much is read at a time.</summary>
    public int ReadSize { get; set; } = 64 << 10;

    /// <summary>The memory that it keeps for what has to leave.</summary>
    public int Held
    {
        get
        {
            lock (Gate) return _waiting.Capacity + _leaving.Capacity;
        }
    }

    /// <summary>Hold it from <see cref="Reserve"/> until the reserved bytes are written.</summary>
    public Lock Gate { get; } = new();

    public Span<byte> Reserve(int size)
    {
        // Nobody fetches it any more.
        if (_failed) _waiting.ResetWrittenCount();
        var bytes = _waiting.GetSpan(size)[..size];
        _waiting.Advance(size);
        return bytes;
    }

    /// <summary>Sends what was written, from another thread: a socket takes its time, and what is written meanwhile leaves together.</summary>
    public void Flush()
    {
        lock (Gate)
        {
            if (_waiting.WrittenCount + _leaving.WrittenCount > MostWaiting) socket.Dispose();
            if (_busy) return;
            _busy = true;
        }
        _ = Task.Run(SendWaiting);
    }

    /// <summary>Hands on all that arrives until the peer closes its end or a piece is refused. Then it still gets what was written.</summary>
    /// <param name="mayGoOn">Is waited for before the next piece is read.</param>
    public async Task Read(Func<ReadOnlyMemory<byte>, bool> take, Func<Task>? mayGoOn = null)
    {
        var buffer = new byte[ReadSize];
        var isRefused = false;
        try
        {
            while (!isRefused && await socket.ReceiveAsync(buffer.AsMemory()).ConfigureAwait(false) is > 0 and var count)
            {
                isRefused = !take(buffer.AsMemory(0, count));
                if (mayGoOn != null) await mayGoOn().ConfigureAwait(false);
            }
        }
        finally
        {
            if (isRefused) Close();
            else socket.Dispose();
        }
    }

    /// <summary>Ends this side once all that was written has left; reading goes on until the peer ends too.</summary>
    public void Close()
    {
        _closing = true;
        Flush();
        _ = Task.Delay(FarewellLimit).ContinueWith(_ => socket.Dispose(), TaskScheduler.Default);
    }

    private async Task SendWaiting()
    {
        try
        {
            while (TakeWaiting(out var bytes))
                while (bytes.Length > 0)
                    bytes = bytes[await socket.SendAsync(bytes).ConfigureAwait(false)..];
            if (_closing) socket.Shutdown(SocketShutdown.Send);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            lock (Gate) (_failed, _waiting, _leaving) = (true, new(), new());
            sendFailed?.Invoke();
            socket.Dispose();
        }
    }

    private bool TakeWaiting(out ReadOnlyMemory<byte> bytes)
    {
        lock (Gate)
        {
            (_waiting, _leaving) = (_leaving, _waiting);
            _waiting.ResetWrittenCount();
            bytes = _leaving.WrittenMemory;
            return _busy = bytes.Length > 0;
        }
    }
}
