using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Dawnmere.Builder.Tests;

/// <summary>A proxy between a client and a web server on this machine, with faults on demand.</summary>
public sealed class FaultyProxy : IDisposable
{
    private readonly int _serverPort;
    private TcpListener _listener = new(IPAddress.Loopback, 0);

    /// <summary>Keeps silent connections open. Without it, the garbage collector would close them.</summary>
    private readonly TaskCompletionSource _end = new();

    private TaskCompletionSource _return = new();

    public FaultyProxy(int serverPort)
    {
        _serverPort = serverPort;
        _listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";
        _ = AcceptClients();
    }

    public string Address { get; }

    /// <summary>Number of content bytes after which the connection breaks.</summary>
    public int CutAfter { get; set; } = int.MaxValue;

    /// <summary>The proxy accepts connections, but never answers.</summary>
    public bool IsSilent { get; set; }

    /// <summary>The proxy stops with the request for this path.</summary>
    public string? EndsAt { get; set; }

    /// <summary>The proxy begins to answer the request that stops it. Its connection breaks only with <see cref="Return"/>.</summary>
    public bool EndsLate { get; set; }

    /// <summary>Called with the path of each request, before the server answers.</summary>
    public Action<string>? Requested { get; set; }

    /// <summary>The server ignores byte ranges.</summary>
    public bool KnowsNoRanges { get; set; }

    /// <summary>Maximum size of one piece of an answer, in bytes.</summary>
    public int Piece { get; set; } = 16 << 10;

    /// <summary>The delay between two pieces of an answer.</summary>
    public TimeSpan Pause { get; set; }

    /// <summary>Path and query of all requests.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>Content bytes of all answers.</summary>
    public long Sent;

    public void Dispose()
    {
        _listener.Dispose();
        _end.TrySetResult();
    }

    /// <summary>Starts the proxy again on the same port.</summary>
    public void Return()
    {
        EndsAt = null;
        _listener = new TcpListener(IPAddress.Loopback, new Uri(Address).Port);
        _listener.Start();
        _ = AcceptClients();
        _return.SetResult();
        _return = new TaskCompletionSource();
    }

    private async Task AcceptClients()
    {
        try
        {
            while (true)
                _ = AnswerRequest(await _listener.AcceptTcpClientAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidOperationException)
        {
            // The proxy was stopped.
        }
    }

    /// <summary>Answers one request and closes the connection.</summary>
    private async Task AnswerRequest(TcpClient client)
    {
        using (client)
            try
            {
                var request = await ReadHead(client.GetStream());
                Requests.Enqueue(request.Split(' ')[1]);
                Requested?.Invoke(request.Split(' ', '?')[1]);
                if (EndsAt != null && request.Split(' ', '?')[1] == EndsAt)
                {
                    // Read it first, because the game may call Return as soon as the listener has stopped.
                    var isBack = _return.Task;
                    _listener.Stop();
                    if (EndsLate)
                    {
                        await client.GetStream().WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n"u8.ToArray());
                        await isBack;
                    }
                    return;
                }
                if (IsSilent)
                {
                    await _end.Task;
                    return;
                }
                if (KnowsNoRanges)
                    request = string.Join("\r\n", request.Split("\r\n")
                        .Where(static line => !line.StartsWith("Range", StringComparison.OrdinalIgnoreCase)));
                using var server = new TcpClient();
                await server.ConnectAsync(IPAddress.Loopback, _serverPort);
                await server.GetStream().WriteAsync(Encoding.ASCII.GetBytes(request.Replace("\r\n\r\n", "\r\nConnection: close\r\n\r\n")));
                var head = await ReadHead(server.GetStream());
                await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes(head));
                var buffer = new byte[Piece];
                for (int remaining = CutAfter, read; remaining > 0
                    && (read = await server.GetStream().ReadAsync(buffer.AsMemory(0,
                    Math.Min(remaining, buffer.Length)))) > 0; remaining -= read)
                {
                    // Count before sending, because a test reads the sum as soon as the client has the file.
                    Interlocked.Add(ref Sent, read);
                    await client.GetStream().WriteAsync(buffer.AsMemory(0, read));
                    if (Pause > TimeSpan.Zero)
                        await Task.Delay(Pause);
                }
            }
            catch (Exception error) when (error is IOException or SocketException)
            {
                // Client or server has closed the connection.
            }
    }

    private static async Task<string> ReadHead(Stream stream)
    {
        var head = new StringBuilder();
        var buffer = new byte[1];
        while (!head.ToString().EndsWith("\r\n\r\n") && await stream.ReadAsync(buffer) == 1)
            head.Append((char)buffer[0]);
        return head.ToString();
    }
}
