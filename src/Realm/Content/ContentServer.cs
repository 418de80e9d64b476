using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;

namespace Dawnmere.Realms.Content;

/// <summary>
/// Serves the files of a package over HTTP, so that clients can keep themselves up to date. It answers on this machine only,
/// reads each file anew, and lets a client go on where its download stopped.
/// </summary>
public sealed class ContentServer : IDisposable
{
    private const int Attempts = 20, LargestQuestion = 1 << 16;
    private const string VersionName = "version.xml";

    /// <summary>Lies in the package too, and tells what players are to find out.</summary>
    private const string OwnFile = "realm.awb";

    private readonly string folder;
    private readonly HttpListener listener;
    private readonly Func<string, byte[], string?, Task<byte[]?>>? services;

    /// <param name="port">0 takes any free one.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    /// <param name="services">Answers what is posted, by the last part of the address; it gets the token of who asks. Null for a service that there is not.</param>
    public ContentServer(string folder, int port = 0, Func<string, byte[], string?, Task<byte[]?>>? services = null)
    {
        (this.folder, this.services) = (folder, services);
        (listener, Address) = Listen(port);
        _ = Welcome();
    }

    /// <summary>Ends with a slash.</summary>
    public string Address { get; }

    /// <summary>The port of the game beside the files; clients learn it from the version file. 0 leaves that file as it is.</summary>
    public int GamePort { get; init; }

    public void Dispose() => listener.Close();

    /// <summary>The listener cannot choose a port itself, and another program may be faster with the one that was found free.</summary>
    private static (HttpListener, string) Listen(int port)
    {
        for (var attempt = 1; ; attempt++)
        {
            var address = $"http://127.0.0.1:{(port == 0 ? FreePort() : port)}/";
            var listener = new HttpListener();
            listener.Prefixes.Add(address);
            try
            {
                listener.Start();
                return (listener, address);
            }
            catch (Exception error) when (error is HttpListenerException or SocketException)
            {
                if (port != 0 || attempt == Attempts)
                    throw new IOException($"files cannot be served on {address}: {error.Message}; choose another port", error);
            }
        }
    }

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task Welcome()
    {
        while (listener.IsListening)
        {
            try
            {
                _ = Serve(await listener.GetContextAsync().ConfigureAwait(false));
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException or InvalidOperationException)
            {
                // Either the server has ended, or a client was gone before it was heard.
            }
        }
    }

    private async Task Serve(HttpListenerContext context)
    {
        var answer = context.Response;
        try
        {
            await Answer(context.Request, answer).ConfigureAwait(false);
            answer.Close();
        }
        catch (Exception error) when (error is HttpListenerException or IOException or UnauthorizedAccessException or
            ObjectDisposedException or InvalidOperationException)
        {
            // The client has left, or the file was taken away while it was sent. What is missing tells the client.
            answer.Abort();
        }
    }

    private async Task Answer(HttpListenerRequest request, HttpListenerResponse answer)
    {
        if (request.HttpMethod == "POST" && services != null)
        {
            await AnswerService(request, answer).ConfigureAwait(false);
            return;
        }
        if (request.HttpMethod is not ("GET" or "HEAD"))
        {
            answer.StatusCode = (int)HttpStatusCode.MethodNotAllowed;
            return;
        }
        if (Find(request.Url!) is not { } path)
        {
            answer.StatusCode = (int)HttpStatusCode.NotFound;
            return;
        }
        await using Stream file = GamePort != 0 && Path.GetFileName(path) == VersionName
            ? new MemoryStream(VersionAnswer.Make(path, request.Url!, GamePort))
            : new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var size = file.Length;
        var (from, end) = (0L, size);
        answer.AddHeader("Accept-Ranges", "bytes");
        if (ReadRange(request.Headers["Range"], size) is { } range)
        {
            (from, end) = range;
            if (from >= end)
            {
                answer.AddHeader("Content-Range", $"bytes */{size}");
                answer.StatusCode = (int)HttpStatusCode.RequestedRangeNotSatisfiable;
                return;
            }
            answer.AddHeader("Content-Range", $"bytes {from}-{end - 1}/{size}");
            answer.StatusCode = (int)HttpStatusCode.PartialContent;
        }
        answer.ContentLength64 = end - from;
        if (request.HttpMethod == "HEAD")
            return;
        file.Position = from;
        var buffer = new byte[64 << 10];
        for (int read; from < end; from += read)
        {
            read = await file.ReadAsync(buffer.AsMemory(0, (int)Math.Min(buffer.Length, end - from))).ConfigureAwait(false);
            if (read == 0)
                throw new IOException($"{path} became shorter while it was sent");
            await answer.OutputStream.WriteAsync(buffer.AsMemory(0, read)).ConfigureAwait(false);
        }
    }

    private async Task AnswerService(HttpListenerRequest request, HttpListenerResponse answer)
    {
        if (request.ContentLength64 is < 0 or > LargestQuestion)
        {
            answer.StatusCode = (int)HttpStatusCode.RequestEntityTooLarge;
            return;
        }
        var question = new byte[request.ContentLength64];
        await request.InputStream.ReadExactlyAsync(question).ConfigureAwait(false);
        if (await services!(request.Url!.Segments[^1].TrimEnd('/'), question, TokenOf(request)).ConfigureAwait(false) is not { } reply)
        {
            answer.StatusCode = (int)HttpStatusCode.NotFound;
            return;
        }
        answer.ContentLength64 = reply.Length;
        await answer.OutputStream.WriteAsync(reply).ConfigureAwait(false);
    }

    private static string? TokenOf(HttpListenerRequest request) =>
        AuthenticationHeaderValue.TryParse(request.Headers["Authorization"], out var proof) && proof.Scheme == "Bearer" ? proof.Parameter : null;

    /// <summary>Clients join addresses with one slash too many, and ask for the version in a folder of their own edition.</summary>
    private string? Find(Uri url)
    {
        var name = string.Join('/', Uri.UnescapeDataString(url.AbsolutePath).Split('/', StringSplitOptions.RemoveEmptyEntries));
        if (name.EndsWith("Login/" + VersionName, StringComparison.Ordinal))
            name = VersionName;
        return SafePath.Join(folder, name) is { } path && File.Exists(path) && !Path.GetFileName(path).Equals(OwnFile, StringComparison.OrdinalIgnoreCase) ? path : null;
    }

    /// <summary>First byte and end of "bytes=5-" and "bytes=5-9"; null for the whole file, which also answers forms that no
    /// client of ours sends.</summary>
    private static (long From, long End)? ReadRange(string? header, long size)
    {
        if (header?.Split('=', '-') is not ["bytes", var first, var last] || !long.TryParse(first, out var from))
            return null;
        return (from, long.TryParse(last, out var to) ? Math.Min(to + 1, size) : size);
    }
}
