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

/// <summary>
/// Serves the files of a package over HTTP, so that clients can keep themselves up to date. It reads each file anew, and lets a
/// client go on where its download stopped.
/// </summary>
internal sealed class ContentServer : IHttpApplication<HttpContext>, IDisposable
{
    /// <summary>All that clients send is short.</summary>
    private const int LargestQuestion = 4 << 10;

    private const string VersionName = "version.xml";

    /// <summary>Lies in the package too, and tells what players are to find out. Windows knows it by longer names as well: "realm.awb."</summary>
    private const string OwnFile = "realm.awb";

    /// <summary>What a question costs before anything is done for it.</summary>
    private static readonly TimeSpan Price = TimeSpan.FromMilliseconds(0.2);

    private readonly string _folder;
    private readonly KestrelServer _server;
    private readonly Func<AddressBudget, PlatformRequest, Task<byte[]?>>? _services;

    /// <param name="port">0 takes any free one.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    /// <param name="services">Answers what is posted. Null for a service that there is not.</param>
    /// <param name="door">None for this machine alone.</param>
    public ContentServer(string folder, int port = 0, Func<AddressBudget, PlatformRequest, Task<byte[]?>>? services = null, ConnectionListener? door = null)
    {
        this._folder = folder;
        this._services = services;
        door ??= new ConnectionListener();
        var options = new KestrelServerOptions { AddServerHeader = false };
        (options.Limits.MaxRequestBodySize, options.Limits.MaxRequestHeadersTotalSize, options.Limits.MaxRequestBufferSize) =
            (LargestQuestion, 2 * LargestQuestion, 2 * LargestQuestion);
        options.Listen(IPAddress.Any, port, lines => lines.Use((line, next) => door.TryServe(line.RemoteEndPoint!, house =>
        {
            line.Features.Set(house);
            return next();
        })));
        // So much of what he asks ahead of his answers is kept for each line. The limits above do not count here.
        var lines = new SocketTransportOptions { MaxReadBufferSize = 2 * LargestQuestion, CreateBoundListenSocket = _ => door.Listen(port) };
        _server = new KestrelServer(Options.Create(options), new SocketTransportFactory(Options.Create(lines), NullLoggerFactory.Instance), NullLoggerFactory.Instance);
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

    /// <summary>For whoever is on this machine. Ends with a slash.</summary>
    public string Address { get; }

    /// <summary>The port of the game beside the files; clients learn it from the version file. 0 leaves that file as it is.</summary>
    public int GamePort { get; init; }

    /// <summary>Returns the hero whose world this is; "" if there is none yet. Called on any thread.</summary>
    public Func<string> GetWorldOwner { get; init; } = static () => "";

    /// <summary>Nobody is waited for.</summary>
    public void Dispose()
    {
        _server.StopAsync(new CancellationToken(canceled: true)).GetAwaiter().GetResult();
        _server.Dispose();
    }

    HttpContext IHttpApplication<HttpContext>.CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    void IHttpApplication<HttpContext>.DisposeContext(HttpContext context, Exception? error)
    {
    }

    /// <summary>What fails here is an error for the client, or the end of its connection.</summary>
    Task IHttpApplication<HttpContext>.ProcessRequestAsync(HttpContext context) => Answer(context.Request, context.Response, context.Features.Get<AddressBudget>()!);

    private async Task Answer(HttpRequest request, HttpResponse answer, AddressBudget house)
    {
        await house.PayAndWait(Price).ConfigureAwait(false);
        if (request.Method == "POST" && _services != null)
        {
            await AnswerService(request, answer, house).ConfigureAwait(false);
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
            ? Make(house, () => VersionFileResponse.Make(path, request.Host, GamePort, GetWorldOwner()))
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

    /// <summary>What lies in no file costs more than a question does, and whoever asks pays for it.</summary>
    private static MemoryStream Make(AddressBudget house, Func<byte[]> work)
    {
        var begun = Stopwatch.GetTimestamp();
        var answer = new MemoryStream(work());
        house.Pay(Stopwatch.GetElapsedTime(begun));
        return answer;
    }

    private async Task AnswerService(HttpRequest request, HttpResponse answer, AddressBudget house)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body).ConfigureAwait(false);
        if (await _services!(house, new PlatformRequest(request.Path.Value!.TrimEnd('/').Split('/')[^1], body.ToArray(), TokenOf(request), request.Host.Host))
            .ConfigureAwait(false) is not { } reply)
        {
            answer.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        answer.ContentLength = reply.Length;
        await answer.Body.WriteAsync(reply).ConfigureAwait(false);
    }

    private static string? TokenOf(HttpRequest request) =>
        AuthenticationHeaderValue.TryParse(request.Headers.Authorization, out var proof) && proof.Scheme == "Bearer" ? proof.Parameter : null;

    /// <summary>Clients join addresses with one slash too many, and ask for the version in a folder of their own edition.</summary>
    private string? Find(string name)
    {
        if (name.EndsWith("Login/" + VersionName, StringComparison.Ordinal))
            name = VersionName;
        return SafePath.Join(_folder, name) is { } path && File.Exists(path) && !IsOwn(Path.GetFileName(path)) ? path : null;
    }

    /// <summary>With a dot begin the notes of whoever has made the package, and where on his disk.</summary>
    private static bool IsOwn(string file) => file.StartsWith('.') || file.StartsWith(OwnFile, StringComparison.OrdinalIgnoreCase);

    /// <summary>First byte and end of "bytes=5-" and "bytes=5-9"; null for the whole file, which also answers forms that no
    /// client of ours sends.</summary>
    private static (long From, long End)? ReadRange(string? header, long size)
    {
        if (header?.Split('=', '-') is not ["bytes", var first, var last] || !long.TryParse(first, out var from))
            return null;
        return (from, long.TryParse(last, out var to) ? Math.Min(to + 1, size) : size);
    }
}
