using System.Buffers;
using System.Net.Sockets;

namespace Dawnmere.Protocol;

/// <summary>
/// Moves bytes over a socket: what is written leaves in that order, many packets at once when the line is busy. Nobody
/// who writes ever waits.
/// </summary>
internal sealed class BufferedSocket(Socket socket, Action? sendFailed = null)
{
    /// <summary>How long a peer may take to fetch the last bytes and to close its end.</summary>
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(5);

    private ArrayBufferWriter<byte> _queued = new();
    private ArrayBufferWriter<byte> _sending = new();
    private bool _isSending;
    private bool _isClosing;
    private bool _hasFailed;

    public Socket Socket => socket;

    /// <summary>A peer that lets so much wait fetches nothing any more, and would fill the memory.</summary>
    public int MaxUnsentBytes { get; set; } = 64 << 20;

    /// <summary>How much is read at a time.</summary>
    public int ReadBufferSize { get; set; } = 64 << 10;

    /// <summary>The memory that it keeps for what has to leave.</summary>
    public int BufferCapacity
    {
        get
        {
            lock (WriteLock) return _queued.Capacity + _sending.Capacity;
        }
    }

    /// <summary>Hold it from <see cref="Reserve"/> until the reserved bytes are written.</summary>
    public Lock WriteLock { get; } = new();

    public Span<byte> Reserve(int size)
    {
        // Nobody fetches it any more.
        if (_hasFailed) _queued.ResetWrittenCount();
        var bytes = _queued.GetSpan(size)[..size];
        _queued.Advance(size);
        return bytes;
    }

    /// <summary>Sends what was written, from another thread: a socket takes its time, and what is written meanwhile leaves together.</summary>
    public void Flush()
    {
        lock (WriteLock)
        {
            if (_queued.WrittenCount + _sending.WrittenCount > MaxUnsentBytes) socket.Dispose();
            if (_isSending) return;
            _isSending = true;
        }
        _ = Task.Run(SendQueued);
    }

    /// <summary>Hands on all that arrives until the peer closes its end or a piece is refused. Then it still gets what was written.</summary>
    /// <param name="mayGoOn">Is waited for before the next piece is read.</param>
    public async Task Read(Func<ReadOnlyMemory<byte>, bool> take, Func<Task>? mayGoOn = null)
    {
        var buffer = new byte[ReadBufferSize];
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
        _isClosing = true;
        Flush();
        _ = Task.Delay(CloseTimeout).ContinueWith(_ => socket.Dispose(), TaskScheduler.Default);
    }

    private async Task SendQueued()
    {
        try
        {
            while (TryTakeQueued(out var bytes))
                while (bytes.Length > 0)
                    bytes = bytes[await socket.SendAsync(bytes).ConfigureAwait(false)..];
            if (_isClosing) socket.Shutdown(SocketShutdown.Send);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            lock (WriteLock) (_hasFailed, _queued, _sending) = (true, new(), new());
            sendFailed?.Invoke();
            socket.Dispose();
        }
    }

    private bool TryTakeQueued(out ReadOnlyMemory<byte> bytes)
    {
        lock (WriteLock)
        {
            (_queued, _sending) = (_sending, _queued);
            _queued.ResetWrittenCount();
            bytes = _sending.WrittenMemory;
            return _isSending = bytes.Length > 0;
        }
    }
}
