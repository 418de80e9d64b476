using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Dawnmere.Builder.Tests;

/// <summary>Stands between a client and a web server of this machine, and can break in the middle of an answer.</summary>
public sealed class FaultyProxy : IDisposable
{
    private readonly int _server;
    private TcpListener _listener = new(IPAddress.Loopback, 0);

    /// <summary>Whoever waits for nothing that somebody holds is collected one day, and his line ends.</summary>
    private readonly TaskCompletionSource _end = new();

    public FaultyProxy(int server)
    {
        _server = server;
        _listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";
        _ = Accept();
    }

    public string Address { get; }

    /// <summary>The bytes of content after which an answer breaks off.</summary>
    public int CutAfter { get; set; } = int.MaxValue;

    /// <summary>Answers never come.</summary>
    public bool IsSilent { get; set; }

    /// <summary>Whoever asks for this path finds nobody any more.</summary>
    public string? EndsAt { get; set; }

    /// <summary>Gets the path of each request before the server answers.</summary>
    public Action<string>? Requested { get; set; }

    /// <summary>The server sends whole files only.</summary>
    public bool KnowsNoRanges { get; set; }

    /// <summary>The most bytes that come at once.</summary>
    public int Piece { get; set; } = 16 << 10;

    /// <summary>Between two pieces of an answer.</summary>
    public TimeSpan Pause { get; set; }

    /// <summary>Path and query of what clients asked for.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>Bytes of all contents that were passed on.</summary>
    public long Sent;

    public void Dispose()
    {
        _listener.Dispose();
        _end.TrySetResult();
    }

    /// <summary>It is there again.</summary>
    public void Return()
    {
        EndsAt = null;
        _listener = new TcpListener(IPAddress.Loopback, new Uri(Address).Port);
        _listener.Start();
        _ = Accept();
    }

    private async Task Accept()
    {
        try
        {
            while (true)
                _ = Serve(await _listener.AcceptTcpClientAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidOperationException)
        {
            // The test is over, or the line.
        }
    }

    /// <summary>One request for each connection, so that it is known where an answer begins.</summary>
    private async Task Serve(TcpClient client)
    {
        using (client)
            try
            {
                var request = await ReadHead(client.GetStream());
                Requests.Enqueue(request.Split(' ')[1]);
                Requested?.Invoke(request.Split(' ', '?')[1]);
                if (EndsAt != null && request.Split(' ', '?')[1] == EndsAt)
                {
                    _listener.Stop();
                    return;
                }
                if (IsSilent)
                {
                    await _end.Task;
                    return;
                }
                if (KnowsNoRanges)
                    request = string.Join("\r\n", request.Split("\r\n").Where(static line => !line.StartsWith("Range", StringComparison.OrdinalIgnoreCase)));
                using var server = new TcpClient();
                await server.ConnectAsync(IPAddress.Loopback, _server);
                await server.GetStream().WriteAsync(Encoding.ASCII.GetBytes(request.Replace("\r\n\r\n", "\r\nConnection: close\r\n\r\n")));
                var head = await ReadHead(server.GetStream());
                await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes(head));
                var buffer = new byte[Piece];
                for (int left = CutAfter, read; left > 0 && (read = await server.GetStream().ReadAsync(buffer.AsMemory(0, Math.Min(left, buffer.Length)))) > 0; left -= read)
                {
                    await client.GetStream().WriteAsync(buffer.AsMemory(0, read));
                    if (Pause > TimeSpan.Zero)
                        await Task.Delay(Pause);
                    Interlocked.Add(ref Sent, read);
                }
            }
            catch (Exception error) when (error is IOException or SocketException)
            {
                // One of the two has left.
            }
    }

    private static async Task<string> ReadHead(Stream from)
    {
        var head = new StringBuilder();
        var one = new byte[1];
        while (!head.ToString().EndsWith("\r\n\r\n") && await from.ReadAsync(one) == 1)
            head.Append((char)one[0]);
        return head.ToString();
    }
}
