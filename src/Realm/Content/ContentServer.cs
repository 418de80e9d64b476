using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Extensions;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Dawnmere.Realms.Content;

/// <summary>Serves the files of a package over HTTP, with byte ranges, so that clients can resume a download. Services of the platform
/// answer POST requests.</summary>
internal sealed class ContentServer : IHttpApplication<HttpContext>, IDisposable
{
    /// <summary>In bytes, for a request body.</summary>
    private const int MaxRequestSize = 4 << 10;

    private const string VersionName = "version.xml";

    /// <summary>Not served, because it holds the secrets of the world. Windows also opens it by longer names such as "realm.awb."</summary>
    private const string WorldFile = WorldPackage.File;

    /// <summary>CPU time that each request costs its IP address.</summary>
    private static readonly TimeSpan RequestCost = TimeSpan.FromMilliseconds(0.2);

    private readonly string _folder;
    private readonly KestrelServer _server;
    private readonly Func<AddressBudget, PlatformRequest, Task<byte[]?>>? _services;

    /// <param name="port">0 for any free one.</param>
    /// <param name="services">Answers POST requests; returns null for an unknown service.</param>
    /// <param name="listener">Null to serve this machine only.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    public ContentServer(string folder, int port = 0, Func<AddressBudget, PlatformRequest, Task<byte[]?>>? services = null,
        ConnectionListener? listener = null)
    {
        _folder = folder;
        _services = services;
        listener ??= new ConnectionListener();
        var options = new KestrelServerOptions { AddServerHeader = false };
        (options.Limits.MaxRequestBodySize, options.Limits.MaxRequestHeadersTotalSize, options.Limits.MaxRequestBufferSize) =
            (MaxRequestSize, 2 * MaxRequestSize, 2 * MaxRequestSize);
        options.Listen(IPAddress.Any, port,
            endpoint => endpoint.Use((connection, next) => listener.TryServe(connection.RemoteEndPoint!, budget =>
        {
            connection.Features.Set(budget);
            return next();
        })));
        // Limits pipelined requests per connection. The limits above do not include them.
        var transport = new SocketTransportOptions
        {
            MaxReadBufferSize = 2 * MaxRequestSize,
            CreateBoundListenSocket = _ => listener.Listen(port)
        };
        _server = new KestrelServer(Options.Create(options),
            new SocketTransportFactory(Options.Create(transport), NullLoggerFactory.Instance), NullLoggerFactory.Instance);
        try
        {
            _server.StartAsync(this, default).GetAwaiter().GetResult();
        }
        catch
        {
            _server.Dispose();
            throw;
        }
        Address = $"http://127.0.0.1:{new Uri(_server.Features.Get<IServerAddressesFeature>()!.Addresses.First()).Port}/";
    }

    /// <summary>The address for clients on this machine, with a slash at its end.</summary>
    public string Address { get; }

    /// <summary>The port of the game server, written into the version file. 0 serves that file unchanged.</summary>
    public int GamePort { get; init; }

    /// <summary>Returns the name of the hero that gives the world its name; "" if there is none yet. Called on any thread.</summary>
    public Func<string> GetWorldOwner { get; init; } = static () => "";

    /// <summary>Closes all connections at once.</summary>
    public void Dispose()
    {
        _server.StopAsync(new CancellationToken(canceled: true)).GetAwaiter().GetResult();
        _server.Dispose();
    }

    HttpContext IHttpApplication<HttpContext>.CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    void IHttpApplication<HttpContext>.DisposeContext(HttpContext context, Exception? error)
    {
    }

    /// <summary>An exception gives the client an error status, or closes its connection.</summary>
    Task IHttpApplication<HttpContext>.ProcessRequestAsync(HttpContext context) =>
        Answer(context.Request, context.Response, context.Features.Get<AddressBudget>()!);

    private async Task Answer(HttpRequest request, HttpResponse answer, AddressBudget budget)
    {
        await budget.PayAndWait(RequestCost).ConfigureAwait(false);
        if (request.Method == "POST" && _services != null)
        {
            await AnswerService(request, answer, budget).ConfigureAwait(false);
            return;
        }
        if (request.Method is not ("GET" or "HEAD"))
        {
            answer.StatusCode = StatusCodes.Status405MethodNotAllowed;
            return;
        }
        var name = string.Join('/', request.Path.Value!.Split('/', StringSplitOptions.RemoveEmptyEntries));
        if (Find(name) is not { } path)
        {
            answer.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        await using Stream file = GamePort != 0 && Path.GetFileName(path) == VersionName
            ? Make(budget, () => VersionFileResponse.Make(path, request.Host, GamePort, GetWorldOwner()))
            : new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var size = file.Length;
        var from = 0L;
        var end = size;
        answer.Headers.AcceptRanges = "bytes";
        if (ReadRange(request.Headers.Range, size) is { } range)
        {
            (from, end) = range;
            if (from >= end)
            {
                answer.Headers.ContentRange = $"bytes */{size}";
                answer.StatusCode = StatusCodes.Status416RangeNotSatisfiable;
                return;
            }
            answer.Headers.ContentRange = $"bytes {from}-{end - 1}/{size}";
            answer.StatusCode = StatusCodes.Status206PartialContent;
        }
        answer.ContentLength = end - from;
        if (request.Method == "HEAD")
            return;
        file.Position = from;
        await StreamCopyOperation.CopyToAsync(file, answer.Body, end - from, request.HttpContext.RequestAborted).ConfigureAwait(false);
    }

    /// <summary>Creates an answer, and charges its CPU time to the client's IP address.</summary>
    private static MemoryStream Make(AddressBudget budget, Func<byte[]> work)
    {
        var begun = Stopwatch.GetTimestamp();
        var answer = new MemoryStream(work());
        budget.Pay(Stopwatch.GetElapsedTime(begun));
        return answer;
    }

    private async Task AnswerService(HttpRequest request, HttpResponse answer, AddressBudget budget)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body).ConfigureAwait(false);
        if (await _services!(budget, new PlatformRequest(request.Path.Value!.TrimEnd('/').Split('/')[^1], body.ToArray(), TokenOf(request),
            request.Host.Host))
            .ConfigureAwait(false) is not { } reply)
        {
            answer.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        answer.ContentLength = reply.Length;
        await answer.Body.WriteAsync(reply).ConfigureAwait(false);
    }

    private static string? TokenOf(HttpRequest request) =>
        AuthenticationHeaderValue.TryParse(request.Headers.Authorization, out var proof) && proof.Scheme == "Bearer"
            ? proof.Parameter : null;

    /// <summary>Returns the path of the requested file, or null. Each edition requests the version file in a folder of its own.</summary>
    private string? Find(string name)
    {
        if (name.EndsWith("Login/" + VersionName, StringComparison.Ordinal))
            name = VersionName;
        return SafePath.Join(_folder, name) is { } path && File.Exists(path) && !IsHidden(Path.GetFileName(path)) ? path : null;
    }

    /// <summary>Whether the file is not for clients. Names that begin with a dot belong to the builder, and hold paths of this
    /// machine.</summary>
    private static bool IsHidden(string file) => file.StartsWith('.') || file.StartsWith(WorldFile, StringComparison.OrdinalIgnoreCase);

    /// <summary>Returns start and end of "bytes=5-" or "bytes=5-9". Returns null for the whole file, also if the range has another
    /// form.</summary>
    private static (long From, long End)? ReadRange(string? header, long size)
    {
        if (header?.Split('=', '-') is not ["bytes", var first, var last] || !long.TryParse(first, out var from))
            return null;
        return (from, long.TryParse(last, out var to) ? Math.Min(to + 1, size) : size);
    }
}
