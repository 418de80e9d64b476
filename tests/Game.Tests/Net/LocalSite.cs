using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Dawnmere.Game.Tests.Net;

/// <summary>A small web server on this machine. It can answer late, or stop in the middle of an answer.</summary>
public sealed class LocalSite : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    /// <summary>Keeps a silent connection open until the test ends. Without a reference it could be collected.</summary>
    private readonly TaskCompletionSource _stopped = new();

    public LocalSite()
    {
        _listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";
        _ = Accept();
    }

    public string Address { get; }

    /// <summary>Answers by path without the query. All other paths return "not found".</summary>
    public ConcurrentDictionary<string, byte[]> Answers { get; } = new();

    /// <summary>Paths whose answer ends in the middle.</summary>
    public ConcurrentDictionary<string, bool> CutOff { get; } = new();

    /// <summary>Paths whose answer stops in the middle, while the connection stays open.</summary>
    public ConcurrentDictionary<string, bool> FallSilent { get; } = new();

    /// <summary>Method, path with query, and content of each request.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>Start of each requested range of bytes.</summary>
    public ConcurrentQueue<string> Ranges { get; } = new();

    /// <summary>Requests are answered only after this task has ended.</summary>
    public Task Opening { get; set; } = Task.CompletedTask;

    public void Dispose()
    {
        _listener.Dispose();
        _stopped.TrySetResult();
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
            // The test is over.
        }
    }

    private async Task Serve(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            var head = new StringBuilder();
            var one = new byte[1];
            while (!head.ToString().EndsWith("\r\n\r\n") && await stream.ReadAsync(one) == 1)
                head.Append((char)one[0]);
            var lines = head.ToString().Split("\r\n");
            var length = lines.FirstOrDefault(static line => line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase));
            var body = new byte[length == null ? 0 : int.Parse(length.Split(':')[1])];
            await stream.ReadExactlyAsync(body);
            var request = lines[0].Split(' ');
            Requests.Enqueue($"{request[0]} {request[1]} {Encoding.UTF8.GetString(body)}");
            await Opening;
            var path = request[1].Split('?')[0];
            var isFound = Answers.TryGetValue(path, out var answer);
            answer ??= [];
            var range = lines.FirstOrDefault(static line => line.StartsWith("Range: bytes=", StringComparison.OrdinalIgnoreCase));
            if (range != null)
            {
                Ranges.Enqueue(range[13..]);
                answer = answer[int.Parse(range[13..].TrimEnd('-'))..];
            }
            await stream.WriteAsync(Encoding.ASCII.GetBytes(
                $"HTTP/1.1 {(!isFound ? "404 Not Found" : range == null ? "200 OK" : "206 Partial Content")}\r\n"
                + $"Content-Length: {answer.Length}\r\nConnection: close\r\n\r\n"));
            var isCut = CutOff.ContainsKey(path) || FallSilent.ContainsKey(path);
            await stream.WriteAsync(answer.AsMemory(0, isCut ? answer.Length / 2 : answer.Length));
            if (FallSilent.ContainsKey(path))
                await _stopped.Task;
        }
    }
}
