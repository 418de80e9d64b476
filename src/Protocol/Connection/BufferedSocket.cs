using System.Buffers;
using System.Net.Sockets;

namespace Dawnmere.Protocol;

/// <summary>A socket with a send buffer. Writing never blocks: bytes are queued and sent in order, many packets at once if the connection
/// is slow.</summary>
internal sealed class BufferedSocket(Socket socket, Action? onSendFailed = null)
{
    /// <summary>How long the other end may take to read the last bytes and close the connection.</summary>
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(5);

    private ArrayBufferWriter<byte> _queued = new();
    private ArrayBufferWriter<byte> _sending = new();
    private bool _isSending;
    private bool _isClosing;
    private bool _hasFailed;

    public Socket Socket => socket;

    /// <summary>If more bytes than this are unsent, the connection is closed, because the other end seems to have stopped
    /// reading.</summary>
    public int MaxUnsentBytes { get; set; } = 64 << 20;

    /// <summary>In bytes.</summary>
    public int ReadBufferSize { get; set; } = 64 << 10;

    /// <summary>Memory used by the send buffers, in bytes.</summary>
    public int BufferCapacity
    {
        get
        {
            lock (WriteLock) return _queued.Capacity + _sending.Capacity;
        }
    }

    /// <summary>Hold this lock from <see cref="Reserve"/> until the reserved bytes are written.</summary>
    public Lock WriteLock { get; } = new();

    /// <summary>Returns memory in the send buffer. The caller fills it and then calls <see cref="Flush"/>.</summary>
    public Span<byte> Reserve(int size)
    {
        // After a failure nothing is sent, so reuse the memory.
        if (_hasFailed) _queued.ResetWrittenCount();
        var bytes = _queued.GetSpan(size)[..size];
        _queued.Advance(size);
        return bytes;
    }

    /// <summary>Sends the queued bytes on another thread, because sending may block.</summary>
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

    /// <summary>Passes received data to a handler until the other end closes the connection or the handler returns false. In the second
    /// case the queued bytes are still sent.</summary>
    /// <param name="beforeNextRead">Awaited after each read.</param>
    public async Task Read(Func<ReadOnlyMemory<byte>, bool> handle, Func<Task>? beforeNextRead = null)
    {
        var buffer = new byte[ReadBufferSize];
        var isRejected = false;
        try
        {
            while (!isRejected && await socket.ReceiveAsync(buffer.AsMemory()).ConfigureAwait(false) is > 0 and var count)
            {
                isRejected = !handle(buffer.AsMemory(0, count));
                if (beforeNextRead != null) await beforeNextRead().ConfigureAwait(false);
            }
        }
        finally
        {
            if (isRejected) Close();
            else socket.Dispose();
        }
    }

    /// <summary>Closes the connection after all queued bytes are sent. Meanwhile received data is still handled.</summary>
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
            lock (WriteLock)
            {
                _hasFailed = true;
                _queued = new();
                _sending = new();
            }
            onSendFailed?.Invoke();
            socket.Dispose();
        }
    }

    /// <summary>Swaps the two buffers, so that new data can be queued while the old data is sent.</summary>
    /// <returns>False if nothing is queued.</returns>
    private bool TryTakeQueued(out ReadOnlyMemory<byte> bytes)
    {
        lock (WriteLock)
        {
            (_queued, _sending) = (_sending, _queued);
            _queued.ResetWrittenCount();
            bytes = _sending.WrittenMemory;
            _isSending = bytes.Length > 0;
            return _isSending;
        }
    }
}
